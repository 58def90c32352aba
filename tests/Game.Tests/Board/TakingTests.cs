using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Two fingers, or a finger and the mouse, reach for the same thing within a few frames.</summary>
public sealed class TakingTests : IDisposable
{
    /// <summary>A fire that burns one twig, and merges.</summary>
    private const string Records = """
        {
          "ember_glow": { "ActionConfig": { "actionType": "ExecuteActions", "actionData": { "actions": [] } } },
          "ember": {
            "Info": { "name": "Ember" }, "Prefab": { "name": "Prefabs/Objects/campfire_1" }, "GridObject": { "size": { "x": 1, "y": 1 } }, "Draggable": {}, "Tappable": {},
            "MergeConfig": { "next": "stone_1", "actions": [] },
            "GeneratorConfig": { "timeToProduceStr": "1000", "objectInputRequirements": { "firewood_1": 1 }, "action": "ember_glow", "actionCapacity": 1 }
          }
        }
        """;

    private readonly Meadow meadow = new(4, 2);

    public TakingTests() => ConfigManager.LoadJSON(Records);

    public void Dispose() => meadow.Dispose();

    /// <summary>Each twig goes to one of them, and nobody goes on hoping for what is gone.</summary>
    [Theory]
    [InlineData("merge", "sell", "give", "feed")]
    [InlineData("store", "sell", "give", "feed")]
    [InlineData("sell", "merge", "store", "give", "feed")]
    [InlineData("give", "merge", "store", "sell", "feed", "give to another")]
    [InlineData("feed", "merge", "store", "sell", "give")]
    public void One_of_them_gets_it(string first, params string[] others)
    {
        foreach (var (second, pause) in others.SelectMany(static deed => Enumerable.Range(0, 10).Select(pause => (deed, pause))))
        {
            var (twig, ember) = (meadow.Put("firewood_1", 0, 0), meadow.Put("ember", 3, 1));
            meadow.Put("firewood_1", 1, 0);
            var (one, other) = (Wish(), Wish());
            meadow.Game.Step();
            var gold = GameServices.Wallet.GetCurrency("gold");
            (int Frame, Action Act)[] acts = [.. Plan(first, 0), .. Plan(second, pause)];
            for (var frame = 0; frame < 25; frame++)
            {
                foreach (var (_, act) in acts.Where(act => act.Frame == frame))
                    act();
                meadow.Game.Step();
            }

            var left = Count("firewood_1");
            var given = new[] { one, other }.Count(static wish => wish.Things.Count == 0);
            var sold = GameServices.Wallet.GetCurrency("gold") - gold;
            var merged = 2 * Count("firewood_2");
            var stored = Meadow.Context.GetGroup(GameMatcher.InObjectStorage).Count;
            var burnt = ember.hasGenerating ? 1 : 0;
            Assert.True(left + given + sold + merged + stored + burnt == 2,
                $"{second} {pause} frames later: {left} left, {given} given, {sold} sold, {merged} merged, {stored} stored, {burnt} burnt");
            foreach (var wish in new[] { one, other })
                Assert.Equal(left > 0 || wish.Things.Count == 0, wish.Data.isComplete);
            Meadow.AssertSound();
            Clear(one.Quest, other.Quest);

            IEnumerable<(int Frame, Action Act)> Plan(string deed, int start) => deed switch
            {
                "merge" => Drag(start, Meadow.Point(1, 0)),
                "store" => Drag(start, UIManager.Instance!.SceneObject.GetInChildren<UIObjectStorageButton>()!.Rect.LocalToScreen(Vector2.Zero)),
                "sell" => [(start, () => twig.isSellObject = twig.IsEnabled)],
                "feed" => [(start, () => ember.isFillGenerator = true)],
                "give" => [(start, () => one.Quest.AddCollectQuestWithAnimation(default))],
                _ => [(start, () => other.Quest.AddCollectQuestWithAnimation(default))],
            };
        }
        Assert.Empty(meadow.Faults);
    }

    /// <summary>Two makers are dropped together, and another finger presses the price that belongs to one of them.</summary>
    [Fact]
    public void Nobody_pays_for_what_merges_away()
    {
        (string Maker, Action<GameEntity> Wear, Action<GameEntity> Buy)[] offers =
        [
            ("ember", static fire => fire.AddGenerating(1000, 0), static fire => fire.isFinishGenerator = true),
            ("cart_1", static cart => cart.AddTapCounter(20, 0), static cart => cart.isSpeedUpTapCooldown = true),
            ("stump_1", static _ => { }, static stump => stump.ReplaceExecuteTapAction(false)),
        ];
        foreach (var (maker, wear, buy) in offers)
        {
            foreach (var currency in (string[])["gem", "energy"])
                GameServices.Wallet.SetCurrency(currency, 1000);
            meadow.Put(maker, 0, 0);
            var worn = meadow.Put(maker, 1, 0);
            wear(worn);
            meadow.Drag(0, 0, 1, 0);
            Assert.True(worn.IsEnabled);
            buy(worn);
            meadow.Game.Run(0.5f);
            Assert.Equal((1000, 1000), (GameServices.Wallet.GetCurrency("gem"), GameServices.Wallet.GetCurrency("energy")));
            Clear();
        }
        Assert.Empty(meadow.Faults);
    }

    /// <summary>Somebody wants a twig. What he still wants can be read when he has gone.</summary>
    private static (QuestEntity Quest, OrderedDictionary<string, int> Things, QuestData Data) Wish()
    {
        var quest = GameDriver.Contexts.quest.CreateEntity();
        quest.AddQuest(new QuestData { goal = 1 });
        quest.AddObjectConsumeQuest(new() { ["firewood_1"] = 1 });
        return (quest, quest.objectConsumeQuest.objects, quest.quest.data);
    }

    private static int Count(string id) => Meadow.Context.GetEntitiesWithId(id).Count(static thing => thing.isInteractable);

    private IEnumerable<(int Frame, Action Act)> Drag(int start, Vector2 target)
    {
        var host = meadow.Game.Host;
        return [(start, () => host.Touch(0, Meadow.Point(0, 0))), (start + 1, () => host.Move(0, target)), (start + 4, () => host.Release(0, target))];
    }

    private void Clear(params QuestEntity[] wishes)
    {
        foreach (var wish in wishes.Where(static wish => wish.IsEnabled))
            wish.Destroy();
        foreach (var entity in Meadow.Context.GetGroup(GameMatcher.CampObject).GetEntities())
        {
            entity.RemoveFromGrid();
            entity.isDestroyed = true;
        }
        meadow.Game.Step();
    }
}
