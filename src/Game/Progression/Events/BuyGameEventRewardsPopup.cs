namespace Quorvel.Pinegrove;

public sealed class BuyGameEventRewardsPopupProperties : EventPopupProperties;

/// <summary>Offers the rewards that were missed, before those that were reached are paid.</summary>
public sealed class BuyGameEventRewardsPopup : EventPopup<BuyGameEventRewardsPopupProperties>
{
    private static readonly Vector2 Size = new(1020, 1330);

    private Label missed = null!;
    private Label question = null!;
    private Label comfort = null!;
    private Label noText = null!;

    public Label priceText = null!;
    public Button yesButton = null!;
    public Button noButton = null!;

    public override void Build()
    {
        var panel = Frame(Size, windowHeight: 370, closes: false).Panel.SceneObject;
        // The window is lower than that of the event itself, and shows more of what lies below.
        backContainer.Rect.AnchoredPosition = new Vector2(0, 96);
        missed = Say(new TextLook(44, Palette.Title), 536);
        question = Say(new TextLook(31, Palette.Body), 598);
        rewardProgression = Kit.Box(panel, "Track", new Vector2(722, 56)).Add<UIGameEventRewardProgression>(static track => (track.tierSize, track.lastTierSize) = (116, 142));
        rewardProgression.Rect.AnchoredPosition = new Vector2(-3, Size.y / 2 - 868);
        comfort = Say(new TextLook(30, Palette.Body), 1026);
        (yesButton, priceText) = Answer(ButtonColor.Blue, -222);
        (noButton, noText) = Answer(ButtonColor.Green, 222);

        Label Say(TextLook look, float y) => Kit.TextAt(panel, look, new Vector2(0, Size.y / 2 - y), new Vector2(880, 70));

        TextButton Answer(ButtonColor color, float x)
        {
            var button = Kit.Button(panel, color, "", new Vector2(426, 146));
            button.Image.Rect.AnchoredPosition = new Vector2(x, Size.y / 2 - 1168);
            button.Button.SceneObject.Add<ButtonRest>(static rest => rest.whenShown = ButtonRest.Answer);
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
        title.Text = Record.info.name;
        var words = Record.eventConfig.words;
        missed.Text = words.missed;
        if (GameEvent is not { } gameEvent)
            return;
        var hasOwn = gameEvent.HasGifts();
        question.Text = hasOwn ? "The green ones are yours. Bring in the others for gems?" : "Bring them in for gems?";
        comfort.Text = hasOwn ? "Either is fine. Your own gifts come home anyway." : words.comfort;
        noText.Text = hasOwn ? "Just mine" : words.leave;
        rewardProgression.UpdateContent(EventId, highlightUncompletedRewards: true);
        priceText.Text = "All for " + Constants.UI.SpriteTags.GetCurrencyRichText(Constants.Currencies.GEM)
            + GameEventHelper.GetUncompletedRewardGemCost(gameEvent);
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // Nobody stands in the way of the gifts.
        ShowDecoration(null);
    }
}
