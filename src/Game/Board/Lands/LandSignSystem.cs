namespace Quorvel.Pinegrove;

/// <summary>
/// Puts up one sign for each land that is still closed, on the free cell nearest to the middle of the camp. That of the next
/// land shows whose talk opens it.
/// </summary>
public sealed class LandSignSystem(Contexts contexts) : IExecuteSystem
{
    /// <summary>In cells: so much farther a sign stands rather than on a thing, or just above open ground, where things land that it would touch.</summary>
    private const float Detour = 1.2f;

    private static readonly Matcher<GameEntity> Closed =
        GameMatcher.AllOf(GameMatcher.LockedTile, GameMatcher.Position).NoneOf(GameMatcher.Unlockable, GameMatcher.PremiumLandTile);

    private readonly GameContext gameContext = contexts.game;
    private readonly PlayerContext playerContext = contexts.player;
    private readonly IGroup<GameEntity> closed = contexts.game.GetGroup(
        GameMatcher.AllOf(GameMatcher.LockedTile, GameMatcher.View).NoneOf(GameMatcher.Unlockable, GameMatcher.PremiumLandTile));

    /// <summary>Signs change with the lands that are closed and the talks that have been held.</summary>
    private (string? Stage, int Cells, int Talks) shown;

    /// <summary>The cells of the next land, one of which has its sign.</summary>
    internal static IEnumerable<GameEntity> FindNext() =>
        Contexts.sharedInstance.game.GetGroup(Closed).GetEntities().GroupBy(static tile => tile.lockedTile.fogIndex).MinBy(static land => land.Key)
        ?? Enumerable.Empty<GameEntity>();

    public void Execute()
    {
        var state = (gameContext.hasStage ? gameContext.stage.id : null, closed.Count,
            playerContext.hasCompletedConversations ? playerContext.completedConversations.ids.Count : 0);
        if (state == shown || gameContext.Board is not { } board)
            return;
        shown = state;
        if (closed.Count > 0)
            PutSigns(board);
    }

    private void PutSigns(EntityGrid board)
    {
        var lands = closed.GetEntities().GroupBy(static tile => tile.lockedTile.fogIndex).OrderBy(static land => land.Key).ToArray();
        var actorId = NextLand.Find()?.OpenerId;
        foreach (var land in lands)
        {
            var place = land.MinBy(tile => Distance(tile, board));
            foreach (var tile in land)
                (tile.view.controller as TileViewController)?.PutSign(tile == place, land == lands[0] ? actorId : null);
        }
    }

    private static float Distance(GameEntity tile, EntityGrid board) => ((Vector2)tile.position.value).Length() / EntityService.TileSize
        + (string.IsNullOrEmpty(tile.lockedTile.deadObjectId) ? 0 : Detour) + (IsOpen(board, tile.gridElement.position - new Vector2Int(0, 1)) ? Detour : 0);

    private static bool IsOpen(EntityGrid board, Vector2Int cell) => board.Get(EntityGrid.TILES, cell, out var tile) && !tile.hasLockedTile;
}
