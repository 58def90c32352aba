using System.Numerics;

namespace Hollowmarch.Engine;

/// <summary>Counts for how many drawn frames something has been seen in the same place, size and colours.</summary>
internal struct Stillness
{
    /// <summary>By then a size has come to stay, and a sharp copy is worth its work.</summary>
    public const int Long = 8;

    private Matrix3x2 place;
    private Finish finish;
    private int frames;

    public int See(in Matrix3x2 nowAt, Finish nowAs)
    {
        if (place == nowAt && finish == nowAs)
            return ++frames;
        (place, finish) = (nowAt, nowAs);
        return frames = 0;
    }
}
