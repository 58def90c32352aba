namespace Hollowmarch.Engine;

/// <summary>A widget that can rest, look pressed and be chosen with the arrow keys.</summary>
public abstract class Selectable : Behaviour
{
    /// <summary>The widget that the keyboard speaks to, if any.</summary>
    public static Selectable? Selected { get; private set; }

    /// <summary>Own switch; see <see cref="IsInteractable"/> for the groups above.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Interactable, and so are all canvas groups above.</summary>
    public bool IsInteractable => Interactable;

    /// <summary>The graphic that shows the pressed and resting looks; by default the first one on the object.</summary>
    public Graphic? TargetGraphic { get; set; }

    public void Select() => Selected = this;
}
