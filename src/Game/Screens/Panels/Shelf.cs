namespace Quorvel.Pinegrove;

/// <summary>The height of the shelf at the window's lower edge, on which the selected object is described.</summary>
public static class Shelf
{
    /// <summary>Beside what is said there a wide window has room for the round buttons.</summary>
    public const float LowHeight = 236;

    /// <summary>In a tall window they stand on it in a row of their own, so that none of them covers a cell.</summary>
    private const float HighHeight = 414;

    public static float Height => Screen.IsWide ? LowHeight : HighHeight;
}
