using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class GrowingTileTests
{
    [Fact]
    public void An_empty_meadow_grows_something_once_and_begins_anew_when_it_is_empty_again()
    {
        using var meadow = new Meadow(2, 1, "meadow_a");
        var tile = Meadow.Grid.grid[EntityGrid.TILES][0, 0]!;
        var stone = meadow.Put("firewood_1", 1, 0);
        var config = ConfigManager.GetConfigEntity(tile)!.tileConfig;
        Assert.InRange(tile.tileObjectGeneration.duration, config.generationTimeMin, config.generationTimeMax);
        Assert.False(Meadow.Grid.grid[EntityGrid.TILES][1, 0]!.hasTileObjectGeneration);

        tile.tileObjectGeneration.timer = tile.tileObjectGeneration.duration;
        meadow.Game.Step();
        Assert.True(Meadow.Grid.Get(EntityGrid.OBJECTS, tile.gridElement.position, out var grown));
        Assert.Contains(grown.id.value, config.objects!);

        meadow.Game.Step();
        Assert.False(tile.hasTileObjectGeneration);
        stone.RemoveFromGrid();
        grown.RemoveFromGrid();
        meadow.Game.Step();
        Assert.True(tile.tileObjectGeneration.timer < 1);
    }
}
