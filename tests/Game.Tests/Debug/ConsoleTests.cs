using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class ConsoleTests
{
    /// <summary>Arguments with which each command has something to do. Commands without any arguments need no row.</summary>
    private static readonly Dictionary<string, string> Arguments = new()
    {
        ["add_currency"] = "gold 5",
        ["add_active_event_point"] = "5",
        ["add_event_point"] = "event_lantern_night 5",
        ["add_to_gold_vault"] = "5",
        ["add_xp"] = "3",
        ["change_stage"] = "lantern_night",
        ["close_panel"] = UIIDs.Panels.CAMP,
        ["close_popup"] = UIIDs.Popups.SETTINGS,
        ["complete_conversation"] = "talk_fire_1",
        ["create_conversation"] = "talk_fire_1",
        ["create_dup"] = "firewood_4 gem",
        ["create_event"] = "event_lantern_night",
        ["create_quest"] = "task_fire_2_a",
        ["destroy_with_id"] = "firewood_1",
        ["discover"] = "firewood_5",
        ["end_event"] = "event_lantern_night",
        ["entity_uid"] = "nobody",
        ["execute_action"] = "sound_coins",
        ["help"] = "spawn",
        ["is_tutorial_group_completed"] = "Merge",
        ["is_tutorial_step_completed"] = "merge_1",
        ["load_dialogue"] = "Dialogues/talk_fire_1",
        ["max_fps"] = "60",
        ["open_panel"] = UIIDs.Panels.CAMP,
        ["open_popup"] = UIIDs.Popups.SETTINGS,
        ["screen_ui"] = "true",
        ["show_generic_popup"] = "Title Text Fine",
        ["skip_event_teaser"] = "event_lantern_night",
        ["skip_event_time"] = "event_lantern_night 60",
        ["spawn"] = "firewood_1",
        ["spawnm"] = "firewood_1 2",
        ["tutorial_send_event"] = "OnTileTapped",
        ["world_ui"] = "true",
    };

    /// <summary>Commands that end the game, or do nothing but throw.</summary>
    private static readonly string[] Special = ["reset_game", "throw_exception"];

    [Fact]
    public void Every_command_answers_to_good_missing_and_wrong_arguments()
    {
        using var game = new GameDriver(hasConsole: true);
        var wrong = new List<string>();
        foreach (var id in Terminal.Instance.GetSimilarCommands("").Except(Special))
        {
            Run("help " + id);
            var usage = Terminal.Logger.Content.Split('\n')[^3];
            var arguments = Arguments.GetValueOrDefault(id);
            var isProperty = !usage.EndsWith(' ');
            if (!isProperty && usage.Count(static letter => letter == '<') != (arguments?.Split(' ').Length ?? 0))
                wrong.Add($"{id} wants a row of good arguments: {usage}");
            if (!isProperty)
                Expect(usage, arguments == null ? $"{id} surplus" : id);
            foreach (var number in new[] { "int", "bool", "float" }.Where(number => usage.Contains($":{number}>")).Take(1))
                Expect(usage, $"{id} {string.Join(' ', Enumerable.Repeat("nonsense", arguments!.Split(' ').Length))}");
            if (!isProperty && arguments != null)
                Run($"{id} {string.Join(' ', arguments.Split(' ').Select(static word => int.TryParse(word, out _) || bool.TryParse(word, out _) ? word : "nonsense"))}");
            Run($"{id} {arguments}", LogKind.Error);
        }
        Assert.Equal("", string.Join('\n', wrong));

        void Expect(string usage, string line)
        {
            Run(line);
            if (!Terminal.Logger.Content.EndsWith(usage + "\n"))
                wrong.Add($"{line} gives no usage");
        }

        void Run(string line, LogKind worst = LogKind.Exception)
        {
            var before = game.Messages.Count;
            if (Xunit.Record.Exception(() => Terminal.Instance.Execute(line)) is { } error)
                wrong.Add($"{line} throws {error}");
            game.Run(0.1f);
            game.RunUntil(() => game.IsInCamp, line);
            wrong.AddRange(game.Messages.Skip(before).Where(entry => entry.Kind >= worst).Select(entry => $"{line}: {entry.Text} {entry.Exception}"));
        }
    }

    [Fact]
    public void Every_popup_opens_by_its_name_or_says_why_not()
    {
        using var game = new GameDriver(hasConsole: true);
        Assert.All(UIManager.Instance!.GetPopups(), id =>
        {
            Terminal.Instance.Execute("clear");
            Terminal.Instance.Execute($"open_popup {id}");
            game.Run(0.5f);
            Assert.NotEqual(Terminal.Logger.Content.Contains("only the game can hand it"), UIManager.Instance.IsOpen(id));
            UIManager.Instance.HideAllPopups();
            game.Run(0.5f);
        });
        Assert.DoesNotContain(game.Messages, static entry => entry.Kind == LogKind.Exception);
    }

    [Fact]
    public void Objects_are_spawned_by_keys_alone()
    {
        using var game = new GameDriver(hasConsole: true);
        game.Host.Key(Key.Tab);
        Type(game, "spa");
        Choose(game);
        Type(game, "wood_2");
        Choose(game);
        Assert.Equal("spawn firewood_2 ", Field.Text);
        game.Host.Key(Key.Enter);
        Assert.Contains("] spawn firewood_2\nspawned firewood_2 at (", Terminal.Logger.Content);
        Assert.Single(GameDriver.Contexts.game.GetEntitiesWithId("firewood_2"));

        // The same again, from the history.
        Choose(game);
        game.Host.Key(Key.Enter);
        Assert.Equal(2, GameDriver.Contexts.game.GetEntitiesWithId("firewood_2").Length);

        game.Host.Key(Key.Escape);
        Assert.Null(Scene.Current.RootObjects.SelectMany(static root => root.GetAllInChildren<TerminalView>()).FirstOrDefault());
    }

    [Theory]
    [InlineData("gold")]
    [InlineData("grass_a")] // a tile
    public void What_is_no_thing_of_the_board_is_not_spawned(string id)
    {
        using var game = new GameDriver(hasConsole: true);
        Terminal.Instance.Execute($"spawn {id}");
        game.Step();
        Assert.Contains("Invalid object id", Terminal.Logger.Content);
        Assert.DoesNotContain(GameDriver.Contexts.game.GetGroup(GameMatcher.CampObject).GetEntities(), thing => thing.id.value == id);
    }

    [Fact]
    public void Only_three_quick_taps_into_the_corner_open_the_console()
    {
        using var game = new GameDriver(hasConsole: true);
        Tap(2);
        game.Run(0.6f);
        Tap(1);
        Assert.False(DebugSheet.IsAnyOpen);
        game.Run(0.6f);
        Tap(3);
        Assert.True(DebugSheet.IsAnyOpen);

        void Tap(int times)
        {
            for (var i = 0; i < times; i++)
                game.Touch(new Vector2(20, 20));
        }
    }

    [Fact]
    public void An_ordinary_game_has_no_console()
    {
        using var game = new GameDriver();
        game.Host.Key(Key.Tab);
        Assert.False(DebugSheet.IsAnyOpen);
        Assert.Empty(Terminal.Instance.GetSimilarCommands(""));
    }

    [Fact]
    public void Many_candidates_come_in_pages()
    {
        using var host = new HeadlessHost();
        var screen = SceneObject.InCanvas("Screen");
        screen.Add<Canvas>();
        var list = TerminalAutoComplete.Build(screen, 0);
        string? chosen = null;
        list.onElementSelected += text => chosen = text;
        list.SetElements("n", ["n1", "n2", "n3", "n4", "n5", "n6", "n7"], 0);

        Assert.Equal(["n1", "n2", "n3", "n4", "..."], Rows());
        Click(4);
        Assert.Equal(["...", "n5", "n6", "n7"], Rows());
        Click(3);
        Assert.Equal("n7", chosen);
        Click(0);
        Assert.Equal(["n1", "n2", "n3", "n4", "..."], Rows());

        string[] Rows() => [.. list.SceneObject.GetAllInChildren<Label>().Select(static label => label.PlainText).Reverse()];

        void Click(int row) => list.SceneObject.GetAllInChildren<Button>()[^(row + 1)].Click();
    }

    [Fact]
    public void The_options_page_fills_fields_and_asks_before_the_save_goes()
    {
        using var game = new GameDriver(hasConsole: true);
        game.Host.Key(Key.Tab);
        game.Press("Debug options");
        game.Run(0.3f);
        var field = Scene.Current.RootObjects.SelectMany(static root => root.GetAllInChildren<TextField>())
            .Single(static field => field.SceneObject.Parent!.Name == nameof(DebugOptions.CurrencyAmount));
        field.Focus();
        field.Text = "30";
        var gold = GameServices.Wallet.GetCurrency("gold");
        game.Press("Add Gold");
        Assert.Equal(gold + 30, GameServices.Wallet.GetCurrency("gold"));

        game.Press("Open Terminal");
        game.Step();
        Assert.Throws<InvalidOperationException>(() => game.Press("Reset Game"));
        game.Press("Debug options");
        game.Step();

        game.Press("Reset Game");
        game.Run(3.1f);
        game.Press("Reset Game");
        Assert.False(game.Host.QuitRequested);
        game.Press("Tap again");
        Assert.True(game.Host.QuitRequested);
    }

    [Fact]
    public void The_game_begins_anew_after_a_reset_and_goes_on_when_the_save_resists()
    {
        using var game = new GameDriver(hasConsole: true);
        GameServices.Data.SaveAll();
        // Somebody has put a folder where the database has its journal.
        var journal = Path.Combine(game.DataFolder, "brak_db.db-journal");
        File.Delete(journal);
        Directory.CreateDirectory(journal);
        Terminal.Instance.Execute("reset_game");
        Assert.False(game.Host.QuitRequested);
        Directory.Delete(journal);
        Terminal.Instance.Execute("add_currency gem 100");
        var gems = GameServices.Wallet.GetCurrency("gem");
        game.Restart();
        Assert.Equal(gems, GameServices.Wallet.GetCurrency("gem"));

        Terminal.Instance.Execute("reset_game");
        Assert.True(game.Host.QuitRequested);
        game.Restart();
        Assert.Equal(gems - 100, GameServices.Wallet.GetCurrency("gem"));
    }

    private static TextField Field => Scene.Current.RootObjects.SelectMany(static root => root.GetAllInChildren<TerminalView>()).Single().inputField;

    private static void Type(GameDriver game, string text)
    {
        game.Host.Text(text);
        game.Step();
    }

    /// <summary>Takes the first thing that is offered.</summary>
    private static void Choose(GameDriver game)
    {
        game.Host.Key(Key.Up);
        game.Host.Key(Key.Enter);
    }
}
