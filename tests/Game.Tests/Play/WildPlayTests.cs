using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>
/// Somebody who presses whatever can be pressed, on every screen: shops, talks, orders, settings, live events. They turn and
/// shrink the window, leave in every way there is, and are given what the villagers want, so that the story goes on.
/// </summary>
public sealed class WildPlayTests(ITestOutputHelper output)
{
    /// <summary>So many acts lie between two looks at whether the game still answers.</summary>
    private const int Stretch = 50;

    private static readonly (int Width, int Height)[] Windows = [(1125, 2436), (720, 1560), (1280, 720), (2436, 1125), (900, 900), (480, 640)];

    private readonly Queue<string> lately = [];
    private readonly SortedDictionary<string, int> seen = [];

    private static Contexts Contexts => GameDriver.Contexts;

    private static UIManager Ui => UIManager.Instance!;

    private static PlayerEntity Player => Contexts.player.playerDataEntity!;

    private static ComplianceDialogController? Privacy =>
        Scene.Current.RootObjects.Select(static root => root.GetInChildren<ComplianceDialogController>()).FirstOrDefault(static dialogs => dialogs != null);

    private static bool IsAtHome => Contexts.game is { hasStage: true, stage.id: Constants.Game.CAMP_STAGE };

    /// <summary>WILD_ACTS asks for more acts than usual, WILD_SEED for others, CAMP for a folder with a saved game to begin with.</summary>
    [Fact]
    public void Nothing_that_can_be_pressed_leads_to_a_dead_end()
    {
        var (acts, seed) = (Setting("WILD_ACTS", 600), Setting("WILD_SEED", 1));
        var random = new RandomGenerator(seed);
        using var game = new GameDriver(Environment.GetEnvironmentVariable("CAMP"), hasTutorial: seed % 2 == 0);
        Player.ReplacePlayerLevel(Math.Max(Player.playerLevel.value, GeneralVariablesConfig.Instance.eventsUnlockLevel));
        Player.ReplaceXp(0);
        try
        {
            for (var act = 1; act <= acts; act++)
            {
                Act(game, ref random);
                Check(game);
                if (act % Stretch != 0)
                    continue;
                ComeHome(game, ref random);
                AssertBoardAnswers(game);
                ScreenRules.AssertTrue(game);
                if (act % (4 * Stretch) == 0)
                    AssertNothingIsLost(game, ref random);
            }
        }
        catch (Exception exception)
        {
            throw new InvalidOperationException($"Seed {seed}, after: {string.Join(", ", lately)}; open: {string.Join(", ", Ui?.GetActivePopups() ?? [])} {Privacy?.CurrentDialogType}", exception);
        }
        output.WriteLine(string.Join(", ", seen.Select(static entry => $"{entry.Key} {entry.Value}")));
    }

    private void Check(GameDriver game)
    {
        if (game.Faults.FirstOrDefault() is { Text: not null } fault)
            Assert.Fail($"{fault.Text} {fault.Exception}");
        foreach (var popup in Ui.GetActivePopups().Append(Contexts.game.hasStage ? Contexts.game.stage.id : "no stage").Append($"privacy: {Privacy?.CurrentDialogType}"))
            seen[popup] = seen.GetValueOrDefault(popup) + 1;
        foreach (var (id, amount) in Player.currency.dict)
            Assert.True(amount >= 0 && double.IsFinite(amount), $"{amount} {id}");
        if (Contexts.game.hasStage && Contexts.game.IsStateSettled())
            BoardRules.AssertSound(Contexts.game);
        // Deleting one's data ends the game.
        if (game.Host.QuitRequested)
        {
            Note("quit");
            game.Restart();
        }
    }

