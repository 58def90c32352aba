namespace Quorvel.Pinegrove;

public sealed partial class SelectedObjectPanel
{
    private const float CardWidth = 1081;

    /// <summary>The shelf reaches below the window, so that it may swing up a little when it comes.</summary>
    private const float Hidden = 80;

    private const float PictureSize = 138;

    private const int LevelSize = 26;

    /// <summary>Above the wood, where things of the board are seen.</summary>
    private const float Shadow = 12;

    private RectTransform cardRect = null!;
    private ObjectWords words = null!;
    private RectTransform picture = null!;

    public override void Build()
    {
        var shelf = Kit.Framed(SceneObject, Frame.Shelf, default);
        shelf.Rect.Stretch(bottom: -Hidden);
        shelf.Rect.AnchorMax = new Vector2(1, 0);
        shelf.RaycastFilter = point => point.y < shelf.Rect.Rect.YMax - Shadow;
        var card = Kit.Card(shelf.SceneObject, new Vector2(CardWidth, 184)).SceneObject;
        cardRect = card.Rect;
        card.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(0, Hidden + 102));
        var row = Kit.Box(card, "Row");
        row.Rect.Stretch(left: 22, bottom: 16, right: 20, top: 10);
        row.Add<StackLayout>(static stack => (stack.Spacing, stack.Align) = (12, TextAlign.Left));

        BuildPicture(row);
        words = new ObjectWords(row);
        (titleText, descriptionText) = (words.Title, words.Description);
        BuildButtons(row);
        SceneObject.Add<Arrangement>(screen => screen.Arrange = () =>
        {
            shelf.Rect.OffsetMax = new Vector2(0, Shelf.Height);
            // Where the buttons stand beside it, they come first.
            var room = Screen.IsWide ? Rect.Size.x - 2 * CampPanel.CornerWidth : CardWidth;
            cardRect.SizeDelta = cardRect.SizeDelta with { x = MathF.Min(CardWidth, room) };
            FitDescription();
        });
        SlideIn(new Vector2(0, -420));
    }

    private void BuildPicture(SceneObject row)
    {
        picture = Kit.Box(row, "Picture", new Vector2(PictureSize, PictureSize)).Rect;
        var slot = Kit.Slot(picture.SceneObject, PictureSize).SceneObject;
        slot.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(PictureSize / 2, 0));
        preview = Kit.Preview(slot, 122);
        infoButton = InfoButton(slot);
        duplicateObjectTime = Kit.Plate(slot, new Vector2(132, 50));
        duplicateObjectTimeContainer = duplicateObjectTime.SceneObject.Parent!;
        duplicateObjectTimeContainer.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(0, 14));

        levelText = Kit.Plate(row, new Vector2(80, 124));
        (levelText.FontSize, levelText.AutoSize) = (LevelSize, false);
        levelText.Rect.Stretch(bottom: 8);
    }

    private void BuildButtons(SceneObject row)
    {
        var split = PriceButton(row, "Split", ButtonColor.Blue, 164);
        splitObjectButton = split.Button.SceneObject.Add<UISplitObjectButton>(button => (button.button, button.buttonText) = split);
        var speedUp = PriceButton(row, "SpeedUp", ButtonColor.Blue, 236);
        speedUpButton = speedUp.Button.SceneObject.Add<SpeedUpButton>(button => (button.button, button.text) = speedUp);
        speedUpButton.Toggled += FitDescription;
        (unlockButton, unlockText) = PriceButton(row, "Unlock", ButtonColor.Blue, 236);
        (unlockChestButton, unlockChestText) = PriceButton(row, "UnlockChest", ButtonColor.Orange, 230);
        (fastForwardButton, fastForwardText) = PriceButton(row, "FastForward", ButtonColor.Blue, 316);
        // Nothing asks before these take the gems.
        foreach (var offer in (Button[])[speedUpButton.button, unlockButton, fastForwardButton])
            offer.SceneObject.Add<ButtonRest>();
        // This one also stands where no other object has anything to press: between picture and words.
        fastForwardButton.SceneObject.SiblingIndex = levelText.SceneObject.Parent!.SiblingIndex + 1;
        var sell = PriceButton(row, "Sell", ButtonColor.Orange, 172);
        (sellButton, sellText) = sell;
        sellPriceText = HalveText(sell);
    }

    private void FitDescription() => words.Fit(
        isNarrow: cardRect.SizeDelta.x < CardWidth,
        isInvitation: selectedEntityId == null,
        isBesideTwo: splitObjectButton.SceneObject.ActiveSelf || speedUpButton.SceneObject.ActiveSelf);

    /// <summary>The whole slot can be pressed; a small mark tells so.</summary>
    private static Button InfoButton(SceneObject slot)
    {
        var area = Kit.Box(slot, "Info");
        area.Rect.Stretch();
        area.Add<Image>(static image => image.Color = Color.Clear);
        Kit.TakeTouches(Kit.RoundIcon(area, "icon-info", 58).Frame).Rect.CenterAt(Vector2.One, new Vector2(-12, -12));
        return Kit.Pressable(area, slot);
    }

    private static TextButton PriceButton(SceneObject row, string name, ButtonColor color, float width)
    {
        var button = Kit.Button(row, color, "", new Vector2(width, 136), name);
        button.Label.FontSize = 38;
        button.Label.Rect.Stretch(left: 24, bottom: 24, right: 24, top: 10);
        return button;
    }

    /// <summary>The word above, the price below.</summary>
    private static Label HalveText(TextButton sell)
    {
        sell.Label.Text = "Sell";
        sell.Label.Rect.Stretch(left: 16, bottom: 70, right: 16, top: 12);
        var price = Kit.Text(sell.Image.SceneObject, TextLook.ButtonText with { Size = 38 }, name: "Price");
        price.Wrap = false;
        price.Rect.Stretch(left: 16, bottom: 22, right: 16, top: 62);
        return price;
    }
}
