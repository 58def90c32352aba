namespace Quorvel.Pinegrove;

/// <summary>Leads to the card of the day.</summary>
public sealed class UIShopDailyBonusItem : Behaviour, UIMultiListController.IUIListElement, IDailyBonusListener
{
    private readonly Subscriptions subscriptions = new();

    public Button button = null!;
    public Label text = null!;
    public Action? onReady;
    public Action? onNotReady;

    public override void Build()
    {
        var body = ShopCard.Body(SceneObject, new Vector2(900, 176));
        Card("card-back-blue", 76, 8);
        Card("card-back-orange", 142, -6);
        ShopCard.Text(body, TextLook.Name with { Size = 44 }, new Vector2(230, 24), new Vector2(380, 60), text: "A Card a Day");
        var note = ShopCard.Text(body, TextLook.Note, new Vector2(230, 86), new Vector2(356, 46));
        (button, text) = ShopCard.Button(body, ButtonColor.Green, new Vector2(750, 80), new Vector2(250, 100));
        var badge = Kit.Badge(button.SceneObject).Object;
        var clock = ShopCard.Clock(body, new Vector2(752, 82));
        onReady = () => Show(true, "Nine cards, one is yours.");
        onNotReady = () =>
        {
            clock.Text = text.Text;
            Show(false, "New cards are being shuffled.");
        };
        button.Clicked += Open;
        Kit.Pressable(body).Clicked += Open;

        void Card(string picture, float x, float angle)
        {
            var back = Kit.Icon(body, picture, 102);
            back.Rect.At(x, 82);
            back.Transform.Rotation = angle;
        }

        void Show(bool isReady, string words)
        {
            button.SceneObject.SetActive(isReady);
            badge.SetActive(isReady);
            clock.SceneObject.Parent!.SetActive(!isReady);
            note.Text = words;
        }
    }

    public void Showed()
    {
        var player = Contexts.sharedInstance.player.playerDataEntity!;
        subscriptions.ListenAll(player, this);
        var bonus = player.dailyBonus;
        OnDailyBonus(player, bonus.remainingTime, bonus.isReady, bonus.rewards, bonus.selectedReward);
    }

    public void Pooled() => subscriptions.Clear();

    public void OnDailyBonus(PlayerEntity entity, float remainingTime, bool isReady, List<string>? rewards, int selectedReward)
    {
        text.Text = isReady ? "FREE" : UIUtils.FormatTime(remainingTime);
        (isReady ? onReady : onNotReady)?.Invoke();
    }

    private static void Open()
    {
        UIManager.Instance!.ShowPopup(UIIDs.Popups.DAILY_BONUS);
        AnalyticsUtils.SendDailyRewardEvent(Constants.Analytics.CLICK_STEP, null, null, -1);
    }
}
