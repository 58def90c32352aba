namespace Quorvel.Pinegrove;

/// <summary>
/// How each screen is built. One line registers a screen; it gets its object with a canvas group, fills it, and adds
/// the behaviour that is a panel or a popup.
/// </summary>
public static class Screens
{
    private static readonly OrderedDictionary<string, Action<SceneObject>> templates = [];

    static Screens()
    {
        Register(UIIDs.Panels.CURRENCY, CurrencyPanel.Build);
        Register(UIIDs.Panels.SELECTED_OBJECT, SelectedObjectPanel.Build);
        Register(UIIDs.Panels.CAMP, CampPanel.Build);
        Register(UIIDs.Panels.TASKS, TasksPanel.Build);
        Register(UIIDs.Panels.EVENT_PROGRESSION, PlainScreen.Panel);
        Register(UIIDs.Panels.TOP_BUTTONS, TopButtonsPanel.Build);
        Register(UIIDs.Popups.SHOP, PlainScreen.Popup("Tansy's Shop", "tansy",
            "The shelves are still empty. Until I have filled them, look around the camp. It is generous."));
        Register(UIIDs.Popups.GENERATOR, GeneratorPopup.Build);
        Register(UIIDs.Popups.FINISH_GENERATOR, FinishGeneratorPopup.Build);
        Register(UIIDs.Popups.LEVEL_UP, LevelUpPopup.Build);
        Register(UIIDs.Popups.OUT_OF_ENERGY, OutOfEnergyPopup.Build);
        Register(UIIDs.Popups.CHAIN_INFO, ChainInfoPopup.Build);
        Register(UIIDs.Popups.SETTINGS, SettingsPopup.Build);
        Register(UIIDs.Popups.RATE_US, PlainScreen.Popup("How Is It?", "odile",
            "Do you like the camp so far? You need not say. The fire is burning, that says enough."));
        Register(UIIDs.Popups.CHEST_OPENING, ChestOpeningPopup.Build);
        Register(UIIDs.Popups.CONVERSATIONS, PlainScreen.Popup("Talks", "bram",
            "Drag one twig onto another, and see. Tap the stump for more. And the fire pays coins for two twigs."));
        Register(UIIDs.Popups.CONVERSATION_REWARD, ConversationRewardPopup.Build);
        Register(UIIDs.Popups.OUT_OF_TAP, OutOfTapPopup.Build);
        Register(UIIDs.Popups.TIMED_CHEST, TimedChestPopup.Build);
        Register(UIIDs.Popups.TIMED_CHEST_UNLOCK, TimedChestUnlockPopup.Build);
        Register(UIIDs.Popups.PREMIUM_LAND, PlainScreen.Popup("Across the River", "marlo",
            "The bridge wants a few more planks. I am telling them about the big trout."));
        Register(UIIDs.Popups.DAILY_BONUS, PlainScreen.Popup("A Basket a Day", "pip",
            "I am still filling your basket! Some berries got lost on the way. Into me."));
        Register(UIIDs.Popups.GOLD_VAULT, PlainScreen.Popup("The Old Vault", "odile",
            "The lid is stuck. I have apologised to it, now we wait."));
        Register(UIIDs.Popups.SPLIT_OBJECT, SplitObjectPopup.Build);
        Register(UIIDs.Popups.OBJECT_STORAGE, ObjectStoragePopup.Build);
        Register(UIIDs.Popups.SORRY_MESSAGE, SorryMessagePopup.Build);
        Register(UIIDs.Popups.UNLOCK_DUPE, UnlockDupePopup.Build);
        Register(UIIDs.Popups.GAME_EVENT, PlainScreen.Popup("Lantern Night", "wick",
            "The lanterns are not lit yet. I will come and whisper when it is time."));
        Register(UIIDs.Popups.BUY_GAME_EVENT_REWARDS, PlainScreen.Popup("Lantern Night", "wick",
            "The last lanterns have floated away. They come back, they always do."));
        Register(UIIDs.Popups.ORDER_BOARD, PlainScreen.Popup("Wishes", "tansy",
            "Nobody has pinned up a wish yet. They will, once our kettle sings."));
        Register(UIIDs.Popups.GENERIC, GenericPopup.Build);
        Register(UIIDs.Popups.LOADING, LoadingPopup.Build);
        Register(UIIDs.Popups.DIALOGUE, PlainScreen.Popup("Talks", "bram",
            "Good to see you, keeper."));
    }

    public static IEnumerable<string> Ids => templates.Keys;

    public static void Register(string id, Action<SceneObject> template) => templates.Add(id, template);

    /// <summary>Builds all screens, at rest, each on the usual layer of its kind.</summary>
    public static void Build(SceneObject panels, SceneObject popups)
    {
        foreach (var (id, template) in templates)
        {
            var screen = SceneObject.InCanvas(id, panels, active: false);
            screen.Rect.Stretch();
            screen.Add<CanvasGroup>();
            template(screen);
            screen.Need<ScreenMono>().id = id;
            if (screen.Get<IPopup>() != null)
                screen.SetParent(popups);
        }
    }
}
