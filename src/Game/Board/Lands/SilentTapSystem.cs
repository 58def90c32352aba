namespace Quorvel.Pinegrove;

/// <summary>
/// Answers taps on what has nothing to give yet: mist says whom to help, a sleeping thing what wakes it, and a fire at work
/// how long it takes.
/// </summary>
public sealed class SilentTapSystem(Contexts contexts) : InputSystem<GameEntity>(contexts)
{
    private const float AnswerTime = 2.4f;

    /// <summary>In cells: the text runs over the thing, as above the uppermost row are the villagers' cards.</summary>
    private const float Lowered = 0.75f;

    private Vector2 startPosition;
    private double downTime = double.NegativeInfinity;

    /// <summary>Found before the tap does anything: whoever has just lifted mist is not told about what lay in it.</summary>
    private (string Text, Vector2 Place)? answer;

    protected override bool Filter => !inputContext.hasInputTapDisabled;

    protected override void OnDown(InputEntity input)
    {
        startPosition = input.finger.screenPosition;
        downTime = Time.Now;
        answer = null;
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
            resource = AnswerText.Path,
            text = text,
            worldPosition = place - new Vector2(0, EntityService.TileSize * Lowered),
            size = -1,
            duration = AnswerTime,
        });
    }

    private string? FindAnswer(EntityGrid board, Vector2Int cell)
    {
        if (!board.Get(EntityGrid.TILES, cell, out var tile))
            return null;
        if (!tile.hasLockedTile)
            return board.Get(EntityGrid.OBJECTS, cell, out var thing) ? AnswerOf(thing) : null;
        return tile.isUnlockable || tile.isPremiumLandTile ? null : AnswerOfMist(tile);
    }

    private static string? AnswerOf(GameEntity thing)
    {
        if (thing.isDeadObject)
            return ConfigManager.GetConfigEntity(thing) is { hasInfo: true, info.name: var name } ? $"Wake me with another {name}" : null;
        return thing is { hasGenerating: true, generating: var work, generator.actionStorage.Count: 0 }
            ? $"Ready in {UIUtils.FormatTime(work.duration - work.generateTime)}" : null;
    }

    private static string? AnswerOfMist(GameEntity tile)
    {
        if (MistMap.Of(tile) is var map && map.DepthOf(tile) != MistDepth.Near)
            return $"First mist {map.NextLand}, then this one";
        if (NextLand.Find() is not { } next)
            return null;
        var villager = ActorData.GetActorData(next.ActorId).name;
        return next.Done < next.All ? $"Help {villager}: {next.Done} of {next.All} done{(next.IsLast ? ", then it lifts" : "")}"
            : $"{villager} has news{(next.IsLast ? ". Then it lifts" : "")}";
    }
}
