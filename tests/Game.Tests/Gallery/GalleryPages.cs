using Hollowmarch.Engine;
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>Two screens that hold every widget and effect, built as the screens of the game are.</summary>
internal static class GalleryPages
{
    /// <summary>What a player sees around the board.</summary>
    public static void Camp(SceneObject screen)
    {
        HeadUpDisplay(screen);
        Shelf(screen);
    }

    public static void Shop(SceneObject screen)
    {
        Backdrop(screen);
        Camp(screen);
        Kit.Curtain(screen);
        var popup = PopupFrame.Build(screen, "Tansy's Shop", new Vector2(1020, 955));
        var cards = Kit.Box(popup.Content, "Cards");
        cards.Rect.Stretch(bottom: 120);
        cards.Add<StackLayout>(stack => stack.Spacing = 14);
        Product(cards, "Energy", "energy_2", "×100", "A warm rest", ButtonColor.Blue, "<sprite name=\"gem_2\">25");
        Product(cards, "Gold Sack", "gold_bag", "×1,200", "For the camp", ButtonColor.Blue, "<sprite name=\"gem_2\">40");
        var chest = Product(cards, "Oak Chest", "chest_1", "6 finds", "What's inside?", ButtonColor.Orange, "$2.99");
        Kit.Badge(chest);
        var time = Kit.Bar(popup.Content, 535);
        time.Label.Text = "New wares in 03:12:45";
        time.Slider.Value = 0.55f;
        time.Slider.Rect.PlaceAt(new Vector2(0.5f, 0), new Vector2(535, 58), new Vector2(0, 18));
    }

    public static void Widgets(SceneObject screen)
    {
        Backdrop(screen);
        var popup = PopupFrame.Build(screen, "Gallery", new Vector2(1060, 2200));
        var list = Lists.Column(popup.Content, spacing: 22);
        var rows = list.Content!.SceneObject;

        var buttons = Row(rows, 130);
        Kit.Button(buttons, ButtonColor.Orange, "Play", new Vector2(260, 127));
        Kit.Button(buttons, ButtonColor.Blue, "<sprite name=\"gem_2\"> 25", new Vector2(220, 110));
        var resting = Kit.Button(buttons, ButtonColor.Grey, "Sold out", new Vector2(250, 110));
        resting.Button.Interactable = false;
        Kit.RoundButton(buttons, "icon-info", 124);

        var switches = Row(rows, 100);
        OnOffButton.In(switches).SetValue(true);
        OnOffButton.In(switches);
        Kit.Bar(switches, 330).Slider.Value = 0.7f;
        Ring(switches, 0.35f);
        Ring(switches, 0.8f);

        var bars = Row(rows, 64);
        foreach (var value in (float[])[0.02f, 0.5f, 1])
        {
            var bar = Kit.Bar(bars, 280);
            (bar.Slider.Value, bar.Label.Text) = (value, $"{value * 100:0}/100");
        }

        var field = Kit.Field(Row(rows, 80), new Vector2(860, 80));
        field.Text = "Written by hand";

        var effects = Row(rows, 150);
        effects.Need<StackLayout>().Spacing = 12;
        var faded = Kit.Box(effects, "Faded", new Vector2(140, 140));
        faded.Add<CanvasGroup>(group => group.Alpha = 0.5f);
        Kit.Slot(faded, 140);
        Kit.Icon(faded, Kit.ObjectSprite("chest_1"), 104);
        var grey = Kit.Icon(Kit.Slot(effects, 140).SceneObject, Kit.ObjectSprite("berries_4"), 104);
        grey.Look = Look.Grey;
        var shifted = Kit.Icon(Kit.Slot(effects, 140).SceneObject, Kit.ObjectSprite("berries_4"), 104);
        shifted.Look = Look.HueShift(120);
        Shine(effects);
        Kit.Portrait(effects, 160).Face.Sprite = Resources.LoadSprite("actors@tansy_portrait");
        var tilted = Kit.Card(effects, new Vector2(150, 110));
        tilted.Transform.Rotation = 12;
        Kit.Text(tilted.SceneObject, TextLook.SmallName, "Tilted");

        Paragraph(rows, "Merge <b>two</b> of them for a <color=#1078FC><link=\"pile\">Plank Pile</link></color>, worth <sprite name=\"coin_1\">12 instead of <s>10</s>. <size=+14>Bigger</size> and <size=24>smaller</size>, and <mark=#ffe27a>marked</mark>.");
        Paragraph(rows, "Deutsch: Füße wärmen · Français : où êtes-vous ? · Español: ¡mañana! · Português: coração · Italiano: perché · Русский: поляна у костра");
        Paragraph(rows, "日本語：焚き火のそばで、ゆっくり休みましょう。 · 한국어: 모닥불 옆에서 쉬어요 · 简体中文：在篝火旁休息。 · 繁體中文：在營火旁休息。");

        for (var i = 1; i <= 4; i++)
        {
            var card = Kit.Card(rows, new Vector2(880, 170));
            Kit.Icon(Kit.Slot(card.SceneObject, 120).SceneObject, Kit.ObjectSprite($"berries_{i}"), 96).Rect.Parent!.SceneObject.Rect.PlaceAt(new Vector2(0, 0.5f), new Vector2(122, 124), new Vector2(24, 4));
            var name = Kit.Text(card.SceneObject, TextLook.Name, $"Berries, step {i}", TextAlign.Left);
            name.Rect.Stretch(left: 170, bottom: 80, right: 230, top: 18);
            var note = Kit.Text(card.SceneObject, TextLook.Body, "Two of them make one of the next.", TextAlign.Left);
            note.Rect.Stretch(left: 170, bottom: 24, right: 230, top: 80);
            var sell = Kit.Button(card.SceneObject, ButtonColor.Orange, "Sell", new Vector2(190, 100));
            sell.Image.Rect.PlaceAt(new Vector2(1, 0.5f), new Vector2(190, 100), new Vector2(-22, 4));
            if (i == 1)
                Kit.ReadyLine(card.SceneObject);
        }
    }

