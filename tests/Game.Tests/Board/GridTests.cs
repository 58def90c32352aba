using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class GridTests
{
    [Theory]
    [InlineData(-3, 5, 0, 5)]
    [InlineData(6, 8, 5, 7)]
    [InlineData(2, 3, 2, 3)]
    public void A_footprint_is_moved_onto_the_board(int x, int y, int clampedX, int clampedY)
    {
        using var board = new BoardFixture(7, 9);

        Assert.Equal(new Vector2Int(clampedX, clampedY), board.Grid.ClampGridPosition(new Vector2Int(x, y), new Vector2Int(2, 2)));
    }

    [Fact]
    public void Cells_and_points_of_the_world_belong_together()
    {
        var board = new GridWorldPresenter(Vector2.Zero, new Vector2Int(7, 9), new Vector2(1.25f, 1.25f), Vector2.Zero);
        var shifted = new GridWorldPresenter(new Vector2(1, 2), new Vector2Int(2, 2), Vector2.One, Vector2.Zero);

        Assert.Equal(new Vector2(-3.75f, -5), board.GetWorldPosition(Vector2Int.Zero));
        Assert.Equal(new Vector2(3.75f, 5), board.GetWorldPosition(new Vector2Int(6, 8)));
        Assert.Equal(new Vector2Int(3, 4), board.GetGridPosition(Vector2.Zero));
        Assert.Equal(0, board.GetGridPosition(new Vector2(-4.375f, 0)).x);
        Assert.Equal(-1, board.GetGridPosition(new Vector2(-4.376f, 0)).x);
        Assert.Equal(new Vector2(0.5f, -2.5f), shifted.GetWorldPosition(Vector2Int.Zero));
        Assert.Equal(Vector2Int.Zero, shifted.GetGridPosition(new Vector2(0.5f, -2.5f)));
    }

    [Theory]
    [InlineData(30, 0)]
    [InlineData(30, 45)]
    [InlineData(-60, 200)]
    public void Cells_of_a_tilted_board_are_found_where_they_are_seen(float tilt, float turn)
    {
        var board = new IsometricGridWorldPresenter(1.25f, tilt, turn);
        foreach (var cell in EntityGrid.GetGridPositions(new Vector2Int(-3, -3), new Vector2Int(7, 7)))
            Assert.Equal(cell, board.GetGridPosition(board.GetWorldPosition(cell)));
    }

    [Fact]
    public void Cells_are_searched_from_near_to_far()
    {
        using var board = new BoardFixture(4, 3);
        foreach (var (x, y) in new[] { (0, 0), (1, 0), (2, 0), (0, 1), (1, 1), (3, 2) })
            board.Put("stone", x, y);
        var layer = board.Grid.grid[EntityGrid.OBJECTS];
        var grid = Meadow.Context.stageGridEntity!.grid;
        var corner = board.Grid.Presenter.GetWorldPosition(Vector2Int.Zero);

        Assert.Equal(new Vector2Int(0, 2), GridHelper.GetEmptyCell(layer, Vector2Int.Zero, diagonal: false));
        Assert.Equal([new(0, 0), new(0, 1), new(1, 0), new(1, 1), new(2, 0)],
            GridHelper.SearchMatch(layer, Vector2Int.Zero, static (a, b) => (a == null) == (b == null), diagonal: false));
        Assert.Equal(new Vector2Int(0, 2), grid.GetNearestGridPosition(EntityGrid.OBJECTS, corner, Vector2Int.One, 10));
        Assert.Equal(Vector2Int.Zero, grid.GetNearestGridPosition(EntityGrid.OBJECTS, corner, Vector2Int.One, 2));
        Assert.Equal([new(1, 2), new(2, 1), new(2, 2), new(0, 2)],
            grid.GetEmptyNeighbourGridPositions(EntityGrid.OBJECTS, board.Grid.Presenter.GetWorldPosition(Vector2Int.One)));
        Assert.Equal([new(1, 2), new(2, 1), new(1, 0), new(0, 1)], GridHelper.GetAdjacentPositions(Vector2Int.One));
    }

    [Fact]
    public void Listeners_hear_of_each_cell_after_it_was_written()
    {
        using var board = new BoardFixture(4, 4);
        List<(int, Vector2Int, bool)> heard = [];
        board.Grid.AddAnyListener((layer, cell) => heard.Add((layer, cell, board.Grid.Get(layer, cell + new Vector2Int(1, 0), out _))));

        board.Put("log", 1, 2);

        Assert.Equal([(1, new Vector2Int(1, 2), false), (1, new Vector2Int(2, 2), false)], heard);
    }

    [Fact]
    public void A_move_by_less_than_the_footprint_needs_the_cells_freed_first()
    {
        using var board = new BoardFixture(4, 1);
        var log = board.Put("log", 0, 0);

        Assert.False(log.PlaceToGrid(new Vector2Int(1, 0)));
        log.RemoveFromGrid();
        Assert.True(log.PlaceToGrid(new Vector2Int(1, 0)));

        BoardFixture.AssertNoGhosts();
    }

    /// <summary>The search looks at the neighbours column by column, each from below.</summary>
    [Fact]
    public void The_nearest_free_cell_is_found_column_by_column()
    {
        using var board = new BoardFixture(3, 3);
        List<Vector2Int> found = [];
        while (CampGridHelper.GetPlaceableEmptyCell(Vector2Int.One, Vector2Int.One) is { } cell)
        {
            found.Add(cell);
            board.Put("stone", cell.x, cell.y);
        }

        Assert.Equal([new(1, 1), new(0, 0), new(0, 1), new(0, 2), new(1, 0), new(1, 2), new(2, 0), new(2, 1), new(2, 2)], found);
    }

    /// <summary>More than a hundred taken cells around the start, so that the free tiles themselves are searched.</summary>
    [Fact]
    public void Room_far_away_is_found_and_kept_cells_stay_free()
    {
        using var board = new BoardFixture(20, 20);
        foreach (var cell in EntityGrid.GetGridPositions(Vector2Int.Zero, board.Grid.Size))
        {
            if (cell.y < 18)
                board.Put("stone", cell.x, cell.y);
        }

        Vector2Int[] kept = [new(3, 18), new(4, 18)];
        Assert.Equal(new Vector2Int(3, 18), CampGridHelper.GetPlaceableEmptyCell(new Vector2Int(3, 0), Vector2Int.One));
        Assert.Equal(new Vector2Int(2, 18), CampGridHelper.GetPlaceableEmptyCell(new Vector2Int(3, 0), Vector2Int.One, kept));
        Assert.Equal(new Vector2Int(1, 18), CampGridHelper.GetPlaceableEmptyCell(new Vector2Int(3, 0), new Vector2Int(2, 2), kept));
    }

    [Fact]
    public void A_tile_is_empty_while_nothing_stands_on_it_and_it_is_not_locked()
    {
        using var board = new BoardFixture(2, 1);
        var tile = board.Tile(0, 0);
        var stone = board.Put("stone", 0, 0);
        Assert.False(tile.isEmpty);

        tile.AddLockedTile(1, 0, null);
        stone.RemoveFromGrid();
        Assert.False(tile.isEmpty);

        tile.RemoveLockedTile();
        Assert.True(tile.isEmpty);
    }
}
