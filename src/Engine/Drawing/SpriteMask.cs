namespace Hollowmarch.Engine;

/// <summary>
/// Cuts pictures by the shape of its own, as their <see cref="MaskInteraction"/> asks. Below a sorting group it cuts only
/// what belongs to that group.
/// </summary>
public sealed class SpriteMask : Behaviour
{
    internal static readonly List<SpriteMask> Active = [];

    public Sprite? Sprite { get; set; }

    /// <summary>Size in local units in place of the sprite's own.</summary>
    public Vector2? Size { get; set; }

    protected override void OnEnabled() => Active.Add(this);

    protected override void OnDisabled() => Active.Remove(this);

    internal void Draw(WorldPainter painter)
    {
        if (Sprite != null)
            painter.Draw(Sprite, Engine.Rect.FromCenter(Vector2.Zero, Size ?? Sprite.Size), Transform.RootMatrix, Color.White, Look.Normal, Stillness.Long);
    }

    internal bool Cuts(WorldRenderer renderer)
    {
        if (SceneObject.GetInParents<SortingGroup>()?.SceneObject is not { } group)
            return true;
        var place = renderer.SceneObject;
        while (place != group && place.Parent != null)
            place = place.Parent;
        return place == group;
    }
}
