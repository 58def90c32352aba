using System.Numerics;

namespace Hollowmarch.Engine;

/// <summary>Counts for how many drawn frames something has been seen in the same place, size and colours.</summary>
internal struct Stillness
{
    /// <summary>By then a size has come to stay, and a sharp copy is worth its work.</summary>
    public const int Long = 8;

    private Matrix3x2 place;
    private ColorEffect effect;
    private int frames;

    public int See(in Matrix3x2 nowAt, ColorEffect nowAs)
    {
        if (place == nowAt && effect == nowAs)
            return ++frames;
        (place, effect) = (nowAt, nowAs);
        return frames = 0;
    }
}
