using System.Globalization;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class UtilityTests
{
    [Theory]
    [InlineData(3725, "1h 02m", "1:02:05", "1h02m")]
    [InlineData(59, "59s", "00:59", "00m")]
    [InlineData(60, "01m 00s", "01:00", "01m")]
    [InlineData(90061, "1d 1h 01m", "1:01:01", "1d1h01m")]
    [InlineData(90000, "1d 1h 00m", "1:01:00", "1d1h00m")]
    [InlineData(-5, "-05s", "00:-05", "00m")]
    public void Durations_are_readable(float seconds, string full, string clock, string lite)
    {
        var span = UIUtils.ToSpan(seconds);
        Assert.Equal((full, clock, lite), (UIUtils.FormatTime(seconds), UIUtils.FormatTime(span), UIUtils.FormatTimeLiteWithDay(span)));
    }

    [Theory]
    [InlineData(UIUtils.TimeFlags.Minutes | UIUtils.TimeFlags.Seconds, "62m5s")]
    [InlineData(UIUtils.TimeFlags.Hours | UIUtils.TimeFlags.Minutes, "1h2m")]
    [InlineData(UIUtils.TimeFlags.Hours | UIUtils.TimeFlags.Seconds, "1h125s")]
    [InlineData(UIUtils.TimeFlags.Days, "0d")]
    public void Units_that_are_left_out_count_for_the_next_one(UIUtils.TimeFlags flags, string text) =>
        Assert.Equal(text, UIUtils.FormatTimee(TimeSpan.FromSeconds(3725), flags));

    [Theory]
    [InlineData(0.5, true, "0.5")]
    [InlineData(0.5, false, "0")]
    [InlineData(-2500, false, "-2500")]
    [InlineData(999, false, "999")]
    [InlineData(1000, false, "1K")]
    [InlineData(1150, false, "1.15K")]
    [InlineData(1999, false, "1.99K")]
    [InlineData(999_999, false, "999.99K")]
    [InlineData(12_345_678, false, "12.34M")]
    [InlineData(2.5e15, false, "2.5aa")]
    [InlineData(1e90, false, "1az")]
    [InlineData(1e93, false, "1ba")]
    public void Large_numbers_are_short(double value, bool floating, string text)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Assert.Equal(text, UIUtils.FormatNumber(value, floating));
    }
}
