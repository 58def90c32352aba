namespace Quorvel.Pinegrove;

/// <summary>Lets the player pick one of nine cards a day, or tells when the next ones are laid out.</summary>
public sealed partial class DailyBonusPopup : Popup, IDailyBonusListener
{
    public RectTransform container = null!;
    public float openHeight = 1336;
    public float closedHeight = 1040;

    /// <summary>What belongs to the cards.</summary>
    public SceneObject openState = null!;

    /// <summary>What is seen while there are none.</summary>
    public SceneObject closedState = null!;
    public ListController cards = null!;
    public Label description = null!;
    public Label timer = null!;
    public Button okButton = null!;

    /// <summary>A touch anywhere on the screen that means nothing else.</summary>
    public Button screenButton = null!;

    private DailyBonusComponent Bonus => Player.dailyBonus;

    public void OnDailyBonus(PlayerEntity entity, float remainingTime, bool isReady, List<string>? rewards, int selectedReward)
    {
        if (selectedReward >= 0)
            TurnAll(selectedReward);
        else if (isReady && screenButton.SceneObject.ActiveSelf)
            Close(); // there was nothing to pick, and now there is
        else if (closedState.ActiveSelf)
            ShowTime(remainingTime);
    }

    protected override void OnInitialized()
    {
        okButton.Clicked += OnCloseButtonClicked;
        screenButton.Clicked += OnCloseButtonClicked;
    }

    protected override void OnBeforeAppear()
    {
        var isReady = Bonus.isReady;
        container.SizeDelta = new Vector2(container.SizeDelta.x, isReady ? openHeight : closedHeight);
        openState.SetActive(isReady);
        closedState.SetActive(!isReady);
        screenButton.SceneObject.SetActive(!isReady);
        ShowOk(!isReady, OkWhenClosed);
        description.Text = isReady ? "Pick up one to get a reward!" : "Come back later!";
        Place(description, isReady);
        if (isReady)
            LayOut(Bonus.rewards!);
        else
            ShowTime(Bonus.remainingTime);
        Subscriptions.ListenAll(Player, this);
    }

    /// <summary>Deals the cards, one after the other.</summary>
    private void LayOut(List<string> rewards) => cards.CreateList<UIDailyBonusCard>(rewards.Count, (i, card) =>
    {
        card.Rect.AnchoredPosition = PlaceOf(i);
        card.Set(i, rewards[i]);
        Tween.CancelAll(card.SceneObject);
        card.Transform.LocalScale = Vector3.Zero;
        Tween.Scale(card.SceneObject, 1, 0.25f).Ease(Easing.Functions.BackEaseOut).Delay(i * 0.035f);
    });

    private void TurnAll(int selected)
    {
        var all = cards.GetElements();
        for (var i = 0; i < all.Count; i++)
            all[i].Need<UIDailyBonusCard>().Open(i == selected);
        screenButton.SceneObject.SetActive(true);
        description.Text = all[selected].Need<UIDailyBonusCard>().IsThing ? "It's waiting in the camp." : "It's yours!";
        ShowOk(true, openHeight + 14);
    }

    private void ShowTime(float remainingTime) => timer.Text = UIUtils.FormatTime(remainingTime);
}
