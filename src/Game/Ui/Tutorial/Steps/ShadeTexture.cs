namespace Quorvel.Pinegrove;

/// <summary>White pictures that turn from clear to solid, for shades with soft edges.</summary>
internal static class ShadeTexture
{
    private const int Size = 48;

    private static readonly Dictionary<(float Feather, bool IsCorner), Texture> Known = [];

    public static readonly Texture Full = Texture.FromPixels(1, 1, [255, 255, 255, 255]);

    /// <summary>Clear around its lower left corner.</summary>
    public static Texture Corner(float feather) => Get(feather, isCorner: true);

    /// <summary>Clear at its lower edge.</summary>
    public static Texture Edge(float feather) => Get(feather, isCorner: false);

    private static Texture Get(float feather, bool isCorner)
    {
        if (!Known.TryGetValue((feather, isCorner), out var texture))
            Known.Add((feather, isCorner), texture = Create(Math.Clamp(feather, 0.001f, 0.999f), isCorner));
        return texture;
    }

    private static Texture Create(float feather, bool isCorner)
    {
        var pixels = new byte[Size * Size * 4];
        for (var i = 0; i < Size * Size; i++)
        {
            var (right, up) = ((i % Size + 0.5f) / Size, 1 - (i / Size + 0.5f) / Size);
            var distance = isCorner ? MathF.Sqrt(right * right + up * up) : up;
            var depth = Math.Clamp((distance - 1 + feather) / feather, 0, 1);
            pixels.AsSpan(i * 4, 4).Fill((byte)(depth * depth * (3 - 2 * depth) * 255));
        }
        return Texture.FromPixels(Size, Size, pixels);
    }
}
