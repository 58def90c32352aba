using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class ActionTests : IDisposable
{
    private const string Records = """
        {
          "stars": { "CurrencyConfig": { "bagId": "gold_bag" }, "Info": { "name": "Stars" } },
          "shells": { "CurrencyConfig": { "bagId": "gold_bag" }, "Info": { "name": "Shells" } },
          "give_stars": { "ActionConfig": { "actionType": "AddCurrency", "actionData": { "id": "stars", "amount": 10 } } },
          "give_shells": { "ActionConfig": { "actionType": "AddCurrency", "actionData": { "id": "shells", "amount": 3 } } },
          "if_rich": { "ActionConfig": { "condition": "HasCurrency('stars', 100)", "actionType": "AddCurrency", "actionData": { "id": "shells", "amount": 3 } } },
          "give_any": { "ActionConfig": { "actionType": "ExecuteRandomAction", "actionData": { "actions": { "give_stars": 1, "give_shells": 2 } } } },
          "give_all": { "ActionConfig": { "actionType": "ExecuteActions", "actionData": { "actions": ["give_stars", "if_rich", "give_any", "give_stars"] } } },
          "steps": {
            "ActionConfig": {
              "actionType": "ActionSequence",
              "actionData": { "actions": { "give_stars": 2, "if_rich": 1 }, "destroyActivatorAfterLastAction": true }
            }
          },
          "collect": { "ActionConfig": { "actionType": "AddCurrency", "actionData": { "id": "stars", "amount": 1 }, "destroy": true } },
          "circle": { "ActionConfig": { "actionType": "ExecuteActions", "actionData": { "actions": ["give_stars", "circle"] } } }
        }
        """;

    private readonly Meadow meadow = new(4, 3);

    public ActionTests()
    {
        ConfigManager.LoadJSON(Records);
        Wallet.SetCurrency("stars", 0);
        Wallet.SetCurrency("shells", 0);
    }

    private static WalletService Wallet => GameServices.Wallet;

    private static ActionContext Actions => GameDriver.Contexts.action;

    public void Dispose() => meadow.Dispose();

    [Fact]
    public void A_seeded_action_gives_what_was_announced_and_disturbs_no_other_chance()
    {
        var outcomes = new HashSet<string>();
        for (var seed = 0; seed < 20; seed++)
        {
            var sequence = RandomGenerator.Global;
            var announced = ActionExtensions.GetActionContent("give_all", seed);
            Wallet.SetCurrency("stars", 0);
            Wallet.SetCurrency("shells", 0);

            Run("give_all", seed: seed);

            Assert.Equal(sequence, RandomGenerator.Global);
            // The summary asks no conditions, and nobody here is rich.
            Assert.Equal(announced["stars"], Wallet.GetCurrency("stars"));
            Assert.Equal(announced["shells"] - 3, Wallet.GetCurrency("shells"));
            outcomes.Add(string.Join(' ', announced.Values));
        }
        Assert.Equal(["20 6", "30 3"], outcomes.Order());
        Assert.Equal([30, 6], ActionExtensions.GetActionContent("give_all").Values);
        Assert.Equal([20, 3], ActionExtensions.GetSureContent("give_all").Values);
    }

    [Fact]
    public void What_the_player_has_no_room_for_lies_on_the_board()
    {
        GameDriver.Contexts.player.currency.limits["stars"] = 15;

        Run("give_stars");
        Run("give_stars");
        Run("give_stars");

        Assert.Equal(15, Wallet.GetCurrency("stars"));
        Assert.Equal([5, 10], Bags());

        // A bag that finds no room stays, and one that finds some leaves the rest.
        var bag = Meadow.Context.GetGroup(GameMatcher.CurrencyBag).GetEntities().Last();
        Run("collect", bag);
        Assert.False(bag.isDestroyed);
        Wallet.SpendCurrency("stars", 4);
        Run("collect", bag);
        Assert.Equal(15, Wallet.GetCurrency("stars"));
        Assert.Equal([5, 6], Bags());

        static IEnumerable<double> Bags() => Meadow.Context.GetGroup(GameMatcher.AllOf(GameMatcher.CurrencyBag).NoneOf(GameMatcher.Destroyed))
            .GetEntities().Select(static entity => entity.currencyBag.amount).Order();
    }

    [Fact]
    public void A_sequence_goes_on_where_it_stood()
    {
        var chest = meadow.Put("stone_1", 0, 0);
        Run("steps", chest);
        Run("steps", chest);
        Run("steps", chest);
        Assert.Equal(20, Wallet.GetCurrency("stars"));
        Assert.Equal(2, chest.actionSequenceCounter.currentAction);

        Wallet.SetCurrency("stars", 100);
        Run("steps", chest);

        Assert.Equal(3, Wallet.GetCurrency("shells"));
        Assert.Empty(Meadow.Objects);
    }

    [Fact]
    public void A_broken_action_harms_no_other()
    {
        Actions.CreateEntity().AddAddCurrency("stars", 5);
        Run("give_stars");

        Assert.Equal(10, Wallet.GetCurrency("stars"));
        Assert.Empty(Actions.GetEntities());
        Assert.False(Actions.ExecuteAction("no_such_action", default));
        Assert.NotEmpty(ActionExtensions.GetActionContent("circle"));
        Assert.Contains(meadow.Game.Messages, static message => message.Text.Contains("Action Execution Failed"));
    }

    [Fact]
    public void Room_around_an_object_is_room_beside_its_own_cells()
    {
        ConfigManager.LoadJSON("""{ "if_room": { "ActionConfig": { "condition": "HasEmptySpaceAround", "actionType": "DestroySelf" } } }""");
        var house = meadow.Put("home_3", 0, 0);
        foreach (var (x, y) in new[] { (0, 2), (1, 2), (2, 2), (2, 1) })
            meadow.Put("stone_1", x, y);
        Assert.True(Actions.ExecuteAction("if_room", house, default));

        meadow.Put("stone_1", 2, 0);

        Assert.False(Actions.ExecuteAction("if_room", house, default));
    }

    private void Run(string id, GameEntity? activator = null, int? seed = null)
    {
        Assert.True(Actions.ExecuteAction(id, new() { activator = activator, seed = seed, source = "test" }));
        meadow.Game.Step();
    }
}
