namespace Quorvel.Pinegrove;

/// <summary>What the player does around the board: shop, talks, objects that wait for a free cell, storage.</summary>
public sealed partial class CampPanel : Panel, IAnyIncomingItemListener, IAnyIncomingItemRemovedListener, IDailyBonusListener
{
    public Button incomingItemsButton = null!;
    public Button shopButton = null!;
    public Button socialButton = null!;

    /// <summary>The object that comes next.</summary>
    public ObjectPreview itemPreview = null!;
    public SceneObject storageButton = null!;

    /// <summary>What the camp has found is of no use anywhere else.</summary>
    private SceneObject findButton = null!;

    public Action? haveObject;
    public Action? doesntHaveObject;
    public Action? dailyBonusReady;
    public Action? dailyBonusNotReady;

    /// <summary>Objects that found no room; the first of them is shown, and placed next.</summary>
    private IGroup<GameEntity> Incoming =>
        Contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.IncomingItem).NoneOf(GameMatcher.Destroyed));

    public void OnAnyIncomingItem(GameEntity entity) => UpdateIncomingItemArea();

    public void OnAnyIncomingItemRemoved(GameEntity entity) => UpdateIncomingItemArea();

    public void OnDailyBonus(PlayerEntity entity, float remainingTime, bool isReady, List<string>? rewards, int selectedReward) => ShowDailyBonus(isReady);

    protected override void OnInitialized()
    {
        incomingItemsButton.Clicked += OnIncomingItemsClicked;
        shopButton.Clicked += OnShopButtonClicked;
        socialButton.Clicked += OnSocialButtonClicked;
    }

    protected override void OnBeforeAppear()
    {
        var player = Player;
        Subscriptions.ListenAll(Contexts.game, this);
        Subscriptions.ListenAll(player, this);
        ShowDailyBonus(player is { hasDailyBonus: true, dailyBonus.isReady: true });
        storageButton.SetActive(ConfigManager.GetConfigEntity(Contexts.game.stage.id)!.stageConfig.canUseStorage);
        findButton.SetActive(!Contexts.game.IsAway);
        UpdateIncomingItemArea();
    }

    /// <summary>Daily gifts are given at home only.</summary>
    private void ShowDailyBonus(bool isReady) => (isReady && Contexts.game.IsInCamp ? dailyBonusReady : dailyBonusNotReady)?.Invoke();

    private void UpdateIncomingItemArea()
    {
        var next = Incoming.GetEntities().FirstOrDefault();
        itemPreview.SceneObject.SetActive(next != null);
        incomingItemsButton.Interactable = next != null;
        if (next != null)
            itemPreview.SetObjectId(next.id.value);
        (next != null ? haveObject : doesntHaveObject)?.Invoke();
    }

    private void OnIncomingItemsClicked()
    {
        if (Incoming.GetEntities() is [var next, ..])
            next.isPlaceIncomingItem = true;
        AnalyticsUtils.SendUIEvent("incoming_items", nameof(CampPanel));
    }

    private static void OnShopButtonClicked()
    {
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        AnalyticsUtils.SendUIEvent("shop", nameof(CampPanel));
        AnalyticsUtils.SendStoreFunnelEvent("shop", "storeOpen", null, UIIDs.Panels.CAMP);
    }

    private static void OnSocialButtonClicked()
    {
        UIManager.Instance!.ShowPopup(UIIDs.Popups.CONVERSATIONS);
        AnalyticsUtils.SendUIEvent("social", nameof(CampPanel));
    }
}
