namespace Quorvel.Pinegrove;

/// The mist over a locked cell: even inside a land, a thick cloud along its border.
public sealed class Mist : Behaviour
{
    public SpriteRenderer cover = null!;
    public Cloud cloud = null!;

    /// <param name="even">The mist of this kind of ground.</param>
    public void Spread(GameEntity tile, Sprite even)
    {
        cover.Sprite = even;
        cloud.Form(tile.gridElement.position);
        cloud.SceneObject.SetActive(IsBorder(tile));
    }

    private static bool IsBorder(GameEntity tile)
    {
        var element = tile.gridElement;
        for (var x = -1; x <= 1; x++)
        {
            for (var y = -1; y <= 1; y++)
            {
                if (!element.entityGrid.Get(EntityGrid.TILES, element.position + new Vector2Int(x, y), out var other) || !other.hasLockedTile)
                    return true;
            }
        }
        return false;
    }
}

/// One cloud. They differ from cell to cell, so that they do not look stamped.
public sealed class Cloud : Behaviour
{
    private const float LiftTime = 0.6f;
    private const float LiftGrowth = 1.3f;

    /// The clouds of a land lift one after the other.
    private const float LiftStep = 0.06f;

    private static readonly string[] Shapes = ["objects@fog", "objects@fog-b", "objects@fog-c"];

    public SpriteRenderer picture = null!;

    private int number;

    public void Form(Vector2Int cell)
    {
        number = cell.x * 7 + cell.y * 5;
        picture.Sprite = Resources.LoadSprite(Shapes[number % Shapes.Length]);
        picture.FlipX = (cell.x * 3 + cell.y) % 2 == 0;
        picture.Order = -cell.y;
    }

    /// The cloud swells and fades.
    public void Lift()
    {
        Tween.CancelAll(SceneObject);
        Transform.LocalScale = Vector3.One;
        picture.Alpha = 1;
        var wait = number % 4 * LiftStep;
        Tween.Scale(SceneObject, LiftGrowth, LiftTime).Delay(wait).Ease(Easing.Functions.SineEaseOut);
        Tween.Alpha(picture, 0, LiftTime).Delay(wait);
    }
}
