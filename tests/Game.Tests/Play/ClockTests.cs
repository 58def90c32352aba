using System.Text.RegularExpressions;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Whatever happens between two looks at the camp, its timers have moved as far as the wall clock.</summary>
public sealed partial class ClockTests
{
    /// <summary>So long that nothing is ready during the test.</summary>
    private const float Long = 80000;

    private static GameContext Game => GameDriver.Contexts.game;

    [Fact]
    public void Timers_agree_with_the_wall_clock()
    {
        (string How, Action<GameDriver> Leave)[] absences =
        [
            ("playing on", static _ => { }),
            ("minimised for two hours", static game => Minimise(game, TimeSpan.FromHours(2))),
            ("minimised twice", static game =>
            {
                Minimise(game, TimeSpan.FromMinutes(10));
                Minimise(game, TimeSpan.FromMinutes(20));
            }),
            ("closed for two hours", static game => game.Restart(TimeSpan.FromHours(2))),
            ("closed while minimised", static game =>
            {
                game.Host.Pause(true);
                game.Host.PassTime(TimeSpan.FromMinutes(10));
                game.Restart(TimeSpan.FromMinutes(20));
            }),
            ("closed for two hours, and minimised before the camp had opened", static game =>
            {
                game.Restart(TimeSpan.FromHours(2), enterCamp: false);
                game.RunUntil(static () => Game.hasStage);
                Minimise(game, TimeSpan.FromMinutes(10));
                game.EnterCamp();
            }),
            ("crashed some time after a save", static game =>
            {
                GameServices.Data.SaveAll();
                game.Run(10);
                game.Restart(TimeSpan.FromMinutes(20), crash: true);
            }),
            ("minimised while the clock is set back", static game => Minimise(game, TimeSpan.FromMinutes(-10))),
            ("closed while the clock is set back", static game => game.Restart(TimeSpan.FromMinutes(-10))),
            ("another stage entry", static game =>
            {
                StageGameStateSystem.ChangeStage(Constants.Game.CAMP_STAGE);
                game.RunUntil(() => !game.IsInCamp);
                game.EnterCamp();
            }),
        ];
        using var game = new GameDriver();
        SetTimers();
        game.Run(1);
        foreach (var (how, leave) in absences)
        {
            var (time, before) = (Time.UtcNow, ReadTimers());
            leave(game);
            game.Run(5);
            var passed = (Time.UtcNow - time).TotalSeconds;
            Assert.All(ReadTimers(), timer => Assert.True(
                Math.Abs(timer.Value - before[timer.Key] - passed) <= 1, $"{how}: {passed} s have passed, but for the {timer.Key} {timer.Value - before[timer.Key]} s."));
        }
        Assert.Empty(game.Faults);
    }

    /// <summary>Those of the windows, on the shelf and over the board.</summary>
    [Fact]
    public void All_clocks_run_down()
    {
        using var game = new GameDriver();
        SetTimers();
        GameDriver.Contexts.player.CreateEntity().AddCreateSpecialPackCmd("starter_pack");
        GameDriver.Contexts.player.isCreateShopObjectOffer = true;
        Only(GameMatcher.ChestTimer).AddSelectedCampObject(true);
        game.Run(1);
        var clocksBehind = ReadClocks().Count();
        foreach (var (id, clocks, properties) in ((string, int, PopupProperties)[])
        [
            (UIIDs.Popups.SHOP, 3, new()),
            (UIIDs.Popups.DAILY_BONUS, 1, new()),
            (UIIDs.Popups.TIMED_CHEST, 1, new TimedChestPopupProperties { entity = Only(GameMatcher.ChestTimer) }),
            (UIIDs.Popups.FINISH_GENERATOR, 1, new FinishGeneratorPopupProperties { entity = Only(GameMatcher.Generating) }),
            (UIIDs.Popups.OUT_OF_TAP, 1, new OutOfTapPopupProperties { entity = Only(GameMatcher.TapCooldown) }),
            (UIIDs.Popups.UNLOCK_DUPE, 1, new UnlockDupePopupProperties { objectUid = Only(GameMatcher.DuplicateObject).uniqueId.id }),
        ])
        {
            UIManager.Instance!.ShowPopup(id, properties);
            game.Run(1);
            var before = ReadClocks().ToArray();
            Minimise(game, TimeSpan.FromMinutes(10));
            game.Run(1.1f); // some are written once a second
            var passed = before.Zip(ReadClocks(), static (before, after) => (before - after).TotalMinutes).ToArray();
            Assert.True(passed.Length == clocksBehind + clocks && passed.All(static minutes => minutes is 10 or 11),
                $"{id}: after 10 minutes {string.Join(" and ", passed)} have passed");
            UIManager.Instance.HideAllPopups();
            game.Run(1);
        }
        Assert.Empty(game.Faults);
    }

