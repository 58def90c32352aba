using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// What an object looked like when it went. It lets go at once of all that it did, and this picture fades in its place:
/// nothing waits for it, and touches pass through.
/// </summary>
public sealed class Afterimage : Graphic
{
    private SKPicture? picture;

    /// <param name="leaving">Is still to be seen.</param>
    /// <param name="parent">Covers the whole window, and the picture lies in front of it.</param>
    /// <returns>Nothing when nothing of the object is in the window.</returns>
    public static Afterimage? Leave(SceneObject leaving, SceneObject parent)
    {
        var unit = Screen.PixelsPerUnit;
        var window = new SKSizeI((int)MathF.Round(Screen.Width * unit), (int)MathF.Round(Screen.Height * unit));
        var sketch = new Sketch().Start(window.Width, window.Height);
        new ScreenPainter().Draw(leaving, sketch);
        if (sketch.Strokes.IsEmpty)
            return null;
        var area = sketch.Strokes[0].Bounds;
        foreach (ref readonly var stroke in sketch.Strokes)
            area.Union(stroke.Bounds);

        var place = SceneObject.InCanvas("Afterimage", parent);
        place.Rect.SizeDelta = new Vector2(area.Width, area.Height) / unit;
        place.Rect.AnchoredPosition = new Vector2(area.Left + area.Right - window.Width, window.Height - area.Top - area.Bottom) / (2 * unit);
        return place.Add<Afterimage>(image => (image.picture, image.RaycastTarget) = (Record(sketch, area), false));
    }

    internal override void Draw(ScreenPainter painter) => painter.DrawPicture(picture!, Rect.OwnRect, this);

    /// <summary>At once, because it may hold pictures of the graphics card.</summary>
    protected override void OnDestroyed() => picture?.Dispose();

    private static SKPicture Record(Sketch sketch, SKRectI area)
    {
        var corner = new SKPointI(-area.Left, -area.Top);
        var strokes = sketch.Strokes.ToArray();
        foreach (ref var stroke in strokes.AsSpan())
            stroke = stroke.Moved(corner);
        using var recorder = new SKPictureRecorder();
        new Brush().Paint(strokes, recorder.BeginRecording(SKRect.Create(area.Width, area.Height)), SKRectI.Create(area.Size));
        return recorder.EndRecording();
    }
}
