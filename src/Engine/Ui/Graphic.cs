namespace Hollowmarch.Engine;

/// <summary>Something drawn in a canvas, filling the rectangle of its object. An object shows one graphic.</summary>
public abstract class Graphic : Behaviour, IFading
{
    private bool culled;

    public Color Color { get; set; } = Color.White;

    /// <summary>The opacity part of <see cref="Color"/>.</summary>
    public float Alpha
    {
        get => Color.a;
        set => Color = Color.WithAlpha(value);
    }

    /// <summary>Whether touches meet this graphic.</summary>
    public bool RaycastTarget { get; set; } = true;

    /// <summary>How the colours are changed: normal, grey, shifted.</summary>
    public Look Look { get; set; }

    /// <summary>Narrows the touchable part: gets a point in the object's own coordinates.</summary>
    public Func<Vector2, bool>? RaycastFilter { get; set; }

    /// <summary>The last frame did not show it, because it lay outside the window or the mask above it.</summary>
    public bool IsCulled
    {
        get => culled;
        internal set
        {
            if (culled == value)
                return;
            culled = value;
            CulledChanged?.Invoke(value);
        }
    }

    /// <summary>Raised while drawing with the new <see cref="IsCulled"/>.</summary>
    public event Action<bool>? CulledChanged;

    /// <summary>Multiplied with the colours for a passing state, such as being pressed.</summary>
    internal Color Shade { get; set; } = Color.White;

    /// <summary>All that is drawn lies within, in the object's own coordinates.</summary>
    internal virtual Rect DrawnRect => Rect.OwnRect;

    internal override void Join(SceneObject sceneObject)
    {
        base.Join(sceneObject);
        if (Rect.Graphic != null)
            throw new InvalidOperationException($"\"{sceneObject.Path}\" already shows a {Rect.Graphic.GetType().Name}");
        Rect.Graphic = this;
    }

    internal abstract void Draw(ScreenPainter painter);
}
