namespace Hollowmarch.Engine;

/// <summary>A window onto larger content that fingers and the wheel move, with inertia and soft ends.</summary>
public sealed class ScrollArea : Behaviour
{
    /// <summary>The object that moves; it stands below this one.</summary>
    public RectTransform? Content { get; set; }

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    /// <summary>0..1 from the start (left, top) to the end.</summary>
    public Vector2 Progress { get; set; }
}
