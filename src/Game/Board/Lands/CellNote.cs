namespace Quorvel.Pinegrove;

/// <summary>
/// What there is to say of a cell where nothing can be done yet: of a sleeping thing what wakes it, of mist what lies in it and
/// whom to help. Villagers say there what they have to say of their notes.
/// </summary>
/// <param name="Thing">The record of what lies there, as far as one can see it.</param>
/// <param name="Face">Of the villager whom to show where there is no thing.</param>
public sealed record CellNote(string? Title, string Text, ConfigEntity? Thing = null, bool IsAsleep = false, Sprite? Face = null)
{
    public static CellNote? Find(EntityGrid board, Vector2Int cell)
    {
        if (!board.Get(EntityGrid.TILES, cell, out var tile))
            return null;
        if (!tile.hasLockedTile)
            return board.Get(EntityGrid.OBJECTS, cell, out var thing) ? OfSleeper(thing) : null;
        return tile.isUnlockable ? OfPrice(tile) : tile.isPremiumLandTile ? null : OfMist(tile);
    }

    private static CellNote? OfSleeper(GameEntity thing) => thing.isDeadObject && ConfigManager.GetConfigEntity(thing) is { hasInfo: true } record
        ? new(record.info.name, "Asleep. Drag another one onto it, and it wakes up.", record, IsAsleep: true) : null;

    /// <summary>What lies there is the reason why one cell costs more than the next.</summary>
    private static CellNote? OfPrice(GameEntity tile)
    {
        if (!tile.hasFogClearRequirement)
            return null;
        if (FindThing(tile) is not { } thing)
            return new("Free ground", "Under this mist is room for one more thing.");
        var isAsleep = tile.lockedTile.deadIndex > 0;
        return new(thing.info.name, isAsleep ? "Asleep under the mist. Another one will wake it."
            : IsTreasure(thing) ? thing.info.description! : $"Wide awake under the mist.{TellUse(thing)}", thing, isAsleep);
    }

    /// <summary>Its own words tell how much it holds.</summary>
    private static bool IsTreasure(ConfigEntity thing) => thing is { hasTapActionConfig: true, tapActionConfig.doubleTapAction: not null };

    private static string TellUse(ConfigEntity thing) => thing.HasTag("OGenerator") ? " It works at once."
        : thing.hasTimedChestConfig ? $" It takes {UIUtils.FormatTime(thing.timedChestConfig.unlockTime)} to open." : "";

    private static CellNote? OfMist(GameEntity tile)
    {
        if (NextLand.Find() is not { } next)
            return null;
        var map = MistMap.Of(tile);
        var depth = map.DepthOf(tile);
        if (depth != MistDepth.Near)
        {
            var villagers = string.Join(" and ", new[] { next.ActorId, next.OpenerId }.Distinct().Select(NameOf));
            return new(depth == MistDepth.Far ? "Deep mist" : $"Mist {tile.lockedTile.fogIndex}",
                $"It lifts later. First help {villagers} with mist {map.NextLand}.", Face: FaceOf(next.OpenerId));
        }
        var wish = TellWish(next);
        if (FindThing(tile) is not { } thing)
            return new($"Mist {map.NextLand}", wish, Face: FaceOf(next.ActorId));
        var isAsleep = tile.lockedTile.deadIndex > 0;
        return new(thing.info.name, $"{(isAsleep ? "Asleep under" : "Under")} mist {map.NextLand}. {wish}", thing, isAsleep);
    }

    private static string TellWish(NextLand next)
    {
        var villager = NameOf(next.ActorId);
        if (next.Done == next.All)
            return $"{villager} has news{(next.IsLast ? ", then it lifts" : "")}.";
        if (next.IsLast)
            return $"{villager} wants {(next.All - next.Done is var left and > 1 ? $"{left} more things" : "one more thing")}, then it lifts.";
        return $"{(next.OpenerId != next.ActorId ? $"{NameOf(next.OpenerId)} comes later. " : "")}First help {villager}.";
    }

    private static string NameOf(string actorId) => ActorData.GetActorData(actorId).name;

    private static Sprite FaceOf(string actorId) => ActorData.GetActorData(actorId).sprite;

    internal static ConfigEntity? FindThing(GameEntity tile) =>
        tile.lockedTile.deadObjectId is { Length: > 0 } id && ConfigManager.TryGetConfigEntity(id, out var thing) && thing.hasInfo ? thing : null;
}
