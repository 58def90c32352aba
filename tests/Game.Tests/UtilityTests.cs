using Hollowmarch.Engine;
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
    [InlineData(5, false, "+5")]
    [InlineData(1500, true, "+1.5K")]
    [InlineData(0, true, "0")]
    [InlineData(-1.5, false, "-1.5")]
    public void Only_gains_carry_a_plus(double number, bool formatted, string text) =>
        Assert.Equal(text, UIUtils.SignedNumber(number, formatted));

    [Fact]
    public void A_smoothed_line_passes_through_its_points()
    {
        var line = Util.SmoothLine([new(0, 0), new(10, 0), new(10, 1)], 2);
        Assert.Equal([new(0, 0), new(10, 0), new(10, 1)], new[] { line[0], line[5], line[6] });
        Assert.Equal(7, line.Count);
    }

    [Fact]
    public void A_table_opens_in_a_spreadsheet_whatever_its_cells_hold()
    {
        using var host = new HeadlessHost();
        var path = Util.SaveCsv("object", "tables", new Dictionary<string, IReadOnlyDictionary<string, object?>>
        {
            ["oak_1"] = new Dictionary<string, object?> { ["cost"] = 1.5, ["name"] = "Oak, \"old\"" },
            ["oak_2"] = new Dictionary<string, object?> { ["name"] = "Oak" },
        });
        Assert.Equal(["object,cost,name", "oak_1,1.5,\"Oak, \"\"old\"\"\"", "oak_2,,Oak"], File.ReadAllLines(path));
    }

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
    [InlineData(1e33, false, "1ag")]
    [InlineData(1e90, false, "1az")]
    [InlineData(1e93, false, "1ba")]
    [InlineData(double.PositiveInfinity, true, "Infinity")]
    public void Large_numbers_are_short(double value, bool floating, string text)
    {
        using var language = new Language("");
        Assert.Equal(text, UIUtils.FormatNumber(value, floating));
    }
}