    private static void Backdrop(SceneObject screen) =>
        Kit.Box(screen, "Meadow").Add<Image>(image => image.Color = Color.FromHex("5f9a55")).Rect.Stretch();

    private static SceneObject Row(SceneObject rows, float height)
    {
        var row = Kit.Box(rows, "Row", new Vector2(900, height));
        row.Add<StackLayout>(stack => stack.Spacing = 24);
        return row;
    }

    private static void Paragraph(SceneObject rows, string text)
    {
        var label = Kit.Text(rows, TextLook.Body, text);
        label.AutoSize = false;
    }

    private static void Ring(SceneObject parent, float amount)
    {
        var track = Kit.Icon(parent, "ring-cooldown-track", 96);
        var fill = Kit.Icon(track.SceneObject, "ring-cooldown-fill", 96);
        fill.Kind = ImageKind.Filled;
        fill.FillFrom = FillFrom.Clockwise;
        fill.FillAmount = amount;
    }

    /// <summary>A strip of light, cut by the shape of the picture that it runs over.</summary>
    private static void Shine(SceneObject parent)
    {
        var star = Kit.Icon(parent, Kit.ObjectSprite("xp_2"), 140);
        star.SceneObject.Add<Mask>();
        var strip = Kit.Box(star.SceneObject, "Strip", new Vector2(34, 260));
        strip.Transform.Rotation = -30;
        strip.Add<Image>(image => image.Color = Color.White.WithAlpha(0.7f));
    }

    private static SceneObject Product(SceneObject cards, string name, string picture, string amount, string note, ButtonColor color, string price)
    {
        var card = Kit.Card(cards, new Vector2(290, 630)).SceneObject;
        Place(Kit.Text(card, TextLook.SmallName, name).Rect, 570, 60);
        var glow = Kit.Icon(card, "glow-soft", 270);
        Place(glow.Rect, 410, 270, 270);
        Place(Kit.Icon(card, Resources.LoadSprite($"objects@{picture}"), 230).Rect, 410, 230, 230);
        Place(Kit.Text(card, TextLook.Price, amount).Rect, 232, 70);
        Place(Kit.Text(card, TextLook.Note, note).Rect, 162, 40);
        var buy = Kit.Button(card, color, price, new Vector2(250, 100));
        Place(buy.Image.Rect, 80, 100, 250);
        return card;

        static void Place(RectTransform rect, float y, float height, float width = 260)
        {
            rect.PlaceAt(new Vector2(0.5f, 0), new Vector2(width, height));
            rect.Pivot = new Vector2(0.5f, 0.5f);
            rect.AnchoredPosition = new Vector2(0, y);
        }
    }

