namespace Quorvel.Pinegrove;

/// The mist over a locked cell: even inside a land, thick clouds along its border.
public sealed class Mist : Behaviour
{
    public SpriteRenderer cover = null!;

    /// Over the middle of a border cell.
    public Cloud cloud = null!;

    /// Fill the gaps along the border and hide where it turns: lower left, lower right, upper left, upper right.
    public Cloud[] corners = [];

    /// Hangs over the soil where the board ends.
    public Cloud skirt = null!;

    /// <param name="even">The mist of this kind of ground.</param>
    public void Spread(GameEntity tile, Sprite even)
    {
        var element = tile.gridElement;
        cover.Sprite = even;
        Show(cloud, element.position, IsBorder(element));
        Show(skirt, element.position + new Vector2Int(3, -1), !element.entityGrid.Get(EntityGrid.TILES, element.position - new Vector2Int(0, 1), out _));
        for (var i = 0; i < corners.Length; i++)
        {
            var (x, y) = (i % 2 * 2 - 1, i / 2 * 2 - 1);
            var (isOpenBeside, isOpenAcross) = (!IsMisty(element, x, 0), !IsMisty(element, 0, y));
            // Along a straight border one corner of each cell is enough.
            var isShown = isOpenBeside && isOpenAcross || isOpenAcross && x > 0 || isOpenBeside && y > 0;
            Show(corners[i], element.position + new Vector2Int(i, 0), isShown);
        }
    }

    private static void Show(Cloud cloud, Vector2Int number, bool isShown)
    {
        cloud.Form(number);
        cloud.SceneObject.SetActive(isShown);
    }

    private static bool IsBorder(GridElementComponent element)
    {
        for (var x = -1; x <= 1; x++)
        {
            for (var y = -1; y <= 1; y++)
            {
                if (!IsMisty(element, x, y))
                    return true;
            }
        }
        return false;
    }

    private static bool IsMisty(GridElementComponent element, int x, int y) =>
        element.entityGrid.Get(EntityGrid.TILES, element.position + new Vector2Int(x, y), out var other) && other.hasLockedTile;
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
        number = cell.x * 7 + (cell.y + 1) * 5;
        picture.Sprite = Resources.LoadSprite(Shapes[number % Shapes.Length]);
        picture.FlipX = (cell.x * 3 + cell.y + 1) % 2 == 0;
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
