namespace Quorvel.Framework;

/// <summary>Wall-clock times as whole seconds since 1970, rounded down.</summary>
public static class TimeUtils
{
    public static readonly DateTime Epoch = DateTime.UnixEpoch;

    public static long GetEpochTimestamp() => ToEpochSeconds(GetCurrentDate());

    public static long GetTime() => GetEpochTimestamp();

    public static DateTime GetCurrentDate() => Time.UtcNow;

    /// <summary>Takes the clock value as it stands, whatever its time zone.</summary>
    public static long ToEpochSeconds(DateTime dateTime) =>
        (long)Math.Floor((decimal)(dateTime.Ticks - Epoch.Ticks) / TimeSpan.TicksPerSecond);

    public static DateTime FromEpochSeconds(long seconds) => Epoch.AddSeconds(seconds);
}
