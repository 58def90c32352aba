using System.Globalization;
using System.Text;

namespace Quorvel.Pinegrove;

/// <summary>Durations and amounts as the screens show them.</summary>
public static class UIUtils
{
    private const char charA = 'a';

    private static readonly string[] predefinedSuffixes = ["", "K", "M", "B", "T"];

    [Flags]
    public enum TimeFlags
    {
        Days = 1,
        Hours = 2,
        Minutes = 4,
        Seconds = 8,
    }

    /// <summary>With letters, unlike a <see cref="TimeSpan"/>, which is written like a clock.</summary>
    public static string FormatTime(float seconds) => FormatTimeFull(ToSpan(seconds));

    /// <summary>"1d 2h 03m", "2h 03m", "03m 04s", "04s".</summary>
    public static string FormatTimeFull(TimeSpan span) =>
        span.Days > 0 ? $"{span.Days}d {span.Hours}h {span.Minutes:D2}m"
        : span.Hours > 0 ? $"{span.Hours}h {span.Minutes:D2}m"
        : span.Minutes > 0 ? $"{span.Minutes:D2}m {span.Seconds:D2}s"
        : $"{span.Seconds:D2}s";

    /// <summary>"10 min" or "4 h", for where there is little room.</summary>
    public static string FormatTimeRounded(float seconds) => seconds < 3600 ? $"{seconds / 60:0} min" : $"{seconds / 3600:0} h";

    /// <summary>Like a clock: "1:02:03" are hours, minutes and seconds, or from one day on days, hours and minutes.</summary>
    public static string FormatTime(TimeSpan span) =>
        span.Days > 0 ? $"{span.Days}:{span.Hours:D2}:{span.Minutes:D2}"
        : span.Hours > 0 ? $"{span.Hours}:{span.Minutes:D2}:{span.Seconds:D2}"
        : $"{span.Minutes:D2}:{span.Seconds:D2}";

    /// <summary>"2h05m", "05m"; days are left out. Nothing uses it yet.</summary>
    public static string FormatTimeLite(TimeSpan span) => span.Hours > 0 ? $"{span.Hours}h{span.Minutes:D2}m" : $"{span.Minutes:D2}m";

    /// <summary>"1d2h05m". Nothing uses it yet.</summary>
    public static string FormatTimeLiteWithDay(TimeSpan span) =>
        span.Days > 0 ? $"{span.Days}d{span.Hours}h{span.Minutes:D2}m" : FormatTimeLite(span);

    /// <summary>Only the chosen units, as "62m5s"; the others count for the next smaller one.</summary>
    public static string FormatTimee(TimeSpan span, TimeFlags flags)
    {
        var text = new StringBuilder();
        var rest = 0;
        Add(TimeFlags.Days, span.Days, 24, 'd');
        Add(TimeFlags.Hours, span.Hours, 60, 'h');
        Add(TimeFlags.Minutes, span.Minutes, 60, 'm');
        Add(TimeFlags.Seconds, span.Seconds, 0, 's');
        return text.ToString();

        void Add(TimeFlags unit, int amount, int smallerUnits, char letter)
        {
            rest += amount;
            if (flags.HasFlag(unit))
            {
                text.Append(CultureInfo.InvariantCulture, $"{rest}{letter}");
                rest = 0;
            }
            rest *= smallerUnits;
        }
    }

    public static TimeSpan ToSpan(float seconds) => TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0));

    /// <summary>Short, and never more than there is: 1999 is "1.99K". From a million billions on the suffixes are "aa", "ab"...</summary>
    public static string FormatNumber(double value, bool showFloatingPoints = false)
    {
        if (!showFloatingPoints)
            value = Math.Floor(value);
        if (value < 1 || !double.IsFinite(value))
            return value.ToString("0.##", CultureInfo.CurrentCulture);
        var exponent = 0;
        while (value >= Math.Pow(1000, exponent + 1))
            exponent++;
        // Rounded first, because 1.15 times 100 is a little less than 115.
        var cut = Math.Floor(Math.Round(value / Math.Pow(1000, exponent) * 100, 10)) / 100;
        return cut.ToString("0.##", CultureInfo.CurrentCulture) + Suffix(exponent);
    }

    /// <summary>A gain carries its sign: "+5". With <paramref name="formatted"/> it is written short.</summary>
    public static string SignedNumber(double number, bool formatted = false) =>
        (number > 0 ? "+" : "") + (formatted ? FormatNumber(number, true) : number.ToString(CultureInfo.InvariantCulture));

    private static string Suffix(int exponent)
    {
        if (exponent < predefinedSuffixes.Length)
            return predefinedSuffixes[exponent];
        var letters = exponent - predefinedSuffixes.Length;
        return $"{(char)(charA + letters / 26)}{(char)(charA + letters % 26)}";
    }
}
