namespace Hollowmarch.Engine;

/// <summary>A widget that can rest, look pressed and be chosen with the arrow keys.</summary>
public abstract class Selectable : Behaviour
{
    private static readonly List<Selectable> Active = [];

    /// <summary>Multiplied with the target graphic's colours while pressed.</summary>
    private static readonly Color PressedShade = Color.FromHex("e6d6cc");

    /// <summary>The widget that the keyboard speaks to, if any.</summary>
    public static Selectable? Selected { get; private set; }

    /// <summary>Own switch; see <see cref="IsInteractable"/> for the groups above.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Interactable, and so are all canvas groups above.</summary>
    public bool IsInteractable => Interactable && CanReach(SceneObject);

    /// <summary>The graphic that shows the pressed and resting looks: the first one on the object or below.</summary>
    public Graphic? TargetGraphic => field ??= SceneObject.GetInChildren<Graphic>(includeInactive: true);

    /// <summary>False for a widget that shows by itself that it was chosen by key.</summary>
    public bool HasFocusFrame { get; set; } = true;

    /// <summary>A frame is drawn around the widget that was chosen by key, so that one sees where Enter will click.</summary>
    internal static Selectable? Framed { get; private set; }

    /// <summary>No canvas group on the object or above keeps presses from it.</summary>
    public static bool CanReach(SceneObject? place)
    {
        for (; place != null; place = place.Parent)
        {
            if (place.Transform is RectTransform { Group: { IsActive: true, Interactable: false } })
                return false;
        }
        return true;
    }

    public void Select()
    {
        if (Selected == this)
            return;
        Deselect();
        Selected = this;
        OnSelected();
    }

    public static void Deselect()
    {
        var before = Selected;
        Selected = Framed = null;
        if (before.Exists())
            before.OnDeselected();
    }

    /// <summary>Arrow keys go to the nearest neighbour, Enter clicks.</summary>
    internal static void Navigate()
    {
        if (Selected == null || Selected.KeepsKeys)
            return;
        if (Input.KeyPressed(Key.Enter))
        {
            Selected.OnEnter();
            return;
        }
        foreach (var press in Input.KeyPresses)
        {
            if (DirectionOf(press.Key) is { } direction && Selected.Neighbour(direction) is { } next)
            {
                next.Select();
                Framed = next.HasFocusFrame ? next : null;
            }
        }
    }

    /// <summary>Writes in the keys itself, so they do not move the selection.</summary>
    private protected virtual bool KeepsKeys => false;

    private protected virtual void OnEnter() { }

    private protected virtual void OnSelected() { }

    private protected virtual void OnDeselected() { }

    private protected void ShowPressed(bool pressed)
    {
        if (TargetGraphic is { } graphic)
            graphic.Shade = pressed ? PressedShade : Color.White;
    }

    protected override void OnEnabled() => Active.Add(this);

    protected override void OnDisabled()
    {
        Active.Remove(this);
        if (Selected == this)
            Deselect();
        ShowPressed(false);
    }

    private static Vector2? DirectionOf(Key key) => key switch
    {
        Key.Left => new Vector2(-1, 0),
        Key.Right => new Vector2(1, 0),
        Key.Up => new Vector2(0, 1),
        Key.Down => new Vector2(0, -1),
        _ => null,
    };

    /// <summary>Never one of another screen that lies behind or before this one.</summary>
    private Selectable? Neighbour(Vector2 direction)
    {
        var screen = SceneObject.Root;
        var from = Rect.LocalToScreen(Rect.Rect.Center);
        Selectable? best = null;
        var bestScore = 0f;
        foreach (var candidate in Active)
        {
            if (candidate == this || candidate.SceneObject.Root != screen || !candidate.IsInteractable)
                continue;
            var way = candidate.Rect.LocalToScreen(candidate.Rect.Rect.Center) - from;
            var ahead = Vector2.Dot(way, direction);
            // Near ones win, and those straight ahead win over those to the side.
            var score = ahead <= 1 ? 0 : ahead / way.LengthSquared();
            if (score > bestScore)
                (best, bestScore) = (candidate, score);
        }
        return best;
    }
}
