namespace Quorvel.Pinegrove;

/// The mist over a locked cell. The cells of a land melt into one bank with a common line around it: first the edges of
/// all its cells are drawn, then the puffs, row before row. A land that opens earlier lies over the later ones.
public sealed class Mist : Behaviour
{
    /// More than a board has rows.
    private const int OrdersOfLand = 100;

    private static readonly string[] Shapes = ["a", "b", "c"];

    public MistPart cover;

    /// Hangs over the soil where the board ends.
    public MistPart skirt;

    public void Spread(GridElementComponent element, int land)
    {
        var order = -(land + 1) * OrdersOfLand;
        Show(cover, element.position, order);
        Show(skirt, element.position - new Vector2Int(1, 1), order);
        var isLowest = !element.entityGrid.Get(EntityGrid.TILES, element.position - new Vector2Int(0, 1), out _);
        skirt.edge.SceneObject.SetActive(isLowest);
        skirt.puffs.SceneObject.SetActive(isLowest);
    }

    private static void Show(MistPart part, Vector2Int cell, int order)
    {
        var shape = Shapes[(cell.x * 7 + (cell.y + 1) * 5 + 7) % Shapes.Length];
        (part.edge.Sprite, part.puffs.Sprite) = (Resources.LoadSprite($"tiles@mist-{shape}-edge"), Resources.LoadSprite($"tiles@mist-{shape}"));
        part.edge.FlipX = part.puffs.FlipX = (cell.x * 3 + cell.y) % 2 == 0;
        (part.edge.Order, part.puffs.Order) = (order, order + OrdersOfLand - 2 - cell.y);
    }
}

public readonly record struct MistPart(SpriteRenderer edge, SpriteRenderer puffs);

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
