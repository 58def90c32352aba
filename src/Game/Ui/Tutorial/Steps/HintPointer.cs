namespace Quorvel.Pinegrove;

/// <summary>What points at the thing that a step speaks of.</summary>
public abstract class HintPointer : Behaviour
{
    public const float HandSize = 250;

    /// <summary>Where the hand's picture has its fingertip, from the lower left corner.</summary>
    public static readonly Vector2 Fingertip = new(29f / 128, 1 - 13f / 128);

    /// <summary>Of a cell in a narrow window.</summary>
    private const float UsualHeight = 152;

    /// <summary>Stands at these places of the parent, and tells which part of it that takes.</summary>
    /// <param name="goal">The same as the target, unless that is to be dragged.</param>
    public abstract Rect Point(Rect target, Rect goal);

    /// <summary>Things on the board look smaller in a wide window, and what points at them must not hide them.</summary>
    protected static float ScaleFor(Rect thing) => Math.Clamp(thing.Height / UsualHeight, 0.6f, 1);

    /// <summary>The part of a screen that the hand takes when its fingertip lies there.</summary>
    protected static Rect HandRect(Vector2 fingertip, float scale)
    {
        var size = new Vector2(HandSize, HandSize) * scale;
        var corner = fingertip - Fingertip * size;
        return Hollowmarch.Engine.Rect.FromMinMax(corner, corner + size);
    }
}

/// <summary>A hand that taps.</summary>
public sealed class TappingHand : HintPointer
{
    /// <summary>From the thing's middle to the fingertip, as a part of its height.</summary>
    public float below;

    public override Rect Point(Rect target, Rect goal)
    {
        Rect.AnchoredPosition = target.Center - new Vector2(0, target.Height * below);
        var scale = ScaleFor(target);
        Transform.LocalScale = Vector3.One * scale;
        return HandRect(Rect.AnchoredPosition, scale);
    }
}

/// <summary>
/// An arrow beside the thing. What is at the lower edge it shows from above; from there upwards a narrow window has its buttons
/// side by side, so it comes from below, and a wide one in a column, so it comes from the middle of the window.
/// </summary>
public sealed class HintArrow : HintPointer
{
    public const float Size = 180;

    private const float Gap = 20;

    /// <summary>Holds the arrow, which points down by itself.</summary>
    public Transform turned = null!;

    public bool IsSideways { get; private set; }

    /// <summary>Where the buttons of a narrow window stand in a square, and one would hide the next.</summary>
    private static bool IsInCorner(Rect target) => target.Center.x > Screen.Width / 2 - TopButtonsPanel.WidthOnRail;

    public override Rect Point(Rect target, Rect goal)
    {
        var side = target.Center.y < 0 ? new Vector2(0, 1)
            : !Screen.IsWide ? IsInCorner(target) ? new Vector2(-1, 0) : new Vector2(0, -1)
            : new Vector2(target.Center.x < 0 ? 1 : -1, 0);
        IsSideways = side.x != 0;
        turned.Rotation = side.y != 0 ? 90 - 90 * side.y : -90 * side.x;
        Rect.AnchoredPosition = target.Center + side * (target.Size / 2 + Vector2.One * (Gap + Size / 2));
        return Hollowmarch.Engine.Rect.FromCenter(Rect.AnchoredPosition, new Vector2(Size, Size));
    }
}

/// <summary>A hand that carries a picture of the thing to its goal, along a low arc of beads.</summary>
public sealed class DraggingHand : HintPointer
{
    private const float Height = 0.45f;

    /// <summary>Of the picture that rides along, with the room above it.</summary>
    private static readonly Vector2 ThingSize = new(170, 230);

    private Vector2 from;
    private Vector2 to;

    public RectTransform hand = null!;
    public RectTransform[] beads = [];
    public RectTransform goalMark = null!;

    /// <summary>From 0 at the target to 1 at the goal; the clip sets it.</summary>
    public float Way { get; set; }

    public override Rect Point(Rect target, Rect goal)
    {
        from = target.Center;
        to = goal.Center;
        goalMark.AnchoredPosition = to;
        goalMark.SizeDelta = goal.Size;
        for (var i = 0; i < beads.Length; i++)
            beads[i].AnchoredPosition = At((i + 1f) / (beads.Length + 1));
        hand.AnchoredPosition = At(Way);
        var scale = ScaleFor(target);
        hand.SceneObject.Transform.LocalScale = Vector3.One * scale;
        var highest = Hollowmarch.Engine.Rect.FromCenter(At(0.5f), ThingSize * scale);
        return HandRect(from, scale).Union(HandRect(to, scale)).Union(highest);
    }

    private Vector2 At(float way) =>
        from + (to - from) * way + new Vector2(0, MathF.Min(160, Vector2.Distance(from, to) * Height) * 4 * way * (1 - way));
}
