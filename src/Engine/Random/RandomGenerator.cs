using System.Numerics;

namespace Hollowmarch.Engine;

/// <summary>
/// Pseudo-random numbers. The whole state is this value: copy it to save it, assign it to restore it.
/// </summary>
public struct RandomGenerator
{
    private uint a, b, c, d;

    /// <summary>The one sequence that the whole program draws from.</summary>
    public static RandomGenerator Global = new(Environment.TickCount);

    /// <summary>The same seed always starts the same sequence.</summary>
    public RandomGenerator(int seed)
    {
        // Neighbouring seeds must give unrelated sequences, so each word is a well mixed hash.
        var mixed = (uint)seed;
        a = Mix(ref mixed);
        b = Mix(ref mixed);
        c = Mix(ref mixed);
        d = Mix(ref mixed) | 1;
    }

    /// <summary>
    /// Begins anew for a draw that is counted. The first numbers of neighbouring seeds spread evenly, so that whatever has a
    /// share of three in ten comes once in a few draws, and nobody waits for it by bad luck.
    /// </summary>
    public void Reseed(int seed)
    {
        this = new RandomGenerator(seed);
        // Steps of the golden ratio never come round to where they were. So that Next begins with
        // this one, b comes from it by the steps of Next backwards: the factors are the inverses of its 9 and 5.
        var first = (uint)seed * 0x9E3779B9;
        b = BitOperations.RotateRight(first * 0x38E38E39, 7) * 0xCCCCCCCD;
    }

    /// <summary>A whole number from <paramref name="min"/> to just below <paramref name="max"/>; an empty range gives min.</summary>
    public int Range(int min, int max)
    {
        var span = (ulong)Math.Max((long)max - min, 1);
        return (int)(min + (long)(Next() * span >> 32));
    }

    /// <summary>A number from <paramref name="min"/> to <paramref name="max"/>, both possible.</summary>
    public float Range(float min, float max)
    {
        const float steps = (1 << 24) - 1;
        var t = (Next() >> 8) / steps;
        return min * (1 - t) + max * t;
    }

    /// <summary>A number from 0 to 1, both possible.</summary>
    public float Value() => Range(0f, 1f);

    private uint Next()
    {
        var result = BitOperations.RotateLeft(b * 5, 7) * 9;
        var shifted = b << 9;
        c ^= a;
        d ^= b;
        b ^= c;
        a ^= d;
        c ^= shifted;
        d = BitOperations.RotateLeft(d, 11);
        return result;
    }

    private static uint Mix(ref uint state)
    {
        var z = state += 0x9E3779B9;
        z = (z ^ z >> 16) * 0x85EBCA6B;
        z = (z ^ z >> 13) * 0xC2B2AE35;
        return z ^ z >> 16;
    }
}
