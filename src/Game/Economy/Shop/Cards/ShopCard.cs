namespace Quorvel.Pinegrove;

/// <summary>What the rows of the shop have in common. Places count from the upper left corner of a card to the middle of a part.</summary>
internal static class ShopCard
{
    private const float RiseTime = 0.18f;
    private const float RiseHeight = 40;
    public const float TurnTime = 0.24f;

    /// <summary>Shows what the store asks for a product. A gift has another colour than what costs money.</summary>
    /// <param name="price">Null while the store has not told it.</param>
    public static void ShowPrice(this TextButton button, string? price, bool canBuy = true)
    {
        button.Label.Text = price ?? "Loading";
        button.SetInteractable(price != null && canBuy, price switch
        {
            GiftStore.Price => ButtonColor.Green,
            GiftStore.PriceOfTaken => ButtonColor.Grey,
            _ => ButtonColor.Orange,
        });
        if (price == GiftStore.PriceOfTaken)
            button.Label.FontSize *= 0.8f; // a word is wider than a price
    }

    /// <summary>The row keeps its place in the list; its body, on which everything stands, may move.</summary>
    public static SceneObject Body(SceneObject row, Vector2 size, bool isFramed = true)
    {
        row.Rect.SizeDelta = size;
        var body = isFramed ? Kit.Card(row, size, "Body").SceneObject : Kit.Box(row, "Body", size);
        body.Add<CanvasGroup>();
        return body;
    }

    public static void At(this RectTransform part, float x, float y) => part.CenterAt(new Vector2(0, 1), new Vector2(x, -y));

    public static Label Text(SceneObject body, TextLook look, Vector2 place, Vector2 size, TextAlign align = TextAlign.Left, string text = "")
    {
        var label = Kit.Text(body, look, text, align);
        label.Rect.PlaceAt(new Vector2(0, 1), size, new Vector2(place.x, -place.y));
        return label;
    }

    public static TextButton Button(SceneObject body, ButtonColor color, Vector2 place, Vector2 size, string text = "")
    {
        var button = Kit.Button(body, color, text, size);
        button.Image.Rect.At(place.x, place.y);
        return button;
    }

    public static Label Clock(SceneObject body, Vector2 place)
    {
        var time = Kit.Clock(body, default, new Vector2(224, 62));
        time.SceneObject.Parent!.Rect.At(place.x, place.y);
        return time;
    }

    /// <summary>The row comes up from below, after those before it.</summary>
    public static void Rise(SceneObject row, float delay)
    {
        var body = row.Children[0];
        var group = body.Need<CanvasGroup>();
        Tween.CancelAll(body, complete: true);
        (group.Alpha, body.Rect.AnchoredPosition) = (0, new Vector2(0, -RiseHeight));
        Tween.Alpha(group, 1, RiseTime).Delay(delay);
        Tween.MoveAnchored(body, Vector2.Zero, RiseTime).Delay(delay).Ease(Easing.Functions.QuadraticEaseOut);
    }

    /// <summary>The row turns over and shows its new side.</summary>
    public static void Turn(SceneObject row, float delay)
    {
        var body = row.Children[0];
        Tween.CancelAll(body, complete: true);
        body.Transform.LocalScale = new Vector3(0, 1, 1);
        Tween.Scale(body, 1, TurnTime).Delay(delay).Ease(Easing.Functions.QuadraticEaseOut);
    }

    /// <summary>The row gives way a little: something was taken from it.</summary>
    public static void Squash(SceneObject row)
    {
        var body = row.Children[0];
        Tween.CancelAll(body, complete: true);
        body.Transform.LocalScale = new Vector3(1.04f, 0.96f, 1);
        Tween.Scale(body, 1, TurnTime).Ease(Easing.Functions.BackEaseOut);
    }
}
