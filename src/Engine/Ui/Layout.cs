namespace Hollowmarch.Engine;

/// <summary>Places the children of stacks, grids and fitted boxes, once after changes and before anybody looks.</summary>
public static class Layout
{
    public static void Settle() { }

    internal static void Changed(SceneObject sceneObject) { }
}
