using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>What holds on every board between two frames.</summary>
internal static class BoardRules
{
    /// <summary>An object with a place holds exactly the cells of its footprint, and a tile knows whether it is free.</summary>
    public static void AssertSound(GameContext game)
    {
        var grid = game.stageGridEntity!.grid.grid;
        var held = new Dictionary<Vector2Int, GameEntity>();
        foreach (var entity in game.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement)).GetEntities())
        {
            // What is in the hand, merging or sold has left its cells and keeps the memory of its place.
            if (entity.isPickUp || entity.hasProcessMerge || entity.hasSoldObject)
                continue;
            foreach (var cell in EntityGrid.GetGridPositions(entity.gridElement.position, entity.gridElement.size))
            {
                if (!held.TryAdd(cell, entity))
                    Assert.Fail($"{held[cell]} and {entity} stand on {cell}.");
            }
        }
        // Whoever needs cells and has none waits, or lies in the storage.
        foreach (var entity in game.GetGroup(GameMatcher.CampObject.NoneOf(GameMatcher.GridElement, GameMatcher.IncomingItem, GameMatcher.InObjectStorage, GameMatcher.Destroyed)).GetEntities())
        {
            if (ConfigManager.GetConfigEntity(entity)!.hasGridObject)
                Assert.Fail($"{entity} is lost.");
        }
        foreach (var cell in EntityGrid.GetGridPositions(Vector2Int.Zero, grid.Size))
        {
            grid.Get(EntityGrid.OBJECTS, cell, out var holder);
            if (holder is not { isPickUp: true } && held.GetValueOrDefault(cell) != holder)
                Assert.Fail($"{cell} holds {holder}, not {held.GetValueOrDefault(cell)}.");
            if (grid.Get(EntityGrid.TILES, cell, out var tile))
                Assert.Equal(holder == null && !tile.hasLockedTile, tile.isEmpty);
        }
    }
}
