namespace Quorvel.Pinegrove;

public sealed class BuyGameEventRewardsPopupProperties : PopupProperties
{
    public string? eventId;
}

/// <summary>Offers the rewards that were missed, before those that were reached are paid.</summary>
public sealed class BuyGameEventRewardsPopup : EventPopup<BuyGameEventRewardsPopupProperties>
{
    private static readonly Vector2 Size = new(1020, 1330);

    public Label priceText = null!;
    public Button yesButton = null!;
    public Button noButton = null!;

    protected override string? EventId => Properties?.eventId;

    public override void Build()
    {
        var panel = Frame(Size, windowHeight: 370, closes: false).Panel.SceneObject;
        // The window is lower than that of the event itself, and shows more of what lies below.
        backContainer.Rect.AnchoredPosition = new Vector2(0, 96);
        Say(new TextLook(44, Palette.Title), 536, "Some gifts are still on the river.");
        Say(new TextLook(31, Palette.Body), 598, "The green ones are yours. Bring in the others for gems?");
        rewardProgression = UIGameEventRewardProgression.Build(panel, width: 722, barHeight: 56, tierSize: 116, lastTierSize: 142);
        rewardProgression.Rect.AnchoredPosition = new Vector2(-3, Size.y / 2 - 868);
        Say(new TextLook(30, Palette.Body), 1026, "Both are fine. Your own gifts come along either way.");
        (yesButton, priceText) = Answer(ButtonColor.Blue, "", -222);
        (noButton, _) = Answer(ButtonColor.Green, "Just mine", 222);

        void Say(TextLook look, float y, string text) =>
            Kit.TextAt(panel, look, new Vector2(0, Size.y / 2 - y), new Vector2(880, 70)).Text = text;

        TextButton Answer(ButtonColor color, string text, float x)
        {
            var button = Kit.Button(panel, color, text, new Vector2(426, 146));
            button.Image.Rect.AnchoredPosition = new Vector2(x, Size.y / 2 - 1168);
            return button;
        }
    }

    protected override void OnInitialized()
    {
        yesButton.Clicked += () =>
        {
            if (GameEvent is { } gameEvent)
            {
                if (!GameServices.Wallet.CanPayOrShop(Constants.Currencies.GEM, GameEventHelper.GetUncompletedRewardGemCost(gameEvent)))
                    return;
                gameEvent.Claim(all: true);
            }
            Close();
        };
        noButton.Clicked += () =>
        {
            GameEvent?.Claim(all: false);
            Close();
        };
    }

    protected override void OnPropertiesSet()
    {
        title.Text = Record?.info.name ?? "";
        if (GameEvent is not { } gameEvent)
            return;
        rewardProgression.UpdateContent(EventId!, highlightUncompletedRewards: true);
        priceText.Text = "All for " + Constants.UI.SpriteTags.GetCurrencyRichText(Constants.Currencies.GEM)
            + GameEventHelper.GetUncompletedRewardGemCost(gameEvent);
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // Nobody stands in the way of the gifts.
        backObject?.Get<UIState>()?.SetState(null);
        frontObject?.Get<UIState>()?.SetState(null);
    }
}
