using System.Diagnostics;

namespace Hollowmarch.Engine;

/// <summary>The game's random draws. All but the shuffle draw from <see cref="RandomGenerator.Global"/>.</summary>
public static class RandomUtils
{
    private static readonly int[] Signs = [-1, 1];
    private static readonly bool[] Bools = [true, false];

    /// <summary>Any element, or the default of an empty list.</summary>
    /// <param name="seed">Makes the pick repeatable; the global sequence then goes on as if nothing had been drawn.</param>
    public static T? RandomElement<T>(IReadOnlyList<T> list, int? seed = null)
    {
        if (list.Count == 0)
            return default;
        if (seed is not { } start)
            return list[RandomGenerator.Global.Range(0, list.Count)];
        var generator = new RandomGenerator(start);
        return list[generator.Range(0, list.Count)];
    }

    /// <summary>Any element; an empty array is an error.</summary>
    public static T RandomFromArray<T>(T[] array) => array[RandomGenerator.Global.Range(0, array.Length)];

    /// <summary>Any element, or the default of an empty list; on request it is taken out.</summary>
    public static T? RandomFromList<T>(IList<T> list, bool remove = false)
    {
        if (list.Count == 0)
            return default;
        var index = RandomGenerator.Global.Range(0, list.Count);
        var element = list[index];
        if (remove)
            list.RemoveAt(index);
        return element;
    }

    public static int RandomSign() => RandomFromArray(Signs);

    public static bool RandomBool() => RandomFromArray(Bools);

    /// <summary>A point of the unit disc, each as likely.</summary>
    public static Vector2 InsideUnitCircle()
    {
        var (sin, cos) = MathF.SinCos(RandomGenerator.Global.Range(0f, MathF.Tau));
        return new Vector2(cos, sin) * MathF.Sqrt(RandomGenerator.Global.Value());
    }

    /// <summary>
    /// An index, each as likely as its weight. Without any positive weight it is the last one, and -1 for no weights.
    /// </summary>
    public static int WeightedRandom(IReadOnlyList<float> weights)
    {
        var drawn = RandomGenerator.Global.Range(0f, weights.Sum());
        var sum = 0f;
        for (var i = 0; i < weights.Count; i++)
        {
            sum += weights[i];
            if (sum > drawn)
                return i;
        }
        return weights.Count - 1;
    }

    /// <summary>The same as <see cref="WeightedRandom"/>.</summary>
    public static int GetWeightedRandomIndex(IReadOnlyList<float> weights) => WeightedRandom(weights);

    /// <summary>Puts the list into any order, without touching the global sequence.</summary>
    public static void Shuffle<T>(IList<T> list)
    {
        var generator = new RandomGenerator((int)Stopwatch.GetTimestamp());
        for (var n = list.Count; n > 1;)
        {
            var k = generator.Range(0, n);
            n--;
            (list[k], list[n]) = (list[n], list[k]);
        }
    }
}
