namespace Quorvel.Pinegrove;

public sealed partial class SelectedObjectPanel
{
    /// <summary>Height of the shelf at the lower edge; other panels stand on it.</summary>
    public const float ShelfHeight = 236;

    private const float CardWidth = 1081;

    /// <summary>The shelf reaches below the window, so that it may swing up a little when it comes.</summary>
    private const float Hidden = 80;

    private const int LevelSize = 26;

    public static void Build(SceneObject screen)
    {
        var shelf = Kit.Framed(screen, Frame.Shelf, default);
        shelf.Rect.Stretch(bottom: -Hidden);
        (shelf.Rect.AnchorMax, shelf.Rect.OffsetMax) = (new Vector2(1, 0), new Vector2(0, ShelfHeight));
        var card = Kit.Card(shelf.SceneObject, new Vector2(CardWidth, 184)).SceneObject;
        card.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -134));
        var row = Kit.Box(card, "Row");
        row.Rect.Stretch(left: 22, bottom: 16, right: 20, top: 10);
        row.Add<StackLayout>(static stack => (stack.Spacing, stack.Align) = (12, TextAlign.Left));

        var slot = Kit.Slot(row, 138).SceneObject;
        var preview = Kit.Preview(slot, 122);
        var info = InfoButton(slot);
        var timer = Kit.Plate(slot, "", new Vector2(132, 50));
        timer.Rect.Parent!.SceneObject.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(0, 14));

        var level = Kit.Plate(row, "", new Vector2(80, 124));
        (level.FontSize, level.AutoSize) = (LevelSize, false);
        level.Rect.Stretch(bottom: 8);

        var words = Kit.Box(row, "Words", new Vector2(120, 156));
        words.Add<StackLayout>(static stack => (stack.Vertical, stack.StretchAcross, stack.Spacing, stack.Align) = (true, true, 2, TextAlign.Left));
        words.Add<LayoutElement>(static element => (element.Min, element.Preferred, element.Flexible) = (new(120, 156), new(120, 156), new(1, 0)));
        var title = Kit.Text(words, TextLook.Name, align: TextAlign.Left, name: "Title");
        title.Wrap = false;
        var description = Kit.Text(words, TextLook.Body with { Size = 30 }, align: TextAlign.Left, name: "Description");
        description.AutoSize = false;

        var split = PriceButton(row, "Split", ButtonColor.Blue, 164);
        var speedUp = PriceButton(row, "SpeedUp", ButtonColor.Blue, 236);
        var unlock = PriceButton(row, "Unlock", ButtonColor.Blue, 236);
        var unlockChest = PriceButton(row, "UnlockChest", ButtonColor.Orange, 230);
        var fastForward = PriceButton(row, "FastForward", ButtonColor.Blue, 284);
        var sell = PriceButton(row, "Sell", ButtonColor.Orange, 172);
        var sellPrice = HalveText(sell);

        Kit.SlideIn(screen, new Vector2(0, -420));
        screen.Add<SelectedObjectPanel>(panel =>
        {
            (panel.levelText, panel.titleText, panel.descriptionText, panel.preview) = (level, title, description, preview);
            (panel.infoButton, panel.duplicateObjectTime, panel.duplicateObjectTimeContainer) = (info, timer, timer.SceneObject.Parent!);
            (panel.sellButton, panel.sellText, panel.sellPriceText) = (sell.Button, sell.Label, sellPrice);
            (panel.unlockButton, panel.unlockText) = (unlock.Button, unlock.Label);
            (panel.unlockChestButton, panel.unlockChestText) = (unlockChest.Button, unlockChest.Label);
            (panel.fastForwardButton, panel.fastForwardText) = (fastForward.Button, fastForward.Label);
            panel.splitObjectButton = split.Button.SceneObject.Add<UISplitObjectButton>(button => (button.button, button.buttonText) = (split.Button, split.Label));
            panel.speedUpButton = speedUp.Button.SceneObject.Add<SpeedUpButton>(button => (button.button, button.text) = (speedUp.Button, speedUp.Label));
        });
    }

    /// <summary>The whole slot can be pressed; a small mark tells so.</summary>
    private static Button InfoButton(SceneObject slot)
    {
        var area = Kit.Box(slot, "Info");
        area.Rect.Stretch();
        area.Add<Image>(static image => image.Color = Color.Clear);
        Kit.RoundIcon(area, "icon-info", 58).Frame.Rect.CenterAt(Vector2.One, new Vector2(-12, -12));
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