    private void Act(GameDriver game, ref RandomGenerator random)
    {
        var things = Contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement)).GetEntities();
        switch (random.Range(0, 40))
        {
            case < 14:
                PressSomething(game, Buttons(Scene.Current.RootObjects), ref random);
                break;
            case < 17:
                Note("touch");
                game.Touch(AnyPoint(ref random));
                break;
            case < 20:
                Note("drag");
                game.Drag(AnyPoint(ref random), AnyPoint(ref random), random.Range(1, 12));
                break;
            case < 29 when things.Length > 0:
                Handle(game, things, ref random);
                break;
            case < 31:
                Note("gifts");
                Please(ref random);
                break;
            case 31:
                Note("key");
                game.Host.Key(random.Range(0, 2) == 0 ? Key.Escape : Key.Enter);
                break;
            case 32:
                Note("wheel and text");
                game.Host.Wheel(random.Range(-3, 4));
                game.Host.Text("pip@example.com");
                break;
            case 33:
                var (width, height) = Windows[random.Range(0, Windows.Length)];
                Note($"{width} x {height}");
                game.Host.Resize(width, height);
                break;
            case 34:
                string[] popups = [UIIDs.Popups.SHOP, UIIDs.Popups.SETTINGS, UIIDs.Popups.CONVERSATIONS, UIIDs.Popups.ORDER_BOARD, UIIDs.Popups.OBJECT_STORAGE, UIIDs.Popups.OUT_OF_ENERGY,
                    UIIDs.Popups.DAILY_BONUS, UIIDs.Popups.GOLD_VAULT, UIIDs.Popups.RATE_US];
                var popup = popups[random.Range(0, popups.Length)];
                Note($"show {popup}");
                Ui.ShowPopup(popup);
                break;
            case 35 when random.Range(0, 4) == 0:
                var hours = random.Range(0, 30);
                Note($"away for {hours} h");
                game.Host.Pause(true);
                game.Host.PassTime(TimeSpan.FromHours(hours));
                game.Host.Pause(false);
                break;
            case 36 when random.Range(0, 3) == 0:
                GoToEventDate(game, ref random);
                break;
            case 37 when random.Range(0, 3) == 0:
                Note("focus lost");
                game.Host.Touch(0, AnyPoint(ref random));
                game.Step();
                game.Host.LoseFocus();
                break;
            case 38 when random.Range(0, 4) == 0:
                Note("clock set");
                game.Host.PassTime(TimeSpan.FromMinutes(random.Range(-90, 90)));
                break;
            case 39 when random.Range(0, 10) == 0:
                var crash = random.Range(0, 2) == 0;
                Note(crash ? "crash" : "restart");
                game.Restart(crash: crash);
                break;
            default:
                game.Step(0.3f);
                break;
        }
        for (var frames = random.Range(0, 10); frames > 0; frames--)
            game.Step(random.Range(0.001f, 0.1f));
    }

    /// <summary>Shortly before a live event is announced, begins or ends, so that the player is there when it happens.</summary>
    private void GoToEventDate(GameDriver game, ref RandomGenerator random)
    {
        var now = GameServices.TimeService.ServerTime;
        int[] dates = [.. ConfigManager.GetConfigEntities(ConfigMatcher.EventConfig).Select(static record => record.eventConfig)
            .SelectMany(static dates => new[] { dates.teaserDateEpoch, dates.eventStartDate, dates.eventEndDate }).Where(date => date > now + 3).Order().Take(3)];
        if (dates.Length == 0)
            return;
        Note("event date");
        game.Host.PassTime(TimeSpan.FromSeconds(dates[random.Range(0, dates.Length)] - now - 2));
        game.Run(4);
    }

    /// <summary>Taps, merges and carries what lies on the board.</summary>
    private void Handle(GameDriver game, GameEntity[] things, ref RandomGenerator random)
    {
        var thing = things[random.Range(0, things.Length)];
        Show(thing.position.value);
        game.Step();
        if (!thing.IsEnabled || !thing.hasPosition)
            return;
        var place = WorldCamera.Main!.WorldToScreen(thing.position.value);
        if (random.Range(0, 2) == 0)
        {
            Note($"tap {thing.id.value}");
            game.Touch(place);
            game.Touch(place);
            return;
        }
        Note($"carry {thing.id.value}");
        var others = things.Where(other => other.IsEnabled && other.hasId && other.hasPosition && other != thing && other.id.value == thing.id.value).ToArray();
        game.Drag(place, others.Length == 0 ? AnyPoint(ref random) : WorldCamera.Main.WorldToScreen(others[random.Range(0, others.Length)].position.value), random.Range(1, 6));
    }

    /// <summary>Money for everything, and what somebody wishes.</summary>
    private static void Please(ref RandomGenerator random)
    {
        foreach (var id in (string[])[Constants.Currencies.GOLD, Constants.Currencies.GEM, Constants.Currencies.ENERGY])
            Player.currency.dict[id] = random.Range(0, 1000);
        Player.ReplaceCurrency(Player.currency.dict, Player.currency.limits);
        Player.ReplaceXp(Player.xp.point + 20);
        if (!IsAtHome || !Contexts.game.IsStateSettled() || Contexts.quest.GetGroup(QuestMatcher.ObjectConsumeQuest).GetEntities() is not { Length: > 0 } wishes)
            return;
        foreach (var (id, count) in wishes[random.Range(0, wishes.Length)].objectConsumeQuest.objects)
        {
            for (var i = 0; i < count; i++)
                GameServices.Entity.CreateCampObject(id, Vector2.Zero, isDead: false, spawnInIncomingItems: true);
        }
    }

    private bool PressSomething(GameDriver game, IEnumerable<Button> buttons, ref RandomGenerator random)
    {
        var reachable = buttons.Where(static button => button.IsInteractable && IsInFront(button)).ToArray();
        if (reachable.Length == 0)
            return false;
        var pressed = reachable[random.Range(0, reachable.Length)];
        Note($"press {string.Join('/', pressed.SceneObject.GetInParents<IScreen>()?.ID ?? "", pressed.SceneObject.Name, pressed.SceneObject.GetInChildren<Label>()?.Text)}");
        game.Touch(Centre(pressed));
        return true;
    }

    /// <summary>By what a player has: buttons, and a finger beside them.</summary>
    private void ComeHome(GameDriver game, ref RandomGenerator random)
    {
        for (var tries = 0; tries < 200; tries++)
        {
            game.Run(0.5f);
            Check(game);
            if (!game.IsInCamp)
                continue;
            if (Privacy is { SceneObject.ActiveInHierarchy: true } privacy)
                PressSomething(game, Buttons([privacy.SceneObject]), ref random);
            else if (Ui.popupLayer.Top is { } top)
                Close(game, top, ref random);
            else if (!IsAtHome)
                PressSomething(game, [Ui.SceneObject.GetInChildren<TasksPanel>()!.backToHomeButton], ref random);
            else
                return;
        }
        Assert.Fail("There is no way back to the camp.");
    }

    private void Close(GameDriver game, IPopup popup, ref RandomGenerator random)
    {
        if (popup.CloseButton is { IsActive: true, IsInteractable: true } close && IsInFront(close) && random.Range(0, 4) > 0)
            PressSomething(game, [close], ref random);
        else if (random.Range(0, 3) == 0 || !PressSomething(game, Buttons([popup.SceneObject]), ref random))
            game.Touch(AnyPoint(ref random));
    }

    private static void AssertBoardAnswers(GameDriver game)
    {
        for (var tries = 0; tries < 10; tries++)
        {
            foreach (var thing in Contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement, GameMatcher.Draggable).NoneOf(GameMatcher.DeadObject, GameMatcher.SoldObject)).GetEntities())
            {
                // A hint may lie over the middle of the window.
                Show((Vector2)thing.position.value + new Vector2(0, tries % 2 * 2 * EntityService.TileSize));
                game.Step();
                var place = WorldCamera.Main!.WorldToScreen(thing.position.value);
                if (!thing.IsEnabled || ScreenRay.Hits(place))
                    continue;
                game.Host.Touch(0, place);
                game.Step();
                game.Host.Move(0, place + new Vector2(60, 60));
                game.Step();
                game.Step();
                var isHeld = Contexts.game.pickUpEntity != null;
                game.Host.Release(0, place);
                game.Run(0.2f);
                if (isHeld)
                    return;
                break;
            }
            game.Run(1);
        }
        Assert.Fail("Nothing on the board can be picked up.");
    }

    /// <summary>At once, also while the view still glides on after a pull.</summary>
    private static void Show(Vector2 place)
    {
        if (Contexts.game.cameraEntity is { } camera)
            camera.Show(place, camera.GetZoom());
    }

    /// <summary>Whoever closes the game finds all that there was.</summary>
    private void AssertNothingIsLost(GameDriver game, ref RandomGenerator random)
    {
        game.Run(1);
        var before = Belongings();
        var crash = random.Range(0, 2) == 0;
        Note(crash ? "save and crash" : "close");
        if (crash)
            GameServices.Data.SaveAll();
        game.Restart(crash: crash);
        Assert.Empty(before.Except(Belongings()));
    }

    private static List<string> Belongings() =>
    [
        .. Contexts.game.GetGroup(GameMatcher.CampObject.NoneOf(GameMatcher.Destroyed, GameMatcher.SoldObject, GameMatcher.DuplicateObject)).GetEntities()
            .Select(static entity => $"{entity.uniqueId.id} {entity.id.value} {entity.isDeadObject}"),
        .. Player.currency.dict.Where(static entry => entry.Key != Constants.Currencies.ENERGY).Select(static entry => $"{entry.Value} {entry.Key}"),
        .. Contexts.player.completedConversations.ids,
        $"level {Player.playerLevel.value}",
    ];

    private static IEnumerable<Button> Buttons(IEnumerable<SceneObject> places) => places.SelectMany(static place => place.GetAllInChildren<Button>());

    private static bool IsInFront(Button button)
    {
        var place = Centre(button);
        if (place.x < 0 || place.y < 0 || place.x > Screen.Width || place.y > Screen.Height)
            return false;
        for (var hit = ScreenRay.First(place)?.SceneObject; hit != null; hit = hit.Parent)
        {
            if (hit == button.SceneObject)
                return true;
        }
        return false;
    }

    private static Vector2 Centre(Button button) => button.Rect.LocalToScreen(button.Rect.Rect.Center);

    private static Vector2 AnyPoint(ref RandomGenerator random) => new(random.Range(0f, Screen.Width), random.Range(0f, Screen.Height));

    private void Note(string act)
    {
        lately.Enqueue(act);
        if (lately.Count > 12)
            lately.Dequeue();
    }

    private static int Setting(string name, int usual) => int.TryParse(Environment.GetEnvironmentVariable(name), out var value) ? value : usual;
}
