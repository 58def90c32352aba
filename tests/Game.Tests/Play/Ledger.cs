using Hollowmarch.Ecs;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>
/// Checks a player's belongings like an auditor: each amount changes only by what was given or paid, energy comes back with
/// the wall clock, and no object goes without a reason.
/// </summary>
internal sealed class Ledger
{
    private const string Experience = "xp";

    /// <summary>Energy may come back that much earlier or later than the wall clock says: the books are made up once a turn.</summary>
    private const double ClockTolerance = 3;

    private readonly Dictionary<string, double> booked = [];
    private readonly HashSet<string> leaving = [];

    /// <summary>What lies on each stage; the player finds it there again.</summary>
    private readonly Dictionary<string, Dictionary<string, string>> objects = [];
    private IGroup<ActionEntity>? gifts;
    private DateTime emptySince;
    private double refilled;

    public Ledger() => Open();

    private static string Stage => GameDriver.Contexts.game.stage.id;

    private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

    /// <summary>Follows the game into a new run.</summary>
    public void Open()
    {
        var action = GameDriver.Contexts.action;
        if (gifts == action.GetGroup(ActionMatcher.AllOf(ActionMatcher.AddCurrency, ActionMatcher.ActionInfo)))
            return;
        gifts = action.GetGroup(ActionMatcher.AllOf(ActionMatcher.AddCurrency, ActionMatcher.ActionInfo));
        gifts.EntityAdded += (_, entity, _, _) => Book(entity.addCurrency.id, entity.addCurrency.amount);
        action.GetGroup(ActionMatcher.AddXp).EntityAdded += (_, entity, _, _) => Book(Experience, entity.addXp.amount);
        action.GetGroup(ActionMatcher.IncreaseEnergyLimit).EntityAdded += (_, entity, _, _) => Book(Constants.Currencies.ENERGY, entity.increaseEnergyLimit.amount);
        if (booked.Count > 0)
            return;
        foreach (var (id, amount) in Held())
            booked[id] = amount;
        objects[Stage] = Objects();
        emptySince = Time.UtcNow;
    }

    /// <summary>Notes what the player is about to get, or to pay when it is less than nothing.</summary>
    public void Book(string currency, double amount) => booked[currency] += amount;

    /// <summary>The object may go in this turn.</summary>
    public void MayGo(GameEntity entity) => leaving.Add(entity.uniqueId.id);

    /// <summary>A whole stage may go with everything on it.</summary>
    public void MayGo(string stage) => objects.Remove(stage);

    /// <summary>Makes up the books.</summary>
    public void Close(string deed)
    {
        foreach (var (id, amount) in Held())
        {
            Assert.True(amount >= 0, $"{amount} {id} after: {deed}");
            if (id == Constants.Currencies.ENERGY)
                CheckEnergy(amount, deed);
            else
                Assert.True(Math.Abs(booked[id] - amount) < 0.001, $"{amount} {id}, not {booked[id]}, after: {deed}");
        }
        var now = Objects();
        foreach (var (uid, id) in objects.GetValueOrDefault(Stage, []))
            Assert.True(now.ContainsKey(uid) || leaving.Contains(uid), $"A {id} was lost after: {deed}");
        objects[Stage] = now;
        leaving.Clear();
    }

    private void CheckEnergy(double held, string deed)
    {
        var (limit, pace) = (EnergySystem.GetLimit(Player), GeneralVariablesConfig.Instance.energyRefillDuration);
        var back = held - booked[Constants.Currencies.ENERGY];
        booked[Constants.Currencies.ENERGY] = held;
        refilled += back;
        var waited = (Time.UtcNow - emptySince).TotalSeconds;
        Assert.True(back >= 0 && refilled * pace <= waited + ClockTolerance, $"{refilled} energy came back in {waited} s after: {deed}");
        if (held < limit)
        {
            Assert.True((refilled + 1) * pace >= waited - ClockTolerance, $"Only {refilled} energy came back in {waited} s after: {deed}");
            return;
        }
        refilled = 0;
        emptySince = Time.UtcNow;
    }

    private static IEnumerable<KeyValuePair<string, double>> Held() =>
        Player.currency.dict.Append(new(Experience, Player.xp.point)).ToArray();

    /// <summary>Everything that is the player's, by its unique id. Bubbles burst by themselves.</summary>
    private static Dictionary<string, string> Objects() => GameDriver.Contexts.game
        .GetGroup(GameMatcher.CampObject.NoneOf(GameMatcher.Destroyed, GameMatcher.SoldObject, GameMatcher.DuplicateObject)).GetEntities()
        .ToDictionary(static entity => entity.uniqueId.id, static entity => entity.id.value);
}
