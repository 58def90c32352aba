using Xunit;
using static Hollowmarch.Engine.Easing;

namespace Hollowmarch.Engine.Tests;

public class EasingTests
{
    /// <summary>Values at 0, 0.25, 0.5, 0.75 and 1, worked out apart from the code.</summary>
    [Theory]
    [InlineData(0, 0, 0.25, 0.5, 0.75, 1)]
    [InlineData(1, 0, 0.0625, 0.25, 0.5625, 1)]
    [InlineData(2, 0, 0.4375, 0.75, 0.9375, 1)]
    [InlineData(3, 0, 0.125, 0.5, 0.875, 1)]
    [InlineData(4, 0, 0.015625, 0.125, 0.421875, 1)]
    [InlineData(5, 0, 0.578125, 0.875, 0.984375, 1)]
    [InlineData(6, 0, 0.0625, 0.5, 0.9375, 1)]
    [InlineData(7, 0, 0.00390625, 0.0625, 0.31640625, 1)]
    [InlineData(8, 0, 0.68359375, 0.9375, 0.99609375, 1)]
    [InlineData(9, 0, 0.03125, 0.5, 0.96875, 1)]
    [InlineData(10, 0, 0.0009765625, 0.03125, 0.2373046875, 1)]
    [InlineData(11, 0, 0.7626953125, 0.96875, 0.9990234375, 1)]
    [InlineData(12, 0, 0.015625, 0.5, 0.984375, 1)]
    [InlineData(13, 0, 0.0761205, 0.2928932, 0.6173166, 1)]
    [InlineData(14, 0, 0.3826834, 0.7071068, 0.9238795, 1)]
    [InlineData(15, 0, 0.1464466, 0.5, 0.8535534, 1)]
    [InlineData(16, 0, 0.0317542, 0.1339746, 0.3385622, 1)]
    [InlineData(17, 0, 0.6614378, 0.8660254, 0.9682458, 1)]
    [InlineData(18, 0, 0.0669873, 0.5, 0.9330127, 1)]
    [InlineData(19, 0, 0.0055243, 0.03125, 0.1767767, 1)]
    [InlineData(20, 0, 0.8232233, 0.96875, 0.9944757, 1)]
    [InlineData(21, 0, 0.015625, 0.5, 0.984375, 1)]
    [InlineData(22, 0, 0.0039063, 0, -0.125, 1)]
    [InlineData(23, 0, 1.125, 1, 0.9960938, 1)]
    [InlineData(24, -0.00048828, 0, 0.5, 1, 1.00048828)]
    [InlineData(25, 0, -0.0641366, -0.0876975, 0.1825903, 1)]
    [InlineData(26, 0, 0.8174097, 1.0876975, 1.0641366, 1)]
    [InlineData(27, 0, -0.0996819, 0.5, 1.0996819, 1)]
    [InlineData(28, 0, 0.0273438, 0.234375, 0.5273438, 1)]
    [InlineData(29, 0, 0.4726563, 0.765625, 0.9726563, 1)]
    [InlineData(30, 0, 0.1171875, 0.5, 0.8828125, 1)]
    [InlineData(31, 0, 0.25, 0.5, 0.75, 1)]
    [InlineData(-1, 0, 0.25, 0.5, 0.75, 1)]
    public void Every_function_follows_its_curve(int function, double at0, double at25, double at50, double at75, double at100)
    {
        double[] expected = [at0, at25, at50, at75, at100];
        for (var i = 0; i < expected.Length; i++)
            Assert.Equal(expected[i], Interpolate(i / 4f, (Functions)function), 1e-5);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.125, 0.75)]
    [InlineData(0.25, 1)]
    [InlineData(0.625, 0.234375)]
    [InlineData(1, 0)]
    public void A_hop_rises_in_a_quarter_and_bounces_down(float k, float height) =>
        Assert.Equal(height, QuadInBounceOut(k), 1e-5);

    [Fact]
    public void Points_end_exactly_at_their_target_and_overshoot_only_on_lines()
    {
        Vector3 start = new(1, 2, 3), target = new(5, 6, 7), bend = new(0, 10);
        Assert.Equal(target, Vector3Tween(start, target, 2, 2, Functions.ElasticEaseInOut));
        Assert.Equal(target, Vector3Tween(start, target, 3, 2, Functions.BackEaseIn));
        Assert.Equal(new Vector3(3, 4, 5), Vector3Tween(start, target, 1, 2, Functions.Linear));
        Assert.True(Vector3Tween(start, target, 0.75f, 1, Functions.BackEaseOut).x > target.x);

        Vector3[] path = [target, bend, start];
        Assert.Equal(start, BezierTween(path, 0, Functions.Linear));
        Assert.Equal(target, BezierTween(path, 2, 2, Functions.Linear));
        Assert.Equal(new Vector3(1.5f, 7, 2.5f), BezierTween(path, 0.5f, Functions.Linear));
        Assert.Equal(target, BezierTween(path, 0.75f, Functions.BackEaseOut));
    }
}
