using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>What was paid into a thing, waited for beside it or made by it does not go when the thing goes.</summary>
public sealed class LadenThingTests
{
    /// <summary>Things with something in them, by the component that keeps it.</summary>
    private static readonly (Type Keeper, string Id, Action<GameEntity> Load)[] Loads =
    [
        (typeof(GeneratorComponent), "campfire_1", static fire => fire.generator.actionStorage.Add(1)),
        (typeof(GeneratorComponent), "campfire_1", static fire => fire.generator.objectRequirements!["firewood_1"]--),
        (typeof(GeneratorComponent), "home_5", static lodge => lodge.generator.actionStorage.Add(1)),
        (typeof(GeneratorComponent), "patch_5", static balloon => balloon.generator.actionStorage.Add(1)),
        (typeof(GeneratingComponent), "campfire_1", static fire => fire.ReplaceGenerating(60, 30)),
        (typeof(GeneratingComponent), "patch_4", static hammock => hammock.ReplaceGenerating(14400, 14000)),
        (typeof(ChestTimerComponent), "chest_1", static chest => chest.AddChestTimer(300, 600)),
        (typeof(UnlockedChestComponent), "chest_1", static chest => chest.isUnlockedChest = true),
        (typeof(ActionSequenceCounter), "chest_1", static chest =>
        {
            chest.isUnlockedChest = true;
            chest.AddActionSequenceCounter(1, 3);
        }),
        (typeof(CurrencyBagComponent), "gold_bag", static bag => bag.AddCurrencyBag("gold", 300)),
    ];

    /// <summary>Components that tell what a thing is, where it is and what it has given already. A bubble neither merges nor is sold.</summary>
    private static readonly Type[] Empty =
    [
        typeof(IdComponent), typeof(UniqueIdComponent), typeof(GridElementComponent), typeof(PositionComponent), typeof(DeadObjectComponent),
        typeof(IncomingItemComponent), typeof(InObjectStorageComponent), typeof(TapCounterComponent), typeof(TapCooldownComponent), typeof(DuplicateObjectComponent),
    ];

    /// <summary>Whoever lets things hold something new adds a row to one of the two, and sees what becomes of it.</summary>
    [Fact]
    public void All_that_a_thing_can_hold_is_known() =>
        Assert.Equal(SavedComponents.BoardObject.ToHashSet(), Loads.Select(static load => load.Keeper).Concat(Empty).ToHashSet());

    /// <summary>Either the thing stays, or more is left than of an empty one.</summary>
    [Theory]
    [InlineData("is dropped on its equal")]
    [InlineData("lies below its equal")]
    [InlineData("is sold")]
    public void Nothing_goes_with_a_thing_that(string way)
    {
        using var meadow = new Meadow(6, 3);
        foreach (var (keeper, id, load) in Loads)
        {
            var (isThere, worth) = Leave(meadow, way, id, load);
            Assert.True(isThere || worth > Leave(meadow, way, id, static _ => { }).Worth, $"{id} takes its {keeper.Name} along");
        }
        Assert.Empty(meadow.Faults);
    }

    /// <summary>Whether the thing is still there, and what else is: things, and the share of their work that is done.</summary>
    private static (bool IsThere, double Worth) Leave(Meadow meadow, string way, string id, Action<GameEntity> load)
    {
        var thing = meadow.Put(id, 1, 1);
        load(thing);
        meadow.Game.Step();
        if (way == "is sold")
        {
            thing.isSellObject = true;
        }
        else
        {
            meadow.Put(id, 4, 1);
            var (from, to) = way == "lies below its equal" ? (4, 1) : (1, 4);
            meadow.Drag(from, 1, to, 1);
        }
        meadow.Game.Run(1);

        var isThere = thing is { IsEnabled: true, hasSoldObject: false };
        var left = Meadow.Context.GetGroup(GameMatcher.CampObject).GetEntities();
        var work = left.Sum(static one => one.hasGenerating ? one.generating.generateTime / one.generating.duration : 0);
        foreach (var one in left)
        {
            one.RemoveFromGrid();
            one.isDestroyed = true;
        }
        meadow.Game.Step();
        return (isThere, left.Length + Math.Round(work, 2));
    }
}
