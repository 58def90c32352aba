namespace Hollowmarch.Engine;

/// <summary>Free space inside a layout's edges.</summary>
public readonly record struct Padding(float Left, float Bottom, float Right, float Top)
{
    public static implicit operator Padding(float all) => new(all, all, all, all);

    internal float Before(int axis) => axis == 0 ? Left : Top;

    internal float Both(int axis) => axis == 0 ? Left + Right : Bottom + Top;
}

/// <summary>Places the active children of its object.</summary>
public abstract class LayoutGroup : Behaviour
{
    private protected readonly List<RectTransform> Members = [];

    public Padding Padding { get => field; set => Set(ref field, value); }

    /// <summary>Where the children stand when there is room to spare.</summary>
    public TextAlign Align { get => field; set => Set(ref field, value); } = TextAlign.Center;

    internal override void Join(SceneObject sceneObject)
    {
        base.Join(sceneObject);
        Rect.LayoutGroup = this;
        Layout.ContentChanged(Rect);
    }

    internal abstract Wish Measure(int axis);

    internal abstract void Arrange(int axis);

    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (SceneObject != null)
            Layout.ContentChanged(Rect);
    }

    /// <summary>The share of the spare room that lies before the children: none, half or all.</summary>
    private protected float AlignedShare(int axis) => axis == 0 ? (int)Align % 3 / 2f : (int)Align / 3 / 2f;

    private protected void FindMembers()
    {
        Members.Clear();
        foreach (var child in SceneObject.ChildList)
        {
            if (child is { ActiveSelf: true, IsDestroyed: false } && child.Transform is RectTransform { LayoutElement: not { Ignore: true } } box)
                Members.Add(box);
        }
    }
}
