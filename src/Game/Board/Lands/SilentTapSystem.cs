namespace Quorvel.Pinegrove;

/// <summary>Answers taps on what cannot be tapped yet: mist says what lifts it, and a sleeping thing what wakes it.</summary>
public sealed class SilentTapSystem(Contexts contexts) : InputSystem<GameEntity>(contexts)
{
    private const float AnswerTime = 1.6f;
    private const float AnswerSize = 36;

    /// <summary>In cells: the text runs over the thing, as above the uppermost row are the villagers' cards.</summary>
    private const float Lowered = 0.75f;

    private readonly PlayerContext playerContext = contexts.player;
    private Vector2 startPosition;
    private double downTime = double.NegativeInfinity;

    /// <summary>Found before the tap does anything: whoever has just lifted mist is not told about what lay in it.</summary>
    private (string Text, Vector2 Place)? answer;

    protected override bool Filter => !inputContext.hasInputTapDisabled;

    protected override void OnDown(InputEntity input)
    {
        (startPosition, downTime, answer) = (input.finger.screenPosition, Time.Now, null);
        if (gameContext.Board is not { } board)
            return;
        var cell = board.Presenter.GetGridPosition(input.finger.worldPosition);
        if (FindAnswer(board, cell) is { } text)
            answer = (text, board.Presenter.GetWorldPosition(cell));
    }

    protected override void OnUp(InputEntity input)
    {
        var isTap = Time.Now - downTime <= Constants.Input.TAP_MAX_TIME
            && (input.finger.screenPosition - startPosition).LengthSquared() < DragThresholdSqr;
        downTime = double.NegativeInfinity;
        if (!isTap || answer is not var (text, place))
            return;
        FloatingTextManager.Instance.Create(new FloatingTextManager.FloatingTextData
        {
            text = text,
            worldPosition = place - new Vector2(0, EntityService.TileSize * Lowered),
            size = AnswerSize,
            duration = AnswerTime,
        });
    }

    private string? FindAnswer(EntityGrid board, Vector2Int cell)
    {
        if (!board.Get(EntityGrid.TILES, cell, out var tile))
            return null;
        if (!tile.hasLockedTile)
        {
            return board.Get(EntityGrid.OBJECTS, cell, out var thing) && thing.isDeadObject
                && ConfigManager.GetConfigEntity(thing) is { hasInfo: true, info.name: var name } ? $"Wake me with another {name}" : null;
        }
        if (tile.isUnlockable || tile.isPremiumLandTile)
            return null;
        var map = MistMap.Of(tile);
        if (map.DepthOf(tile) != MistDepth.Near)
            return "First the mist before it";
        return FindOpeningTalk() is { } talk ? $"Opens after \"{talk}\"" : null;
    }

    /// <summary>The name of the next talk of this stage that pays with a land.</summary>
    private string? FindOpeningTalk()
    {
        if (!gameContext.hasStage || !playerContext.hasCompletedConversations)
            return null;
        var first = ConfigManager.GetConfigEntity(gameContext.stage.id)!.stageConfig.introConversation;
        var held = playerContext.completedConversations.ids;
        return ConfigManager.GetConfigEntities(ConfigMatcher.ConversationConfig).FirstOrDefault(talk =>
            !held.Contains(talk.id.value) && Follows(talk, first) && ActionExtensions.OpensNextLand(talk.conversationConfig.completeAction))?.info.name;
    }

    private static bool Follows(ConfigEntity talk, string? first) => talk.id.value == first
        || talk.conversationConfig.requiredConversationsList?.Any(id => ConfigManager.TryGetConfigEntity(id, out var earlier) && Follows(earlier, first)) == true;
}
