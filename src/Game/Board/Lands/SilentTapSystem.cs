namespace Quorvel.Pinegrove;

/// <summary>
/// Answers taps on what cannot do anything yet: mist says whom to help or what lies in it, and a sleeping
/// thing what wakes it.
/// </summary>
public sealed class SilentTapSystem(Contexts contexts) : InputSystem<GameEntity>(contexts)
{
    /// <summary>The button that asks before the mist is bought lies on the lower half of the cell.</summary>
    private static readonly Vector2 AboveQuestion = new(0, 0.75f * EntityService.TileSize);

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
        if (FindAnswer(board, cell) is not { } text)
            return;
        var isPriced = board.Get(EntityGrid.TILES, cell, out var tile) && tile.isUnlockable;
        answer = (text, board.Presenter.GetWorldPosition(cell) + (isPriced ? AboveQuestion : Vector2.Zero));
    }

    protected override void OnUp(InputEntity input)
    {
        var isTap = Time.Now - downTime <= Constants.Input.TAP_MAX_TIME
            && (input.finger.screenPosition - startPosition).LengthSquared() < DragThresholdSqr;
        downTime = double.NegativeInfinity;
        if (!isTap || answer is not var (text, place))
            return;
        AnswerText.Say(text, place);
    }

    /// <summary>What a cell has to say that nothing can be done with yet.</summary>
    internal static string? FindAnswer(EntityGrid board, Vector2Int cell)
    {
        if (!board.Get(EntityGrid.TILES, cell, out var tile))
            return null;
        if (!tile.hasLockedTile)
            return board.Get(EntityGrid.OBJECTS, cell, out var thing) ? AnswerOf(thing) : null;
        if (tile.isUnlockable)
            return tile is { hasFogClearRequirement: true, isConfirmFogClear: false } ? AnswerOfPrice(tile.lockedTile) : null;
        return tile.isPremiumLandTile ? null : AnswerOfMist(tile);
    }

    /// <summary>What lies there is the reason why one cell costs more than the next.</summary>
    private static string? AnswerOfPrice(LockedTileComponent mist) =>
        !string.IsNullOrEmpty(mist.deadObjectId) && ConfigManager.TryGetConfigEntity(mist.deadObjectId, out var thing) && thing is { hasInfo: true, info.name: var name }
            ? $"{name}, {(mist.deadIndex > 0 ? "asleep. Another one wakes it" : thing.HasTag("OGenerator") ? "wide awake. It works at once" : "wide awake")}" : null;

    private static string? AnswerOf(GameEntity thing) => thing.isDeadObject && ConfigManager.GetConfigEntity(thing) is { hasInfo: true, info.name: var name }
        ? $"Asleep. Drag another {name} here to wake it" : null;

    private static string? AnswerOfMist(GameEntity tile)
    {
        if (NextLand.Find() is not { } next)
            return null;
        var villager = ActorData.GetActorData(next.ActorId).name;
        if (MistMap.Of(tile) is var map && map.DepthOf(tile) != MistDepth.Near)
            return $"Later. First comes mist {map.NextLand}: help {villager}";
        if (next.Done == next.All)
            return $"{villager} has news{(next.IsLast ? ". Then it lifts" : "")}";
        if (next.IsLast)
            return $"{villager} wants {(next.All - next.Done is var left and > 1 ? $"{left} more things" : "one more thing")}, then it lifts";
        var isOther = next.OpenerId != next.ActorId;
        return $"{(isOther ? $"{ActorData.GetActorData(next.OpenerId).name} comes later. " : "")}First help {villager}";
    }
}
