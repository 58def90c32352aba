namespace Quorvel.Pinegrove;

/// <summary>
/// The mist over a locked cell. The cells of a land melt into one bank with a common line around it: first the edges of
/// all its cells are drawn, then the puffs, row before row. A land that opens earlier lies over the later ones.
/// </summary>
public sealed class Mist : Behaviour
{
    /// <summary>More than a board has rows.</summary>
    private const int OrdersOfLand = 100;

    private static readonly string[] Shapes = ["a", "b", "c"];

    public MistPart cover;

    /// <summary>Hangs over the soil where the board ends.</summary>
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
        Form(part.edge, cell, "-edge");
        Form(part.puffs, cell);
        (part.edge.Order, part.puffs.Order) = (order, order + OrdersOfLand - 2 - cell.y);
    }

    /// <summary>The shape differs from cell to cell, so that it does not look stamped.</summary>
    internal static void Form(SpriteRenderer picture, Vector2Int cell, string part = "")
    {
        picture.Sprite = Resources.LoadSprite($"tiles@mist-{Shapes[(cell.x * 7 + (cell.y + 1) * 5 + 7) % Shapes.Length]}{part}");
        picture.FlipX = (cell.x * 3 + cell.y) % 2 == 0;
    }
}

public readonly record struct MistPart(SpriteRenderer edge, SpriteRenderer puffs);

/// <summary>What is left of the mist when a cell is cleared: it swells and fades.</summary>
public sealed class LiftingMist : Behaviour
{
    private const float LiftTime = 0.6f;
    private const float LiftGrowth = 1.3f;

    /// <summary>The cells of a land are cleared one after the other.</summary>
    private const float LiftStep = 0.06f;

    public SpriteRenderer picture = null!;

    public void Lift(Vector2Int cell, Color color)
    {
        Mist.Form(picture, cell);
        picture.Color = color;
        Tween.CancelAll(SceneObject);
        Transform.LocalScale = Vector3.One;
        picture.Alpha = 1;
        var wait = (cell.x * 7 + cell.y * 5) % 4 * LiftStep;
        Tween.Scale(SceneObject, LiftGrowth, LiftTime).Delay(wait).Ease(Easing.Functions.SineEaseOut);
        Tween.Alpha(picture, 0, LiftTime).Delay(wait);
    }
}