    /// <summary>That of Saudi Arabia ends in 2077, and a computer whose battery is empty may wake up in any year.</summary>
    [Fact]
    public void The_camp_opens_by_any_calendar()
    {
        using var language = new Language("ar-SA");
        using var game = new GameDriver(start: new DateTime(2078, 1, 1, 0, 0, 0, DateTimeKind.Utc));
        Assert.Empty(game.Faults);
    }

    [GeneratedRegex(@"(\d+)h\s(\d+)m")]
    private static partial Regex Clock { get; }

    /// <summary>The times that can be read on the screen, but for their days and seconds.</summary>
    private static IEnumerable<TimeSpan> ReadClocks() =>
        from label in UIManager.Instance!.SceneObject.GetAllInChildren<Label>()
        let parts = Clock.Match(label.PlainText)
        where parts.Success
        select new TimeSpan(int.Parse(parts.Groups[1].ValueSpan), int.Parse(parts.Groups[2].ValueSpan), 0);

    private static void Minimise(GameDriver game, TimeSpan time)
    {
        game.Host.Pause(true);
        game.Host.PassTime(time);
        game.Host.Pause(false);
    }

    private static void SetTimers()
    {
        var player = GameDriver.Contexts.player.playerDataEntity!;
        player.AddEnergyLimitIncrease(1000);
        player.AddEnergyBooster(Long, Long, 0);
        player.ReplaceDailyBonus(Long, false, null, -1);
        GameDriver.Put("chest_1").AddChestTimer(0, Long);
        GameDriver.Put("campfire_1").AddGenerating(Long, 0);
        var tree = GameDriver.Put("tree_3");
        tree.AddTapCounter(1, 0);
        tree.AddTapCooldown(Long);
        GameDriver.Put("bubble_1").AddDuplicateObject("firewood_4", Long, Constants.Currencies.GEM);
        EmptyTile().AddTileObjectGeneration(0, Long, []);
    }

    /// <summary>The seconds that each kind of timer has lived.</summary>
    private static Dictionary<string, double> ReadTimers()
    {
        var player = GameDriver.Contexts.player.playerDataEntity!;
        return new()
        {
            ["energy"] = player.currency.dict[Constants.Currencies.ENERGY] * GeneralVariablesConfig.Instance.energyRefillDuration + player.energy.timer,
            ["booster"] = -player.energyBooster.remainingTime,
            ["daily bonus"] = -player.dailyBonus.remainingTime,
            ["chest"] = Only(GameMatcher.ChestTimer).chestTimer.timer,
            ["generator"] = Only(GameMatcher.Generating).generating.generateTime,
            ["charges"] = -Only(GameMatcher.TapCooldown).tapCooldown.timer,
            ["bubble"] = -Only(GameMatcher.DuplicateObject).duplicateObject.remainingTime,
            ["meadow"] = Only(GameMatcher.TileObjectGeneration).tileObjectGeneration.timer,
        };
    }

    private static GameEntity EmptyTile() => Game.GetGroup(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.Empty)).GetEntities()[0];

    private static GameEntity Only(Ecs.Matcher<GameEntity> kind) => Assert.Single(Game.GetGroup(kind).GetEntities());
}
