namespace Quorvel.Pinegrove;

/// <summary>
/// An answer to a tap, on a plate that makes it easy to read over any picture. It stays where it appears: below what it speaks of,
/// as rewards fly up from there, and above that only at the foot of the board. News that nobody has asked for stands in the
/// <see cref="SelectedObjectPanel"/>, where it hides nothing.
/// </summary>
public sealed class AnswerText : BaseFloatingText
{
    public const string Path = "FloatingTexts/Answer";

    private const float FontSize = 35;
    private const float Height = 84;
    private const float Margin = 36;
    private const float ReadingTime = 2.4f;

    /// <summary>To what it speaks of.</summary>
    private const float Gap = 4;

    /// <summary>As a part of the screen's height.</summary>
    private const float Foot = 0.01f;

    /// <summary>Said while nothing lay over the board.</summary>
    private bool isOfBoard;

    private static Vector2 FootOfScreen => new(Screen.Width / 2, Screen.Height * Foot);

    protected override Vector2 Extent => Rect.SizeDelta;

    public static void Build(SceneObject root)
    {
        root.Rect.Pivot = new Vector2(0.5f, -0.5f);
        root.Add<CanvasGroup>();
        var plate = Kit.Framed(root, Frame.Pill, default);
        plate.RaycastTarget = false;
        plate.Rect.Stretch();
        var text = Kit.Text(root, TextLook.Outlined(FontSize));
        text.Rect.Stretch(bottom: 6);
        root.Add<AnswerText>(answer =>
        {
            answer.text = text;
            answer.scaleFactor = 1.04f;
            answer.translation = 10;
        });
    }

    /// <param name="place">The middle of the cell that answers.</param>
    public static void Say(string text, Vector2 place) => Say(new FloatingTextManager.FloatingTextData { text = text, worldPosition = place });

    /// <summary>The answer of a button, or of a card.</summary>
    public static void Say(string text, RectTransform button)
    {
        var area = Hollowmarch.Engine.Rect.FromMinMax(button.LocalToScreen(button.Rect.Min), button.LocalToScreen(button.Rect.Max));
        Say(new FloatingTextManager.FloatingTextData { text = text, screenPosition = area.Center, screenArea = area });
    }

    /// <summary>An answer that comes with a popup, at the foot of the screen.</summary>
    public static void Say(string text) => Say(new FloatingTextManager.FloatingTextData { text = text, screenPosition = FootOfScreen });

    /// <summary>Over a window that has opened meanwhile, an answer of the board would speak of something else, and one of a window goes with it.</summary>
    protected override void OnFrame()
    {
        if (isOfBoard == UIManager.Instance!.IsBoardCovered)
            Tween.CancelAll(SceneObject, complete: true);
    }

    private static void Say(FloatingTextManager.FloatingTextData data)
    {
        (data.resource, data.duration) = (Path, ReadingTime);
        FloatingTextManager.Instance.Create(data);
    }

    public override void Set(FloatingTextManager.FloatingTextData data, Action complete)
    {
        // Only the last question counts.
        foreach (var earlier in SceneObject.Parent!.GetAllInChildren<AnswerText>().Where(answer => answer != this))
            Tween.CancelAll(earlier.SceneObject, complete: true);
        this.data = data;
        isOfBoard = !UIManager.Instance!.IsBoardCovered;
        text.Text = data.text;
        // A wide window shows everything smaller but its panels.
        var scale = WideWindowScale.OfPanels;
        data.size = text.FontSize = FontSize * scale;
        Rect.SizeDelta = new Vector2(text.PreferredSize.x + 2 * Margin * scale, Height * scale);
        if (data.worldPosition != null && !isOfBoard)
            Rect.AnchoredPosition = ((RectTransform)Transform.Parent!).ScreenToLocal(FootOfScreen);
        else if ((data.screenArea ?? (data.worldPosition is { } place ? FindThing(place) : null)) is { } thing)
            StandBeside(thing, scale, isInColumn: Screen.IsWide && isOfBoard && data.screenArea != null);
        base.Set(data, complete);
        SceneObject.SetActive(true);
    }

    /// <param name="isInColumn">With others above and below, beside which the words find room.</param>
    private void StandBeside(Rect thing, float scale, bool isInColumn)
    {
        var layer = (RectTransform)Transform.Parent!;
        var size = Rect.SizeDelta * scaleFactor;
        var (low, high, center) = (layer.ScreenToLocal(thing.Min), layer.ScreenToLocal(thing.Max), layer.ScreenToLocal(thing.Center));
        var shelf = layer.Rect.Y + SelectedObjectPanel.ShelfHeight * scale;
        Vector2 below = new(center.x, low.y - Gap - translation - size.y), above = new(center.x, high.y + Gap), level = new(center.x, center.y - size.y / 2);
        var foot = below.y < shelf ? above : isInColumn ? level : below;
        Rect.AnchoredPosition = foot + new Vector2(0, Rect.Pivot.y * size.y);
    }

    /// <summary>The part of the screen with the thing that stands there, or with the empty cell.</summary>
    private static Rect FindThing(Vector2 place)
    {
        var ground = Contexts.sharedInstance.game.Board?.FindObject(place)?.gridElement.AreaInWorld()
            ?? Hollowmarch.Engine.Rect.FromCenter(place, Vector2.One * EntityService.TileSize);
        return Hollowmarch.Engine.Rect.FromMinMax(WorldCamera.Main!.WorldToScreen(ground.Min), WorldCamera.Main!.WorldToScreen(ground.Max));
    }
}
