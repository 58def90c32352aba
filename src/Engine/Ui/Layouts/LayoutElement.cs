namespace Hollowmarch.Engine;

/// <summary>What an object asks of the layout above it. Sizes below 0 leave the say to its content.</summary>
public sealed class LayoutElement : Behaviour
{
    public Vector2 Preferred { get; set { field = value; Changed(); } } = new(-1, -1);

    public Vector2 Min { get; set { field = value; Changed(); } } = new(-1, -1);

    /// <summary>Shares of the room that is left over.</summary>
    public Vector2 Flexible { get; set { field = value; Changed(); } }

    /// <summary>The layout passes this object by.</summary>
    public bool Ignore { get; set { field = value; Changed(); } }

    internal override void Join(SceneObject sceneObject)
    {
        base.Join(sceneObject);
        Rect.LayoutElement = this;
        Changed();
    }

    private void Changed() => Layout.ChildrenChanged(SceneObject?.Parent);
}
