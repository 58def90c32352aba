using Newtonsoft.Json;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Components as the save and the content know them.</summary>
public class ComponentRecordTests
{
    [Fact]
    public void Components_keep_what_the_save_needs_and_nothing_of_the_running_game()
    {
        var element = Again(new GridElementComponent
        {
            grid = new GameEntity(),
            layer = 1,
            position = new(4, 7),
            size = new(2, 1),
            pivotOffset = new(1, 0),
        });
        Assert.Equal((null, 1, new(4, 7), null), (element.grid, element.layer, element.position, element.pivotOffset));

        var delivery = Again(new ActiveCollectQuestAnimations
        {
            position = new(0.5f, -2),
            waitingAnimations = [new ActiveCollectAnimation(new FloatingImage(), "oak_3")],
        });
        var flying = Assert.Single(delivery.waitingAnimations);
        Assert.Equal((null, "oak_3"), (flying.floatingImage, flying.objectId));

        var needs = new OrderedDictionary<string, int> { ["c"] = 1, ["b"] = 2, ["a"] = 3 };
        needs.Remove("c");
        needs["c"] = 4;
        Assert.Equal(needs, Again(new ObjectConsumeQuestComponent { objects = needs }).objects);

        var bought = new MetricsComponent.StoreProductData { gameId = "gems", amount = 2, dates = [new(2030, 1, 2, 3, 4, 5)] };
        var metrics = Again(new MetricsComponent { data = new() { purchasedStoreProducts = new() { ["gems"] = bought } } }).data;
        Assert.Equal(bought.dates, metrics.purchasedStoreProducts!["gems"].dates);

        Assert.Null(Again(new SoldObjectComponent { currencyId = "gold" }).lastGridPosition);
    }

    private static T Again<T>(T component) => JsonConvert.DeserializeObject<T>(JsonConvert.SerializeObject(component))!;
}
