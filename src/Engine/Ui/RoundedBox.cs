namespace Hollowmarch.Engine;

/// <summary>A plain box with round corners, filled or drawn as a line. It decorates: touches pass through unless told otherwise.</summary>
public sealed class RoundedBox : Graphic
{
    public RoundedBox() => RaycastTarget = false;

    public float Radius { get; set; } = 20;

    /// <summary>Width of the line inside the edge; 0 fills the box.</summary>
    public float Line { get; set; }

    internal override void Draw(ScreenPainter painter) => painter.DrawBox(Rect.OwnRect, Radius, Line, Color.WithAlpha(1), this);
}
