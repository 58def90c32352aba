namespace Quorvel.Pinegrove;

/// <summary>Shows which part of a long list is seen. A list that is seen as a whole has none.</summary>
public sealed class ScrollThumb : Behaviour
{
    private const float Shortest = 60;

    public ScrollArea area = null!;
    public RectTransform thumb = null!;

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
