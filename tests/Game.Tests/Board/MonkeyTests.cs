using Hollowmarch.Ecs;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class MonkeyTests
{
    private const int Width = 6;
    private const int Height = 5;

    /// <summary>Two objects of a step are worth one of the next, so nothing that hands can do changes the sum.</summary>
    private static int Worth => Meadow.Context.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject).NoneOf(GameMatcher.Destroyed)).GetEntities()
        .Select(static entity => entity.id.value.Split('_')).Where(static id => id[0] is "firewood" or "stone").Sum(static id => 1 << int.Parse(id[1]));

    /// <summary>Hands that grab, drop and split at random, often before the last move has ended.</summary>
    [Fact]
    public void Wild_hands_lose_nothing()
    {
        var (moves, random) = Plan(1500);
        using var meadow = new Meadow(Width, Height);
        // Nothing is sold by chance.
        UIManager.Instance!.HideAllPanels();
        GameDriver.Contexts.player.currency.dict["gem"] = 1e6;
        for (var move = 0; move < moves; move++)
        {
            if (Meadow.Objects.Count < 8)
                Fill(meadow, ref random);
            var before = Worth;
            Vector2 from = Anywhere(ref random), to = Anywhere(ref random);
            var touched = Meadow.Objects.Keys.ElementAt(random.Range(0, Meadow.Objects.Count));
            if (random.Range(0, 10) > 0)
                from = touched;
            meadow.Drag(from.x, from.y, random.Range(0, 6) == 0 ? from.x : to.x, to.y, frames: random.Range(1, 4));
            if (random.Range(0, 12) == 0 && Meadow.Grid.Get(EntityGrid.OBJECTS, touched, out var split))
                split.isSplitCommand = true;
            for (var frames = random.Range(0, 12); frames > 0; frames--)
                meadow.Game.Step(random.Range(0.001f, 0.05f));
            BoardRules.AssertSound(Meadow.Context);
            Assert.True(Worth == before, $"{before} became {Worth} in move {move}.");
        }
        Assert.Empty(meadow.Faults);
    }

    /// <summary>
    /// A restless player in the real camp, who drags, taps, splits, sells and feeds whatever is there, opens lands and clears tiles,
    /// and now and then leaves: the window rests, the stage is entered anew, the game is closed or it crashes after a save.
    /// </summary>
    [Fact]
    public void The_camp_outlives_a_wild_player()
    {
        var (moves, random) = Plan(300);
        using var game = new GameDriver();
        for (var move = 1; move <= moves; move++)
        {
            foreach (var id in (string[])["gold", "gem", "energy"])
                GameDriver.Contexts.player.currency.dict[id] = 1000;
            GameDriver.Contexts.player.playerDataEntity!.xp.point = 1000;
            Act(game, ref random);
            for (var frames = random.Range(0, 12); frames > 0; frames--)
                game.Step(random.Range(0.001f, 0.05f));
            if (random.Range(0, 5) == 0)
                UIManager.Instance!.HideAllPopups();
            // Wild taps lead to live events as well. Between two stages there is no board.
            game.RunUntil(static () => GameDriver.Contexts.game.stageGridEntity != null, "a board");
            BoardRules.AssertSound(GameDriver.Contexts.game);
            if (move % 100 == 0)
                Leave(game, ref random);
            // Hands this quick sell a second thing before the first sale is final. That one is then, which is reported.
            if (game.Faults.FirstOrDefault(static fault => !fault.Text.Contains("There is another sold object!")) is { Text: not null } fault)
                Assert.Fail($"Move {move}: {fault.Text} {fault.Exception}");
        }
    }

    /// <summary>What the buttons of panels and popups ask for, and of which objects.</summary>
    private static readonly (Matcher<GameEntity> Kind, Action<GameEntity> Ask)[] Commands =
    [
        (GameMatcher.AllOf(GameMatcher.Interactable, GameMatcher.GridElement), static entity => entity.isSellObject = !GameDriver.Contexts.game.hasSoldObject),
        (GameMatcher.SoldObject, static entity => entity.isUndoSelling = true),
        (GameMatcher.AllOf(GameMatcher.Generator, GameMatcher.Interactable), static entity => entity.isFillGenerator = true),
        (GameMatcher.AllOf(GameMatcher.Generating, GameMatcher.Interactable), static entity => entity.isFinishGenerator = true),
        (GameMatcher.ChestTimer, static entity => entity.isFastForwardChestCmd = true),
        (GameMatcher.TapCooldown, static entity => entity.isSpeedUpTapCooldown = true),
        (GameMatcher.DuplicateObject, static entity => entity.isOpenDuplicateObject = true),
        (GameMatcher.InObjectStorage, static entity => entity.ReplaceRemoveObjectFromStorage(Vector2.Zero, Vector2.Zero)),
        (GameMatcher.IncomingItem, static entity => entity.isPlaceIncomingItem = true),
        (GameMatcher.AllOf(GameMatcher.Interactable, GameMatcher.GridElement).NoneOf(GameMatcher.UnlockedChest), static entity =>
            entity.isUnlockChestCmd = ConfigManager.GetConfigEntity(entity)!.hasTimedChestConfig),
        (GameMatcher.GlobalGenerator, static entity => entity.isTapped = true),
        (GameMatcher.Camera, static _ => GameDriver.Contexts.player.playerDataEntity!.isLevelUpCmd = true),
    ];

    private static void Act(GameDriver game, ref RandomGenerator random)
    {
        var context = GameDriver.Contexts.game;
        if (random.Range(0, 3) == 0)
        {
            context.cameraEntity!.ReplaceCameraPosition(Any(context.GetGroup(GameMatcher.Tile), ref random).position.value, false);
            game.Step();
        }
        var touched = Any(context.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement)), ref random);
        var place = PointOf(touched);
        switch (random.Range(0, 24))
        {
            case < 5:
                var equals = context.GetEntitiesWithId(touched.id.value).Where(static entity => entity.hasGridElement).ToArray();
                game.Drag(place, PointOf(equals[random.Range(0, equals.Length)]), random.Range(1, 5));
                break;
            case < 9:
                game.Drag(place, PointOf(Any(context.GetGroup(GameMatcher.Tile), ref random)), random.Range(1, 5));
                break;
            case < 13:
                game.Touch(place);
                break;
            case 13:
                game.Touch(place);
                game.Touch(place);
                break;
            case < 16:
                if (context.GetGroup(GameMatcher.AllOf(GameMatcher.LockedTile, GameMatcher.Unlockable)) is not { Count: > 0 } fog)
                {
                    UnlockFogActionSystem.UnlockNextFog();
                    break;
                }
                // The first tap asks, the second pays.
                place = PointOf(Any(fog, ref random));
                game.Touch(place);
                game.Run(0.3f);
                game.Touch(place);
                break;
            case 16:
                touched.isSplitCommand = true;
                break;
            case 17:
                string[] gifts = ["firewood_1", "firewood_3", "chest_1", "campfire_1", "home_3", "tree_3", "coin_1"];
                GameServices.Entity.CreateCampObject(gifts[random.Range(0, gifts.Length)], Vector2.Zero, isDead: false, spawnInIncomingItems: true);
                break;
            case 18:
                game.Drag(AnyPoint(ref random), AnyPoint(ref random), random.Range(1, 5));
                break;
            case 19:
                game.Touch(AnyPoint(ref random));
                break;
            default:
                var (kind, ask) = Commands[random.Range(0, Commands.Length)];
                if (context.GetGroup(kind) is { Count: > 0 } asked)
                    ask(Any(asked, ref random));
                game.Step();
                break;
        }
    }

    /// <summary>Whatever way the player goes, all is found again.</summary>
    private static void Leave(GameDriver game, ref RandomGenerator random)
    {
        if (GameDriver.Contexts.player.activeGameEventEntity is { } night)
        {
            night.isExitGameEvent = true;
            game.RunUntil(static () => GameDriver.Contexts.game is { hasStage: true, stage.id: Constants.Game.CAMP_STAGE }, "the way home");
        }
        game.EnterCamp();
        game.Run(1);
        var before = Belongings();
        switch (random.Range(0, 5))
        {
            case 0:
                game.Restart();
                break;
            case 1:
                GameServices.Data.SaveAll();
                game.Restart(crash: true);
                break;
            case 2:
                game.Host.Pause(true);
                game.Host.PassTime(TimeSpan.FromHours(1));
                game.Host.Pause(false);
                break;
            default:
                StageGameStateSystem.ChangeStage(Constants.Game.CAMP_STAGE);
                game.RunUntil(() => !game.IsInCamp);
                game.EnterCamp();
                break;
        }
        Assert.Empty(before.Except(Belongings()));
    }

    /// <summary>MONKEY_MOVES asks for more moves than usual, MONKEY_SEED for others.</summary>
    private static (int Moves, RandomGenerator Random) Plan(int usualMoves) =>
        (Setting("MONKEY_MOVES", usualMoves), new RandomGenerator(Setting("MONKEY_SEED", 7)));

    private static int Setting(string name, int usual) => int.TryParse(Environment.GetEnvironmentVariable(name), out var value) ? value : usual;

    private static Vector2 AnyPoint(ref RandomGenerator random) => new(random.Range(0f, Screen.Width), random.Range(0f, Screen.Height));

    private static GameEntity Any(IGroup<GameEntity> group, ref RandomGenerator random) => group.GetEntities()[random.Range(0, group.Count)];

    private static Vector2 PointOf(GameEntity entity) => WorldCamera.Main!.WorldToScreen(entity.position.value);

    /// <summary>Every object that the player has, where and how it is.</summary>
    private static List<string> Belongings() =>
    [
        .. GameDriver.Contexts.game.GetGroup(GameMatcher.CampObject.NoneOf(GameMatcher.SoldObject, GameMatcher.DuplicateObject)).GetEntities().Select(static entity =>
            $"{entity.uniqueId.id} {entity.id.value} {(entity.hasGridElement ? entity.gridElement.position : null)} {entity.isDeadObject} {entity.isIncomingItem}"),
    ];

    /// <summary>Cells and places between them, also beyond the edge.</summary>
    private static Vector2 Anywhere(ref RandomGenerator random) => new(random.Range(-1f, Width), random.Range(-1f, Height));

    private static void Fill(Meadow meadow, ref RandomGenerator random)
    {
        string[] kinds = ["firewood_1", "firewood_2", "firewood_3", "stone_1", "stone_2"];
        foreach (var cell in EntityGrid.GetGridPositions(Vector2Int.Zero, Meadow.Grid.Size))
        {
            if (!Meadow.Grid.Get(EntityGrid.OBJECTS, cell, out _) && random.Range(0, 10) > 1)
                GameServices.Entity.CreateCampObject(kinds[random.Range(0, kinds.Length)], cell, isDead: random.Range(0, 5) == 0);
        }
        meadow.Game.Step();
    }
}
