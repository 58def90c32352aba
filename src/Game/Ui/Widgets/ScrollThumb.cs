namespace Quorvel.Pinegrove;

/// <summary>Shows which part of a long list is seen. A list that is seen as a whole has none.</summary>
public sealed class ScrollThumb : Behaviour
{
    private const float Shortest = 60;

    public ScrollArea area = null!;
    public RectTransform thumb = null!;

    /// <summary>The thin bar beside a list that shows how far one has come, and the last rows of the list fading into the parchment.</summary>
    public static void Beside(SceneObject parent, ScrollArea area)
    {
        const int strips = 12;
        const float height = 5;
        for (var i = 0; i < strips; i++)
        {
            var strip = Kit.Box(area.SceneObject, "Fade");
            strip.Rect.AnchorMin = Vector2.Zero;
            strip.Rect.AnchorMax = new Vector2(1, 0);
            strip.Rect.Pivot = Vector2.Zero;
            strip.Rect.SizeDelta = new Vector2(0, height);
            strip.Rect.AnchoredPosition = new Vector2(0, i * height);
            strip.Add<Image>(image => (image.Color, image.RaycastTarget) = (Palette.Parchment.WithAlpha(1 - (i + 0.5f) / strips), false));
        }
        var track = Kit.Box(parent, "Track");
        track.Rect.Stretch(bottom: area.Rect.OffsetMin.y, top: -area.Rect.OffsetMax.y);
        track.Rect.AnchorMin = new Vector2(1, 0);
        track.Rect.Pivot = new Vector2(0, 0.5f);
        track.Rect.SizeDelta = new Vector2(10, track.Rect.SizeDelta.y);
        track.Rect.AnchoredPosition = new Vector2(-6, track.Rect.AnchoredPosition.y);
        track.Add<ScrollThumb>(bar => bar.area = area);
    }

    public override void Build() =>
        thumb = Kit.Box(SceneObject, "Thumb").Add<RoundedBox>(static bar => (bar.Color, bar.Radius) = (Palette.Wood, 5)).Rect;

    protected override void OnLateFrame()
    {
        var (seen, all, room) = (area.Rect.Size.y, area.Content!.Size.y, Rect.Size.y);
        thumb.SceneObject.SetActive(all > seen + 1);
        var length = MathF.Max(Shortest, room * MathF.Min(1, seen / MathF.Max(1, all)));
        thumb.PlaceAt(new Vector2(0.5f, 1), new Vector2(Rect.Size.x, length), new Vector2(0, -(room - length) * area.Progress));
    }
}
