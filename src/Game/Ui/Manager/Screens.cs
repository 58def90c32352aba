namespace Quorvel.Pinegrove;

/// <summary>All screens. One line registers one: a panel or popup that builds itself on an object of its own.</summary>
public static class Screens
{
    private static readonly OrderedDictionary<string, Action<SceneObject>> templates = [];

    static Screens()
    {
        // First, as its rail lies behind all that stands on it.
        Register<TasksPanel>(UIIDs.Panels.TASKS);
        Register<CurrencyPanel>(UIIDs.Panels.CURRENCY);
        Register<SelectedObjectPanel>(UIIDs.Panels.SELECTED_OBJECT);
        Register<CampPanel>(UIIDs.Panels.CAMP);
        Register<EventProgressionPanel>(UIIDs.Panels.EVENT_PROGRESSION);
        Register<TopButtonsPanel>(UIIDs.Panels.TOP_BUTTONS);
        Register<ShopPopup>(UIIDs.Popups.SHOP);
        Register<GeneratorPopup>(UIIDs.Popups.GENERATOR);
        Register<FinishGeneratorPopup>(UIIDs.Popups.FINISH_GENERATOR);
        Register<LevelUpPopup>(UIIDs.Popups.LEVEL_UP);
        Register<OutOfEnergyPopup>(UIIDs.Popups.OUT_OF_ENERGY);
        Register<ChainInfoPopup>(UIIDs.Popups.CHAIN_INFO);
        Register<SettingsPopup>(UIIDs.Popups.SETTINGS);
        Register<RateUsPopup>(UIIDs.Popups.RATE_US);
        Register<ChestOpeningPopup>(UIIDs.Popups.CHEST_OPENING);
        Register<ConversationsPopup>(UIIDs.Popups.CONVERSATIONS);
        Register<ConversationRewardPopup>(UIIDs.Popups.CONVERSATION_REWARD);
        Register<OutOfTapPopup>(UIIDs.Popups.OUT_OF_TAP);
        Register<TimedChestPopup>(UIIDs.Popups.TIMED_CHEST);
        Register<TimedChestUnlockPopup>(UIIDs.Popups.TIMED_CHEST_UNLOCK);
        Register<PremiumLandPopup>(UIIDs.Popups.PREMIUM_LAND);
        Register<DailyBonusPopup>(UIIDs.Popups.DAILY_BONUS);
        Register<GoldVaultPopup>(UIIDs.Popups.GOLD_VAULT);
        Register<SplitObjectPopup>(UIIDs.Popups.SPLIT_OBJECT);
        Register<ObjectStoragePopup>(UIIDs.Popups.OBJECT_STORAGE);
        Register<SorryMessagePopup>(UIIDs.Popups.SORRY_MESSAGE);
        Register<UnlockDupePopup>(UIIDs.Popups.UNLOCK_DUPE);
        Register<GameEventPopup>(UIIDs.Popups.GAME_EVENT);
        Register<BuyGameEventRewardsPopup>(UIIDs.Popups.BUY_GAME_EVENT_REWARDS);
        Register<OrderBoardPopup>(UIIDs.Popups.ORDER_BOARD);
        Register<GenericPopup>(UIIDs.Popups.GENERIC);
        Register<LoadingPopup>(UIIDs.Popups.LOADING);
        Register<DialoguePopup>(UIIDs.Popups.DIALOGUE);
    }

    public static void Register<T>(string id) where T : ScreenMono, new() =>
        templates.Add(id, screen => screen.Add<T>(controller => controller.id = id));

    /// <summary>Builds all screens, at rest, each on the usual layer of its kind.</summary>
    public static void Build(SceneObject panels, SceneObject popups)
    {
        foreach (var (id, template) in templates)
        {
            var screen = SceneObject.InCanvas(id, panels, active: false);
            screen.Rect.Stretch();
            screen.Add<CanvasGroup>();
            template(screen);
            if (screen.Get<IPopup>() != null)
                screen.SetParent(popups);
        }
    }
}
