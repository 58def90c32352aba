namespace Quorvel.Pinegrove;

/// <summary>Answers taps on what cannot be tapped yet: mist says what lifts it, and a sleeping thing what wakes it.</summary>
public sealed class SilentTapSystem(Contexts contexts) : InputSystem<GameEntity>(contexts)
{
    private const float AnswerTime = 1.6f;
    private const float AnswerSize = 36;

    private readonly PlayerContext playerContext = contexts.player;
    private Vector2 startPosition;
    private double downTime = double.NegativeInfinity;

    protected override bool Filter => !inputContext.hasInputTapDisabled;

    protected override void OnDown(InputEntity input) => (startPosition, downTime) = (input.finger.screenPosition, Time.Now);

    protected override void OnUp(InputEntity input)
    {
        var isTap = Time.Now - downTime <= Constants.Input.TAP_MAX_TIME
            && (input.finger.screenPosition - startPosition).LengthSquared() < DragThresholdSqr;
        downTime = double.NegativeInfinity;
        if (!isTap || gameContext.Board is not { } board)
            return;
        var cell = board.Presenter.GetGridPosition(input.finger.worldPosition);
        if (FindAnswer(board, cell) is not { } answer)
            return;
        FloatingTextManager.Instance.Create(new FloatingTextManager.FloatingTextData
        {
            text = answer,
            worldPosition = board.Presenter.GetWorldPosition(cell),
            size = AnswerSize,
            duration = AnswerTime,
        });
    }

    private string? FindAnswer(EntityGrid board, Vector2Int cell)
    {
        if (board.Get(EntityGrid.OBJECTS, cell, out var thing) && thing.isDeadObject)
            return ConfigManager.GetConfigEntity(thing) is { hasInfo: true, info.name: var name } ? $"Wake me with another {name}" : null;
        if (!board.Get(EntityGrid.TILES, cell, out var tile) || tile is not { hasLockedTile: true, isUnlockable: false, isPremiumLandTile: false })
            return null;
        var map = MistMap.Of(tile);
        if (map.DepthOf(tile) != MistDepth.Near)
            return "First the mist before it";
        return FindOpeningTalk() is { } talk ? $"Opens at \"{talk}\"" : null;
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
