namespace Quorvel.Pinegrove;

/// <summary>Ground whose edges and corners depend on all eight neighbours. Nothing shows it yet.</summary>
public sealed class AdjacentTile : Behaviour
{
    public SceneObject left = null!;
    public SceneObject top = null!;
    public SceneObject right = null!;
    public SceneObject bottom = null!;
    public SceneObject topLeftIn = null!;
    public SceneObject topRightIn = null!;
    public SceneObject bottomRightIn = null!;
    public SceneObject bottomLeftIn = null!;
    public SceneObject topLeftOut = null!;
    public SceneObject topRightOut = null!;
    public SceneObject bottomRightOut = null!;
    public SceneObject bottomLeftOut = null!;

    /// <param name="adjacents">Whether there is ground on the left and so on, clockwise.</param>
    public void UpdateTile(bool[] adjacents)
    {
        if (adjacents is not [var hasLeft, var hasTopLeft, var hasTop, var hasTopRight, var hasRight, var hasBottomRight, var hasBottom, var hasBottomLeft])
            throw new ArgumentException("A tile has eight neighbours");
        left.SetActive(!hasLeft);
        top.SetActive(!hasTop);
        right.SetActive(!hasRight);
        bottom.SetActive(!hasBottom);
        Corner(topLeftIn, topLeftOut, hasTop, hasLeft, hasTopLeft);
        Corner(topRightIn, topRightOut, hasTop, hasRight, hasTopRight);
        Corner(bottomRightIn, bottomRightOut, hasBottom, hasRight, hasBottomRight);
        Corner(bottomLeftIn, bottomLeftOut, hasBottom, hasLeft, hasBottomLeft);
    }

    private static void Corner(SceneObject inner, SceneObject outer, bool hasOne, bool hasOther, bool hasDiagonal)
    {
        inner.SetActive(!hasOne && !hasOther);
        outer.SetActive(hasOne && hasOther && !hasDiagonal);
    }
}
