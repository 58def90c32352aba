namespace Hollowmarch.Engine;

/// <summary>Gives its object the size that the text or the layout on it asks for.</summary>
public sealed class FitContent : Behaviour
{
    public bool Horizontal { get; set { field = value; Changed(); } }

    public bool Vertical { get; set { field = value; Changed(); } } = true;

    internal bool Fits(int axis) => axis == 0 ? Horizontal : Vertical;

    internal override void Join(SceneObject sceneObject)
    {
        base.Join(sceneObject);
        Rect.FitContent = this;
        Changed();
    }

    private void Changed()
    {
        if (SceneObject != null)
            Layout.ContentChanged(Rect);
    }
}
