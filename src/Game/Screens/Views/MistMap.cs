namespace Quorvel.Pinegrove;

/// <summary>How much the mist over a cell lets one see, the clearest first.</summary>
public enum MistDepth
{
    /// <summary>The cell can be cleared now.</summary>
    Thin,

    /// <summary>The land opens next.</summary>
    Near,

    /// <summary>One of the lands after that, or one that is bought.</summary>
    Waiting,

    Far,
}

/// <summary>Tells how the mist lies over the cells of a board: how deep, and which of them share a bank.</summary>
public readonly struct MistMap(EntityGrid grid, int lastLand)
{
    /// <summary>The far lands lie under one bank. No land has this number.</summary>
    private const int FarBank = 98;

    public static MistMap Of(GameEntity tile)
    {
        var contexts = Contexts.sharedInstance;
        return new MistMap(tile.gridElement.entityGrid, contexts.game.hasStage ? contexts.player.GetLastUnlockedFogIndex(contexts.game.stage.id) : 0);
    }

    public MistDepth DepthOf(GameEntity tile)
    {
        if (tile.isUnlockable)
            return MistDepth.Thin;
        if (tile.isPremiumLandTile)
            return MistDepth.Waiting;
        var land = tile.lockedTile.fogIndex;
        return !TellsNumber(land) ? MistDepth.Far : land - lastLand > 1 ? MistDepth.Waiting : MistDepth.Near;
    }

    /// <summary>Only the next few lands do.</summary>
    public bool TellsNumber(int land) => land >= 0 && land - lastLand <= Constants.Game.SHOW_LOCKED_LEVEL_TEXT;

    /// <summary>The nearer bank, which lies over the others, has the lower number.</summary>
    public int BankOf(GameEntity tile) => DepthOf(tile) == MistDepth.Far ? FarBank : tile.lockedTile.fogIndex;

    public GameEntity? TileAt(Vector2Int cell) => grid.Get(EntityGrid.TILES, cell, out var tile) ? tile : null;

    public bool IsInBank(Vector2Int cell, int bank) => TileAt(cell) is { hasLockedTile: true } tile && BankOf(tile) == bank;

    /// <summary>Whether mist on all four sides hides the outline of the cell's own.</summary>
    public bool IsInside(Vector2Int cell, int bank)
    {
        var map = this;
        return IsInBank(cell, bank) && !TileAt(cell)!.isUnlockable
            && Covers(new Vector2Int(-1, 0)) && Covers(new Vector2Int(1, 0)) && Covers(new Vector2Int(0, 1)) && Covers(new Vector2Int(0, -1));

        bool Covers(Vector2Int side) =>
            map.TileAt(cell + side) is { hasLockedTile: true, isUnlockable: false } tile && map.BankOf(tile) <= bank;
    }

    /// <summary>Whether no cell around is in use, or soon will be, so that the mist may billow over the edge.</summary>
    public bool HasRoomAround(Vector2Int cell)
    {
        for (var x = -1; x <= 1; x++)
        {
            for (var y = -1; y <= 1; y++)
            {
                if (TileAt(cell + new Vector2Int(x, y)) is { } tile && (!tile.hasLockedTile || DepthOf(tile) < MistDepth.Waiting))
                    return false;
            }
        }
        return true;
    }
}
