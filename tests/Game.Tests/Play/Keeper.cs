using Hollowmarch.Ecs;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>
/// Plays the camp like somebody who knows the rules and has no plan: of all that can be done it does the first thing on its
/// list. What lies on the board it touches with a finger, and popups it answers by the commands behind their buttons.
/// </summary>
internal sealed class Keeper
{
    /// <summary>How often the keeper thinks of what the villagers want.</summary>
    private const float Attention = 0.8f;

    /// <summary>Below that many free cells the board counts as full.</summary>
    private const int Cramped = 3;

    private readonly GameDriver game;
    private readonly Ledger ledger;
    private readonly (string Name, Func<bool> Try)[] deeds;
    private RandomGenerator random;

    /// <summary>What was carried on this visit. If it is still there, something hid it from the finger, and other things are tried first.</summary>
    private readonly HashSet<GameEntity> carried = [];

    public Keeper(GameDriver game, int seed)
    {
        this.game = game;
        random = new RandomGenerator(seed);
        ledger = new Ledger();
        deeds =
        [
            ("level up", LevelUp),
            ("turn over a card", TurnCard),
            ("open the vault", OpenVault),
            ("take the lanterns' gifts", ClaimNight),
            ("talk", Talk),
            ("deliver", Deliver),
            ("feed", Feed),
            ("merge", Merge),
            ("take", Take),
            ("open a bubble", OpenBubble),
            ("unlock a chest", UnlockChest),
            ("clear fog", ClearFog),
            ("buy in the shop", Shop),
            ("place", Place),
            ("make room", MakeRoom),
            ("fetch the find", Fetch),
            ("work", Work),
            ("sell", Sell),
            ("refill", Refill),
        ];
    }

    /// <summary>How often each deed was done.</summary>
    public Dictionary<string, int> Deeds { get; } = [];

    /// <summary>Between two deeds nobody looks, and the game only has to keep time.</summary>
    public float LongFrame { get; init; } = 0.25f;

    /// <summary>Whether gems may go into energy.</summary>
    public bool IsKeen { get; set; } = true;

    /// <summary>Whether every house is bought that can be paid.</summary>
    public bool IsBuilder { get; init; }

