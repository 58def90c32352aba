using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class HutViewTests
{
    [Fact]
    public void The_view_goes_to_a_hut_that_stands_apart_from_where_it_was_merged()
    {
        using var game = new GameDriver();
        game.Run(1);
        Vector2Int? Free(Vector2Int cell, Vector2Int size) => CampGridHelper.GetPlaceableEmptyCell(cell, size);
        // the free cell that lies farthest up
        Vector2Int top = Free(new Vector2Int(0, 0), Vector2Int.One)!.Value;
        for (var x = -12; x <= 30; x++)
            for (var y = -12; y <= 30; y++)
                if (Free(new(x, y), Vector2Int.One) is { } c && c == new Vector2Int(x, y) && c.y > top.y)
                    top = c;
        Vector2Int second = default;
        var first = GameServices.Entity.CreateCampObject("home_2", top, isDead: false)!;
        second = Free(top, Vector2Int.One)!.Value;
        var other = GameServices.Entity.CreateCampObject("home_2", second, isDead: false)!;
        for (var x = -3; x <= 3; x++)
            for (var y = -3; y <= 3; y++)
            {
                var cell = new Vector2Int(top.x + x, top.y + y);
                if (Free(cell, Vector2Int.One) is { } c && c == cell)
                    GameServices.Entity.CreateCampObject("firewood_1", cell, isDead: false);
            }
        game.Run(0.3f);
        game.Drag(other.gridElement.position, first.gridElement.position);
        game.Run(3);
        var hut = GameDriver.Contexts.game.GetEntitiesWithId("home_3").Single();
        Vector2 middle = hut.gridElement.AreaInWorld().Center;
        Vector2 camera = GameDriver.Contexts.game.cameraEntity!.position.value;
        Assert.True(Vector2.Distance(middle, camera) < 0.1f, $"merged at {top}, hut at {hut.gridElement.position}, middle {middle}, view at {camera}");
    }
}
