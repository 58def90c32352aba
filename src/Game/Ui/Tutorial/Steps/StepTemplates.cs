namespace Quorvel.Pinegrove;

/// <summary>What each step of the tutorial says, and what it points at.</summary>
public static class StepTemplates
{
    private const string WillowIsle = "land_willow_isle";

    /// <summary>The hand stays at the lower edge of mist, whose price it must not hide.</summary>
    private const float PriceIsAbove = 0.45f;

    /// <summary>The sign over a fire.</summary>
    private const float SignIsAbove = -0.25f;

    public static void Register()
    {
        RegisterFirstSteps();
        RegisterThings();
        RegisterButtons();
        Templates.Register(TutorialPanel.StepsFolder + "land_opens", LandStep.Build, inCanvas: true);
    }

    /// <summary>Nobody can play without these, so they come back until they are followed.</summary>
    private static void RegisterFirstSteps()
    {
        Hint("merge_1", "Drag one twig onto the other.", HintTargets.FirstOfPair("firewood_1"),
            static hint => hint.Drag(HintTargets.SecondOfPair("firewood_1"), Kit.ObjectSprite("firewood_1")).Shade().First());
        Hint("deliver_1", "Just what I wanted! Press \"Give\".", HintTargets.On<TasksPanel>(static panel => panel.ReadyTask),
            static hint => hint.Point().Shade(HintTargets.On<TasksPanel>(static panel => panel.ReadyCard)));
        Hint("deliver_2", "I have something to tell you. Tap me.", HintTargets.On<TasksPanel>(static panel => panel.WaitingVillager),
            static hint => hint.Point().Answer(static () =>
                UIManager.Instance!.SceneObject.GetInChildren<TasksPanel>()!.WaitingVillager?.Need<Button>().Click()));
        Hint("stump_tap_1", "Tap the stump. See what it gives.", HintTargets.Object("stump_1"), static hint => hint.Tap().Shade());
    }

    private static void RegisterThings()
    {
        Remark("fog_1", "A few coins clear this mist. Tap it.", HintTargets.Mist(), static hint => hint.Tap(PriceIsAbove).Shade());
        Remark("fog_2", "Tap it again to lift the mist.", HintTargets.AskingMist(), static hint => hint.Tap(PriceIsAbove));
        Remark("feed_1", "Tap the sign above the embers.\nTwo twigs make 5 coins.", HintTargets.Object("campfire_1"),
            static hint => hint.Tap(SignIsAbove).Shade());
        Remark("storage_1", "No room? Drag it to the backpack.\nTap the backpack to get it back.", HintTargets.Storable(),
            static hint => hint.Drag(HintTargets.On<CampPanel>(static panel => panel.storageButton)));
        Remark("bubble_tap_1", "A copy, for sale!", HintTargets.Object("bubble_1"), static hint => hint.Point());
        Remark("isle_1", "This is Willow Isle.\nDrag the ground to come and go.", HintTargets.LandForSale(WillowIsle),
            static hint => hint.Point().Show(HintTargets.FindLandForSale(WillowIsle)));
    }

    private static void RegisterButtons()
    {
        // The hand lies to the right of what it taps, and below the star itself is the first villager.
        Remark("level_1", "Your star is ready. Tap it.",
            HintTargets.On<CurrencyPanel>(static panel => PlayerLevelSystem.CanLevelUp() ? panel.xpBar.slider!.SceneObject : null),
            static hint => hint.Tap().Near().Shade(HintTargets.On<CurrencyPanel>(static panel => panel.levelObject)));
        Remark("waiting_1", "Something waits for you here. Tap it.",
            HintTargets.On<CampPanel>(static panel => panel.incomingItemsButton is { Interactable: true, SceneObject: var button } ? button : null),
            static hint => hint.Point().Shade());
        Remark("orders_1", "The board buys what you can spare.", HintTargets.On<TasksPanel>(static panel => panel.orderBoardButton.SceneObject),
            static hint => hint.Point());
        // The arrow has room on the event's own card, and beside that is the next button.
        Remark("lantern_1", "Tap the moon.\nIt knows all about Lantern Night.",
            HintTargets.On<TasksPanel>(static panel => panel.LiveEvent?.Need<UIGameEventEntry>().iconContainer),
            static hint => hint.Point());
        Remark("vault_1", "The hedgehog saves coins for you.", HintTargets.On<TopButtonsPanel>(static panel => panel.goldVaultButton.SceneObject),
            static hint => hint.Point());
        Remark("villagers_1", "The heart shows whose talk lifts the mist.", HintTargets.On<CampPanel>(static panel => panel.socialButton.SceneObject),
            static hint => hint.Point());
    }

    private static void Hint(string id, string text, HintTarget target, Action<HintBuilder> build, bool isRemark = false) =>
        Templates.Register(TutorialPanel.StepsFolder + id, step => build(new HintBuilder(step, text, target, isRemark)), inCanvas: true);

    /// <summary>The game goes on without it.</summary>
    private static void Remark(string id, string text, HintTarget target, Action<HintBuilder> build) => Hint(id, text, target, build, isRemark: true);
}
