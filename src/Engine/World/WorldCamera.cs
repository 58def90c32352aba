namespace Hollowmarch.Engine;

/// <summary>Shows a part of the world, <see cref="Size"/> units up and down from its middle.</summary>
public sealed class WorldCamera : Behaviour
{
    private static readonly List<WorldCamera> Active = [];

    /// <summary>The camera that the window looks through: the one that has been active longest.</summary>
    public static WorldCamera? Main => Active.Count > 0 ? Active[0] : null;

    /// <summary>Half the height of the visible part, in world units.</summary>
    public float Size { get; set; } = 8.33f;

    /// <summary>Where the place of its object is seen, in screen units from the middle of the window.</summary>
    public Vector2 Shift { get; set; }

    public float Aspect => Screen.Width / Screen.Height;

    /// <summary>Screen units for one world unit.</summary>
    public float Zoom => Screen.Height / (2 * Size);

    /// <summary>The visible part of the world.</summary>
    public Rect View => Engine.Rect.FromCenter(Center, new Vector2(2 * Size * Aspect, 2 * Size));

    private Vector2 Center => (Vector2)Transform.Position - Shift / Zoom;

    public Vector2 ScreenToWorld(Vector2 point) => Center + (point - Screen.Size / 2) / Zoom;

    public Vector2 WorldToScreen(Vector2 point) => (point - Center) * Zoom + Screen.Size / 2;

    /// <summary>(0, 0) is the lower left corner of the window, (1, 1) the upper right one.</summary>
    public Vector2 WorldToViewport(Vector2 point)
    {
        var place = WorldToScreen(point);
        return new Vector2(place.x / Screen.Width, place.y / Screen.Height);
    }

    protected override void OnEnabled() => Active.Add(this);

    protected override void OnDisabled() => Active.Remove(this);
}
