using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class BoardObjectTests
{
    [Fact]
    public void A_full_board_lets_new_objects_wait()
    {
        using var board = new BoardFixture(2, 1);
        board.Put("stone", 1, 0);

        var placed = board.Service.CreateCampObject("stone", new Vector2(0.6f, 0), isDead: false, spawnInIncomingItems: false)!;
        var waiting = board.Service.CreateCampObject("stone", new Vector2(0.6f, 0), isDead: false, spawnInIncomingItems: false)!;

        Assert.Equal(new Vector3(-0.625f, 0), placed.position.value);
        Assert.True(waiting is { isIncomingItem: true, hasGridElement: false, hasPosition: false, hasPrefab: false, isDraggable: true, hasUniqueId: true });
        BoardFixture.AssertNoGhosts();
    }

    [Fact]
    public void An_object_never_stands_on_cells_that_are_not_its_own()
    {
        using var board = new BoardFixture(3, 1);
        var first = board.Put("stone", 1, 0);
        var second = board.Put("stone", 1, 0);
        var third = board.Put("log", 2, 0);
        BoardFixture.AssertNoGhosts();

        Assert.Same(second, board.ObjectAt(0, 0));
        Assert.True(third.isIncomingItem);
        // It has no footprint.
        Assert.Null(board.Service.CreateCampObject("leaf", Vector2Int.Zero, isDead: false));

        // A remembered place that belongs to another object by now.
        first.RemoveFromGrid();
        second.RemoveFromGrid();
        second.PlaceToGrid(new Vector2Int(1, 0));
        first.RemoveFromGrid();
        Assert.Same(second, board.ObjectAt(1, 0));
    }

    [Fact]
    public void A_dropped_object_glides_to_its_cell()
    {
        using var board = new BoardFixture(3, 1, contexts => new MoveToGridSystem(contexts), contexts => new GridPlacementSystem(contexts));
        var stone = board.Put("stone", 0, 0);
        stone.RemoveFromGrid();
        stone.AddPlace(new Vector2Int(2, 0), true);

        board.Step(0.05f);
        Assert.False(stone.hasPlace);
        Assert.Same(stone, board.ObjectAt(2, 0));
        board.Step(0.05f);
        Assert.Equal(-1.25f + 2.5f * MathF.Sin(MathF.PI / 6), stone.position.value.x, 4);
        board.Step(0.05f);
        board.Step(0.05f);
        Assert.Equal(1.25f, stone.position.value.x);
        Assert.False(stone.hasMoveToPosition);
    }
}
