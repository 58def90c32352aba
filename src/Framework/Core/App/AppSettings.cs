namespace Quorvel.Framework;

/// <summary>What is installed here, and for whom.</summary>
public static class AppSettings
{
    public static string bundleIdentifier => "com.quorvel.hollowmarch";

    /// <summary>Two to four numbers with points between.</summary>
    public static string version => App.Version;

    /// <summary>The version as one number that grows with it.</summary>
    public static int buildNumber =>
        Version.TryParse(App.Version, out var parsed) ? parsed.Major * 10000 + parsed.Minor * 100 + Math.Max(parsed.Build, 0) : 0;

    /// <summary>The number on the application's icon; desktop systems show none.</summary>
    public static int applicationIconBadgeNumber
    {
        get => 0;
        set { }
    }

    /// <summary>Language and country, as "en_US".</summary>
    public static string CurrentLocale => App.Locale;
}
