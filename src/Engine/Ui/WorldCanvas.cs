namespace Hollowmarch.Engine;

/// <summary>
/// Texts, pictures and buttons that stand in the world and are sorted among its sprites. One unit is one unit of a
/// sprite's own measure, so a cell of the board is 128 units wide.
/// </summary>
public sealed class WorldCanvas : WorldRenderer
{
    private static readonly ScreenPainter Painter = new();

    public override Rect? Bounds => WorldPainter.Cover(Rect.OwnRect, Transform.RootMatrix);

    internal override void Join(SceneObject sceneObject)
    {
        base.Join(sceneObject);
        Rect.WorldCanvas = this;
        Transform.LocalScale = Vector3.One / Sprite.PixelsPerUnit;
    }

    internal override void Draw(WorldPainter painter) => painter.Draw(this, Painter);
}
