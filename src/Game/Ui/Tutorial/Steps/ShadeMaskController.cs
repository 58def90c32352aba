namespace Quorvel.Pinegrove;

/// <summary>
/// Shades the area around its own rectangle, with a margin of round, soft corners. It is only seen: touches pass through.
/// </summary>
public sealed class ShadeMaskController : Behaviour
{
    private static readonly Vector2 Centre = new(0.5f, 0.5f);
    private static readonly Vector2 Below = new(0.5f, 0);

    private readonly Dictionary<string, RectTransform> pieces = [];

    public Color color = Palette.Curtain;

    /// <summary>Width of the margin as a fraction of half the area's height.</summary>
    public float radius;

    /// <summary>How much of the margin lies between light and shade; at 0 the edge is hard.</summary>
    public float feather = 0.001f;

    /// <summary>The area to shade.</summary>
    public RectTransform parent = null!;

    /// <summary>Lays the pieces out for the present sizes.</summary>
    public void UpdateMask()
    {
        var (w, h) = (Rect.Size.x, Rect.Size.y);
        var (lx, ly) = (Rect.LocalPosition.x, Rect.LocalPosition.y);
        var (width, height) = (parent.Size.x, parent.Size.y);
        var r = (int)(radius * height * 0.5f);

        Lay("cornerUpperRight", new Vector2(w, h) / 2, new Vector2(r, r));
        Lay("cornerUpperLeft", new Vector2(-w, h) / 2, new Vector2(-r, r));
        Lay("cornerBottomRight", new Vector2(w, -h) / 2, new Vector2(r, -r));
        Lay("cornerBottomLeft", new Vector2(-w, -h) / 2, new Vector2(-r, -r));
        Lay("edgeUp", new Vector2(0, h / 2), new Vector2(w, r));
        Lay("edgeBottom", new Vector2(0, -h / 2), new Vector2(w, r), 180);
        Lay("edgeLeft", new Vector2(-w / 2, 0), new Vector2(h, r), 90);
        Lay("edgeRight", new Vector2(w / 2, 0), new Vector2(h, r), -90);
        Lay("center", Vector2.Zero, new Vector2(w, h));
        // High enough for the whole area also when the hole is not in its middle.
        var side = height * (1 + 2 * MathF.Abs(ly) / (height == 0 ? 1 : height));
        Lay("outerLeft", new Vector2(-w / 2 - r, 0), new Vector2((width - w) / 2 + lx - r, side));
        Lay("outerRight", new Vector2(w / 2 + r, 0), new Vector2((width - w) / 2 - lx - r, side));
        Lay("outerTop", new Vector2(0, h / 2 + r), new Vector2(w + 2 * r, (height - h) / 2 - ly - r));
        Lay("outerBottom", new Vector2(0, -h / 2 - r), new Vector2(w + 2 * r, ly + (height - h) / 2 - r));
    }

    /// <summary>Makes the pieces again, for another softness or colour.</summary>
    public void ResetMaskComponents()
    {
        foreach (var piece in pieces.Values)
            piece.SceneObject.Destroy();
        pieces.Clear();
        var corner = ShadeTexture.Corner(feather);
        var edge = ShadeTexture.Edge(feather);
        foreach (var name in (ReadOnlySpan<string>)["cornerUpperRight", "cornerUpperLeft", "cornerBottomRight", "cornerBottomLeft"])
            Create(name, corner, Vector2.Zero);
        foreach (var name in (ReadOnlySpan<string>)["edgeUp", "edgeBottom", "edgeLeft", "edgeRight"])
            Create(name, edge, Below);
        Create("center", null, Centre);
        Create("outerLeft", ShadeTexture.Full, new Vector2(1, 0.5f));
        Create("outerRight", ShadeTexture.Full, new Vector2(0, 0.5f));
        Create("outerTop", ShadeTexture.Full, Below);
        Create("outerBottom", ShadeTexture.Full, new Vector2(0.5f, 1));
    }

    protected override void OnAwake()
    {
        ResetMaskComponents();
        UpdateMask();
    }

    /// <param name="texture">The hole itself shows nothing.</param>
    private void Create(string name, Texture? texture, Vector2 anchor)
    {
        var piece = SceneObject.InCanvas(name, SceneObject);
        piece.Rect.PlaceAt(anchor, Vector2.One);
        piece.Add<Picture>(picture =>
        {
            picture.Texture = texture;
            picture.Color = color;
            picture.RaycastTarget = false;
        });
        pieces.Add(name, piece.Rect);
    }

    private void Lay(string name, Vector2 place, Vector2 size, float turn = 0)
    {
        var piece = pieces[name];
        piece.LocalPosition = place;
        piece.LocalScale = new Vector3(size.x, size.y, 1);
        piece.Rotation = turn;
    }
}