    private static void HeadUpDisplay(SceneObject screen)
    {
        var pills = Kit.Box(screen, "Currencies");
        pills.Rect.PlaceAt(new Vector2(0.5f, 1), new Vector2(1080, 90), new Vector2(20, -85));
        pills.Add<StackLayout>(stack => stack.Spacing = 34);
        foreach (var (picture, amount, width) in ((string, string, float)[])[("xp_2", "340/500", 270), ("coin_1", "2,480", 236), ("gem_2", "135", 210), ("energy_2", "84/100", 240)])
            Kit.Pill(pills, Kit.ObjectSprite(picture), width).Label.Text = amount;

        var task = Kit.Card(screen, new Vector2(454, 162));
        task.Rect.PlaceAt(new Vector2(0, 1), new Vector2(454, 162), new Vector2(22, -208));
        Kit.ReadyLine(task.SceneObject);
        var (giver, face) = Kit.Portrait(task.SceneObject, 154);
        face.Sprite = Resources.LoadSprite("actors@bram_portrait");
        giver.Rect.PlaceAt(new Vector2(0, 0.5f), new Vector2(154, 154), new Vector2(6, 2));
        for (var i = 0; i < 2; i++)
        {
            var slot = Kit.Slot(task.SceneObject, 118);
            slot.Rect.PlaceAt(new Vector2(0, 0.5f), new Vector2(118, 118), new Vector2(176 + i * 138, 4));
            Kit.Icon(slot.SceneObject, Kit.ObjectSprite(i == 0 ? "berries_5" : "firewood_3"), 96);
            var tick = Kit.Icon(slot.SceneObject, "icon-tick", 56);
            tick.Rect.AnchorMin = tick.Rect.AnchorMax = new Vector2(0.85f, 0.15f);
        }

        var chest = Kit.RoundButton(screen, "icon-vault", 140);
        chest.Image.Rect.PlaceAt(Vector2.One, new Vector2(140, 140), new Vector2(-24, -214));
        Kit.Badge(chest.Image.SceneObject);
        var time = Kit.Plate(screen, new Vector2(154, 50));
        time.Text = "2h 14m";
        time.SceneObject.Parent!.Rect.PlaceAt(Vector2.One, new Vector2(154, 50), new Vector2(-18, -348));
    }

    private static void Shelf(SceneObject screen)
    {
        var shelf = Kit.Framed(screen, Frame.Shelf, default);
        shelf.Rect.AnchorMin = Vector2.Zero;
        shelf.Rect.AnchorMax = new Vector2(1, 0);
        shelf.Rect.Pivot = new Vector2(0.5f, 0);
        shelf.Rect.SizeDelta = new Vector2(0, 252);
        var card = Kit.Card(shelf.SceneObject, new Vector2(1070, 188));
        card.Rect.AnchoredPosition = new Vector2(0, -16);
        var slot = Kit.Slot(card.SceneObject, 138);
        slot.Rect.PlaceAt(new Vector2(0, 0.5f), new Vector2(138, 140), new Vector2(22, 4));
        Kit.Icon(slot.SceneObject, Kit.ObjectSprite("firewood_4"), 120);
        Kit.Text(card.SceneObject, TextLook.Name, "Stacked Logs", TextAlign.Left).Rect.Stretch(left: 190, bottom: 104, right: 560, top: 18);
        Kit.Text(card.SceneObject, TextLook.Body, "Merge two of them\nfor a Plank Pile.", TextAlign.Left).Rect.Stretch(left: 190, bottom: 22, right: 400, top: 80);
        var level = Kit.Plate(card.SceneObject, new Vector2(128, 46));
        level.Text = "Lv 4";
        level.SceneObject.Parent!.Rect.PlaceAt(new Vector2(0, 1), new Vector2(128, 46), new Vector2(520, -26));
        Kit.RoundButton(card.SceneObject, "icon-info", 124).Image.Rect.PlaceAt(new Vector2(1, 0.5f), new Vector2(124, 124), new Vector2(-264, 0));
        Kit.Button(card.SceneObject, ButtonColor.Orange, "Sell\n<sprite name=\"coin_1\">12", new Vector2(226, 136)).Image.Rect
            .PlaceAt(new Vector2(1, 0.5f), new Vector2(226, 136), new Vector2(-18, 0));
    }
}
