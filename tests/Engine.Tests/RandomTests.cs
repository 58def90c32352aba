/*
 * Checks RandomGenerator and the picks of RandomUtils, mainly by counting many draws and comparing
 * the counts with the expected shares. Where counts are compared, fixed seeds keep them the same
 * in each run. RandomGenerator.Global outlives a single test, so a test that depends on its state
 * saves, replaces or reseeds it first.
 */
using Xunit;

namespace Hollowmarch.Engine.Tests;

public class RandomTests
{
    [Fact]
    public void All_numbers_of_a_range_come_equally_often()
    {
        var generator = new RandomGenerator(5);
        var counts = new int[6];
        // The upper end is left out, so -3 to 2 become the indices 0 to 5, each about 10,000
        // times. A drawn 3 would fall outside counts and throw.
        for (var i = 0; i < 60_000; i++)
            counts[generator.Range(-3, 3) + 3]++;
        Assert.All(counts, count => Assert.InRange(count, 9_500, 10_500));
        // A range without width gives its lower end. The widest one, on the next line, has a width
        // that does not fit in an int.
        Assert.Equal(4, generator.Range(4, 4));
        Assert.InRange(generator.Range(int.MinValue, int.MaxValue), int.MinValue, int.MaxValue - 1);
        var floats = Enumerable.Range(0, 10_000).Select(_ => generator.Range(1f, 2f)).ToList();
        Assert.InRange(floats.Average(), 1.48, 1.52);
        Assert.All(floats, value => Assert.InRange(value, 1, 2));
    }

    [Fact]
    public void The_state_can_be_saved_and_restored()
    {
        // Saved must keep the state it was read with while draws move Global on; otherwise
        // restoring it would not bring the first number back.
        var saved = RandomGenerator.Global;
        var first = RandomGenerator.Global.Range(0, int.MaxValue);
        Assert.NotEqual(first, RandomGenerator.Global.Range(0, int.MaxValue));
        RandomGenerator.Global = saved;
        Assert.Equal(first, RandomGenerator.Global.Range(0, int.MaxValue));
    }

    [Fact]
    public void A_seeded_pick_is_repeatable_and_leaves_the_global_sequence_alone()
    {
        int[] list = [.. Enumerable.Range(0, 1000)];
        var saved = RandomGenerator.Global;
        Assert.Equal(RandomUtils.RandomElement(list, 42), RandomUtils.RandomElement(list, 42));
        // Chance alone would give about 95 different elements, so a count above 80 shows that
        // neighbouring seeds do not lead to the same picks.
        Assert.True(Enumerable.Range(0, 100).Select(seed => RandomUtils.RandomElement(list, seed)).Distinct().Count() > 80);
        Assert.Null(RandomUtils.RandomElement(Array.Empty<string>()));
        Assert.Equal(saved, RandomGenerator.Global);
        RandomUtils.RandomElement(list);
        Assert.NotEqual(saved, RandomGenerator.Global);
    }

    /// <summary>
    /// An empty array gives -1, and weights that are all 0 give the last index each time.
    /// </summary>
    [Theory]
    [InlineData(new float[0], new int[0])]
    [InlineData(new[] { 0f, 0 }, new[] { 0, 1000 })]
    [InlineData(new[] { 0f, 5, 0 }, new[] { 0, 1000, 0 })]
    [InlineData(new[] { 1f, 0, 3 }, new[] { 250, 0, 750 })]
    public void Weights_decide_how_often_an_index_comes(float[] weights, int[] expected)
    {
        RandomGenerator.Global = new RandomGenerator(3);
        var counts = new int[weights.Length];
        for (var i = 0; i < 1000; i++)
        {
            var index = RandomUtils.WeightedRandom(weights);
            if (weights.Length == 0)
                Assert.Equal(-1, index);
            else
                counts[index]++;
        }
        // The tolerance is a tenth of the expected count: 250 allows 225 to 275. For 0 and 1000
        // the remainder makes it 0, so these must be met exactly.
        for (var i = 0; i < counts.Length; i++)
            Assert.InRange(counts[i], expected[i] - expected[i] % 1000 / 10, expected[i] + expected[i] % 1000 / 10);
    }

    [Fact]
    public void Picks_can_take_their_element_out()
    {
        List<string> list = ["only"];
        Assert.Equal("only", RandomUtils.RandomFromList(list));
        // The pick before left the list as it was; this one empties it. An empty list then gives
        // null, while an empty array throws.
        Assert.Equal("only", RandomUtils.RandomFromList(list, remove: true));
        Assert.Null(RandomUtils.RandomFromList(list));
        Assert.Throws<IndexOutOfRangeException>(() => RandomUtils.RandomFromArray(Array.Empty<int>()));
    }

    [Fact]
    public void A_shuffle_keeps_all_elements_and_reaches_every_order()
    {
        var saved = RandomGenerator.Global;
        var orders = new HashSet<string>();
        for (var i = 0; i < 1000; i++)
        {
            // Fresh letters each time, so an order is the work of a single shuffle.
            char[] letters = ['a', 'b', 'c'];
            RandomUtils.Shuffle(letters);
            orders.Add(new string(letters));
        }
        Assert.Equal(["abc", "acb", "bac", "bca", "cab", "cba"], orders.Order());
        Assert.Equal(saved, RandomGenerator.Global);
    }

    /// <summary>Some things count two for each tap.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Counted_draws_keep_their_shares_without_long_streaks(int step)
    {
        float[] weights = [70, 30];
        var (rare, streak, longest) = (0, 0, 0);
        for (var turn = 0; turn < 1000; turn++)
        {
            // Only the first draw after each seed is used, so seeds 1 or 2 apart must give evenly
            // spread numbers. Independent draws would soon break the limit on streaks: five common
            // picks in a row have a chance of 0.7^5, about 17 percent.
            RandomGenerator.Global.Reseed(2500 + turn * step);
            var isRare = RandomUtils.WeightedRandom(weights) == 1;
            rare += isRare ? 1 : 0;
            streak = isRare ? 0 : streak + 1;
            longest = Math.Max(longest, streak);
        }
        Assert.InRange(rare, 290, 310);
        Assert.InRange(longest, 1, 4);
    }
}
