namespace Quorvel.Pinegrove;

/// <summary>The ground picture of one cell, with borders where the board ends.</summary>
public sealed class CampTile : Behaviour
{
    public bool isEnabled = true;
    public SceneObject tile = null!;
    public SceneObject? left;
    public SceneObject? top;
    public SceneObject? right;
    public SceneObject? bottom;
    public SceneObject? bottomLeft;
    public SceneObject? bottomRight;

    /// <summary>What the ground rests on.</summary>
    public SceneObject? baseSprite;

    /// <summary>What tints the mist that lies over the cell while it is locked.</summary>
    public List<Color> mistColors = [Color.White];

    /// <summary>The ground that shows through the mist lies in the evening light.</summary>
    public bool isDusk;

    /// <param name="adjacents">Whether a tile lies to the left, above, to the right and below. Without knowledge, all do.</param>
    public void UpdateTile(bool[]? adjacents, bool locked)
    {
        if (!isEnabled)
            return;
        var (hasLeft, hasTop, hasRight, hasBottom) = adjacents is [var l, var t, var r, var b] ? (l, t, r, b) : (true, true, true, true);
        tile.SetActive(!locked || !hasLeft || !hasBottom);
        left?.SetActive(!hasLeft);
        top?.SetActive(!hasTop);
        right?.SetActive(!hasRight);
        bottom?.SetActive(!hasBottom);
        bottomLeft?.SetActive(!hasBottom && !hasLeft);
        bottomRight?.SetActive(!hasBottom && !hasRight);
        baseSprite?.SetActive(!hasBottom || !hasLeft);
    }
}