    public static int FreeCells => Game.GetGroup(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.Empty)).Count;

    public static int FinishedThings => Living.Count(IsFinished);

    private static GameContext Game => GameDriver.Contexts.game;

    private static QuestContext Quests => GameDriver.Contexts.quest;

    private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

    private static IEnumerable<GameEntity> Living => Game.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement)
        .NoneOf(GameMatcher.DeadObject, GameMatcher.Destroyed, GameMatcher.ProcessMerge, GameMatcher.SoldObject, GameMatcher.DuplicateObject)).GetEntities();

    internal static IGroup<GameEntity> PricedFog =>
        Game.GetGroup(GameMatcher.AllOf(GameMatcher.LockedTile, GameMatcher.Unlockable, GameMatcher.FogClearRequirement));

    /// <summary>Does one thing, or looks on when there is nothing to do. With a moment for the next thought it takes three seconds.</summary>
    public bool Act()
    {
        UIManager.Instance!.HideAllPopups();
        var deed = deeds.FirstOrDefault(static deed => deed.Try()).Name;
        Rest(2.7f);
        ledger.Close(deed ?? "nothing");
        if (deed != null)
            Deeds[deed] = Deeds.GetValueOrDefault(deed) + 1;
        return deed != null;
    }

    /// <summary>Goes away and comes back.</summary>
    public void Leave(string how, Action leave)
    {
        UIManager.Instance!.HideAllPopups();
        carried.Clear();
        Rest(1);
        ledger.Close("resting");
        leave();
        ledger.Open();
        Rest(0.5f);
        ledger.Close(how);
    }

    /// <summary>Closes the game, or sees it killed, and starts it again.</summary>
    public void Restart(bool crash)
    {
        game.Restart(crash: crash, enterCamp: false);
        // Gifts may wait in the camp.
        ledger.Open();
        game.EnterCamp();
    }

    private void Rest(float seconds)
    {
        for (; seconds > 0; seconds -= LongFrame)
            game.Step(LongFrame);
    }

    private bool LevelUp()
    {
        if (!PlayerLevelSystem.CanLevelUp())
            return false;
        ledger.Book("xp", -PlayerLevelSystem.GetRequiredXpToLevelUp(Player.playerLevel.value));
        Player.isLevelUpCmd = true;
        return true;
    }

    /// <summary>The bonus of the day, which lies in the shop.</summary>
    private bool TurnCard()
    {
        if (!Player.dailyBonus.isReady || Game.stage.id != Constants.Game.CAMP_STAGE || !FeatureLock.Get(FeatureLock.Feature.Shop).IsUnlocked)
            return false;
        UIManager.Instance!.ShowPopup(UIIDs.Popups.DAILY_BONUS);
        Rest(1);
        var cards = UIManager.Instance.SceneObject.GetAllInChildren<UIDailyBonusCard>();
        game.Touch(cards[random.Range(0, cards.Count)].Rect.LocalToScreen(Vector2.Zero));
        return true;
    }

    private bool OpenVault()
    {
        if (!Player.isGoldVaultUnlockable)
            return false;
        UIManager.Instance!.ShowPopup(UIIDs.Popups.GOLD_VAULT);
        Rest(1);
        ledger.Book(Constants.Currencies.GOLD, OpenGoldVaultSystem.GetPayout(Player.goldVault.amount)); // it may have grown meanwhile
        game.Press(GameServices.Shop.GetPriceString(ConfigManager.GetConfigEntity(Constants.Shop.GOLD_VAULT)!.GetBundleID())!);
        return true;
    }

    /// <summary>What was reached on the track of a live event that has ended.</summary>
    private bool ClaimNight()
    {
        if (Game.stage.id != Constants.Game.CAMP_STAGE
            || GameDriver.Contexts.player.GetGroup(PlayerMatcher.AllOf(PlayerMatcher.GameEvent, PlayerMatcher.GameEventEnded)).GetEntities() is not [var night, ..])
            return false;
        ledger.MayGo(ConfigManager.GetConfigEntity(night.gameEvent.eventId)!.eventConfig.stageId);
        night.Claim(all: false);
        return true;
    }

    /// <summary>Hears whoever has something to say, to the end.</summary>
    private bool Talk()
    {
        if (Quests.GetGroup(QuestMatcher.AllOf(QuestMatcher.Conversation, QuestMatcher.ConversationUnlocked)).GetEntities() is not [var talk, ..])
            return false;
        talk.isStartConversation = true;
        game.Step();
        StartConversationSystem.OnDialogueFinished(talk);
        return true;
    }

    /// <summary>Hands over whatever is wanted as soon as it is there. Orders get nothing that could still grow into what a task wants.</summary>
    private bool Deliver()
    {
        var needed = WantedChains();
        var quest = Quests.GetGroup(QuestMatcher.ObjectConsumeQuestTracking).GetEntities()
            .Where(static quest => quest is { hasActiveCollectQuestAnimations: false } && quest.objectConsumeQuestTracking.collectedObjects.Count > 0)
            .OrderBy(static quest => quest.hasAutoGeneratedOrder)
            .FirstOrDefault(quest => !quest.hasAutoGeneratedOrder || !ChainsOf(quest.objectConsumeQuestTracking.collectedObjects.Keys).Overlaps(needed));
        if (quest == null)
            return false;
        foreach (var entity in quest.objectConsumeQuestTracking.collectedObjects.Values.SelectMany(static objects => objects))
            ledger.MayGo(entity);
        quest.AddCollectQuestWithAnimation(default);
        return true;
    }

    /// <summary>Two living objects, or a living one and a sleeping one that wakes. A chest on the key is left to open.</summary>
    private bool Merge()
    {
        foreach (var entity in Living.Where(entity => entity.isDraggable && entity.CanMerge() && !carried.Contains(entity) && !IsOpening(entity)))
        {
            if (Game.GetEntitiesWithId(entity.id.value).FirstOrDefault(other => other.hasGridElement && !IsOpening(other) && entity.MergesOnto(other)) is not { } other)
                continue;
            ledger.MayGo(entity);
            ledger.MayGo(other);
            Look((entity.position.value + other.position.value) / 2);
            game.Drag(Point(entity), Point(other), frames: 3);
            carried.Add(entity);
            return true;
        }
        return false;

        static bool IsOpening(GameEntity entity) => entity.hasChestTimer || entity.isUnlockedChest;
    }

    private bool Feed()
    {
        if (Living.FirstOrDefault(static entity => entity.hasGenerator && entity.CanGenerate() && entity.IsAllRequirementsFilled()) is not { } generator
            || generator.generator.objectRequirements is not { Count: > 0 } wishes)
            return false;
        foreach (var food in wishes.Keys.SelectMany(static id => Game.GetEntitiesWithId(id)))
            ledger.MayGo(food);
        generator.isFillGenerator = true;
        return true;
    }

    /// <summary>What costs nothing: coins, gifts, open chests, what a generator has made.</summary>
    private bool Take()
    {
        if (Living.FirstOrDefault(IsFree) is not { } entity)
            return false;
        ledger.MayGo(entity);
        var wantsTwo = ConfigManager.GetConfigEntity(entity) is { hasTapActionConfig: true, tapActionConfig.doubleTapAction: not null };
        Touch(entity);
        if (wantsTwo)
            Touch(entity);
        return true;

        static bool IsFree(GameEntity entity) => entity.hasGenerator
            ? entity.generator.actionStorage.Count > 0 && FreeCells > 0
            : ConfigManager.GetConfigEntity(entity) is { hasTapActionConfig: true } config && TapCooldownSystem.HasCharge(entity, config)
                && (config.hasTimedChestConfig ? entity.isUnlockedChest : config.tapActionConfig.tapCostCurrency == null)
                && (FreeCells > Cramped || entity.hasCurrencyBag || config.tapActionConfig.doubleTapAction != null);
    }

    /// <summary>Coins are there to be spent. Gems are for energy first: two refills stay in the purse.</summary>
    private bool OpenBubble()
    {
        var bubble = Game.GetGroup(GameMatcher.AllOf(GameMatcher.DuplicateObject, GameMatcher.GridElement).NoneOf(GameMatcher.Destroyed)).GetEntities()
            .FirstOrDefault(static entity => CanSpare(entity.GetDupeUnlockCurrency(), entity.GetDupeUnlockCost()));
        if (bubble == null)
            return false;
        ledger.Book(bubble.GetDupeUnlockCurrency(), -bubble.GetDupeUnlockCost());
        return bubble.isOpenDuplicateObject = true;

        static bool CanSpare(string currency, int cost) =>
            GameServices.Wallet.CanAfford(currency, cost + (currency == Constants.Currencies.GEM ? 2 * GeneralVariablesConfig.Instance.energyRefillCost : cost));
    }

    private bool UnlockChest()
    {
        if (Game.GetGroup(GameMatcher.ChestTimer).Count > 0
            || Living.FirstOrDefault(static entity => ConfigManager.GetConfigEntity(entity)!.hasTimedChestConfig && !entity.isUnlockedChest) is not { } chest)
            return false;
        return chest.isUnlockChestCmd = true;
    }

    private bool ClearFog()
    {
        var fog = PricedFog.GetEntities()
            .FirstOrDefault(static tile => GameServices.Wallet.CanAfford(tile.fogClearRequirement.currencyId, tile.fogClearRequirement.amount));
        if (fog == null)
            return false;
        var price = fog.fogClearRequirement;
        Touch(fog);
        game.Run(0.4f);
        // One touch is enough where the mist was selected before, and a maker may stand there now.
        if (fog.hasLockedTile)
            Touch(fog);
        if (!fog.hasLockedTile)
            ledger.Book(price.currencyId, -price.amount);
        return true;
    }

    /// <summary>Buys what somebody wants, while there are coins to spare, and saves up for the lighthouse.</summary>
    private bool Shop()
    {
        var player = GameDriver.Contexts.player;
        if (!player.hasShopObjectOffer || FreeCells <= Cramped || Game.GetGroup(GameMatcher.IncomingItem).Count > 0)
            return false;
        var wanted = WantedChains();
        var ware = player.shopObjectOffer.content.Where(static entry => entry.Value > 0).Select(static entry => ConfigManager.GetConfigEntity(entry.Key)!)
            .FirstOrDefault(record => GameServices.Wallet.CanAfford(record.objectBuyConfig.currency, record.objectBuyConfig.currencyAmount + Reserve(record)));
        if (ware == null)
            return false;
        ledger.Book(ware.objectBuyConfig.currency, -ware.objectBuyConfig.currencyAmount);
        player.CreateEntity().AddBuyObjectFromOffer(ware.id.value);
        return true;

        int Reserve(ConfigEntity record) => record.objectChain.id == "Lighthouse" ? record.objectBuyConfig.currency == Constants.Currencies.GEM ? 20 : 300
            : record.objectChain.id == "Home" && IsBuilder ? 0
            : wanted.Contains(record.objectChain.id) ? 2 * record.objectBuyConfig.currencyAmount : int.MaxValue / 2;
    }

    /// <summary>A house may find no room although many cells are free.</summary>
    private bool Place()
    {
        if (FreeCells <= Cramped || Game.GetGroup(GameMatcher.IncomingItem).GetEntities() is not [var next, ..])
            return false;
        next.isPlaceIncomingItem = true;
        game.Step();
        return !next.isIncomingItem;
    }

    private bool Fetch()
    {
        if (Game is not { hasGlobalGenerator: true, globalGenerator: { isReady: true, isGenerating: true } } || FreeCells <= Cramped)
            return false;
        if (!Player.hasEnergyBooster)
            ledger.Book(Constants.Currencies.ENERGY, -Constants.Game.GLOBAL_GENERATOR_ENERGY_COST);
        return Game.globalGeneratorEntity!.isTapped = true;
    }

    /// <summary>Lets one of the makers make something.</summary>
    private bool Work()
    {
        var makers = Living.Where(CanWork).ToArray();
        if (random.Value() < Attention && Array.FindAll(makers, maker => Makes(maker).Overlaps(WantedChains())) is { Length: > 0 } useful)
            makers = useful;
        if (makers.Length == 0 || FreeCells <= Cramped)
            return false;
        var maker = makers[random.Range(0, makers.Length)];
        var taps = Taps(maker);
        Touch(maker);
        if (!Player.hasEnergyBooster)
            ledger.Book(Constants.Currencies.ENERGY, (taps - Taps(maker)) * ConfigManager.GetConfigEntity(maker)!.tapActionConfig.tapCost);
        return true;

        static int Taps(GameEntity entity) => entity.hasTapCounter ? entity.tapCounter.counter : 0;
    }

    private static bool CanWork(GameEntity maker) => maker.isRequireEnergy
        && GameServices.Wallet.CanAfford(Constants.Currencies.ENERGY, ConfigManager.GetConfigEntity(maker)!.tapActionConfig.tapCost);

    /// <summary>The chains that the villagers' tasks ask for.</summary>
    private static HashSet<string> WantedChains() => ChainsOf(Quests.GetGroup(QuestMatcher.AllOf(QuestMatcher.ObjectConsumeQuest, QuestMatcher.CampQuest)).GetEntities()
        .SelectMany(static quest => quest.objectConsumeQuest.objects.Keys));

    private static HashSet<string> Makes(GameEntity maker) =>
        ChainsOf(ActionExtensions.GetActionContent(ConfigManager.GetConfigEntity(maker)!.tapActionConfig.tapAction).Keys);

    private static HashSet<string> ChainsOf(IEnumerable<string> ids) =>
        [.. ids.Select(ConfigManager.GetConfigEntity).Where(static record => record is { hasObjectChain: true }).Select(static record => record!.objectChain.id)];

    /// <summary>Something waits, a house perhaps, and did not find its place: large things that nobody wants lie there.</summary>
    private bool MakeRoom() => Game.GetGroup(GameMatcher.IncomingItem).Count > 0 && Sell(IsFinished);

    /// <summary>Sells what can grow no further and gives nothing when there is a tile to be bought, and anything when there is no room.</summary>
    private bool Sell() => FreeCells <= Cramped ? Sell(static _ => true) : PricedFog.Count > 0 && Sell(IsFinished);

    private bool Sell(Func<GameEntity, bool> isSpare)
    {
        var least = Living.Where(entity => entity.isDraggable && SellCampObjectSystem.GetPrice(entity) is { amount: > 0 } && isSpare(entity))
            .OrderBy(static entity => entity.CanMerge()).ThenBy(static entity => SellCampObjectSystem.GetPrice(entity)!.Value.amount).FirstOrDefault();
        if (least == null)
            return false;
        ledger.MayGo(least);
        Look(least.position.value);
        game.Drag(Point(least), Game.sellButton.position, frames: 3);
        return true;
    }

    /// <summary>The thing can grow no further, gives nothing and waits for somebody who wants it.</summary>
    private static bool IsFinished(GameEntity entity) =>
        !entity.CanMerge() && !entity.hasGenerator && !ConfigManager.GetConfigEntity(entity)!.hasTapActionConfig;

    private bool Refill()
    {
        var price = GeneralVariablesConfig.Instance.energyRefillCost;
        if (!IsKeen || Living.Any(CanWork) || !GameServices.Wallet.CanAfford(Constants.Currencies.GEM, price))
            return false;
        UIManager.Instance!.ShowPopup(UIIDs.Popups.OUT_OF_ENERGY);
        Rest(1);
        // The popup closes by itself when an energy comes back.
        if (Scene.Current.RootObjects.SelectMany(static root => root.GetAllInChildren<OutOfEnergyPopup>()).FirstOrDefault() is not { } popup)
            return true;
        var (button, gems) = (popup.buyButton.Rect, GameServices.Wallet.GetCurrency(Constants.Currencies.GEM));
        game.Touch(button.LocalToScreen(button.Rect.Center));
        if (GameServices.Wallet.GetCurrency(Constants.Currencies.GEM) < gems)
        {
            ledger.Book(Constants.Currencies.GEM, -price);
            ledger.Book(Constants.Currencies.ENERGY, EnergySystem.GetLimit(Player));
        }
        return true;
    }

    private void Touch(GameEntity entity)
    {
        Look(entity.position.value);
        game.Touch(Point(entity));
    }

    private void Look(Vector2 place)
    {
        // From afar, so that a thing can be carried from one end of the camp to the other.
        Game.cameraEntity!.SetZoom(2.1f);
        Game.cameraEntity!.ReplaceCameraPosition(new Vector3(place.x, place.y, Constants.Camera.DEFAULT_POSITION.z), false);
        game.Step();
    }

    private static Vector2 Point(GameEntity entity) => WorldCamera.Main!.WorldToScreen(entity.position.value);
}
