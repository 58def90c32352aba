using Markdig;

namespace Quorvel.Framework.Compliance;

public static class Util
{
    /// <summary>The countries whose players are asked for their consent.</summary>
    public static List<string> EEACountries =>
    [
        "BE", "BG", "CZ", "DK", "DE", "EE", "IE", "GR", "ES", "FR", "HR", "IT", "CY", "LV", "LT", "LU",
        "HU", "MT", "NL", "AT", "PL", "PT", "RO", "SI", "SK", "FI", "SE", "GB", "IS", "LI", "NO", "CH",
    ];

    /// <param name="currentLocale">Language and country ("de_DE"); null for the device's own.</param>
    public static bool IsEEAUser(string? currentLocale)
    {
        currentLocale ??= AppSettings.CurrentLocale;
        if (currentLocale == "")
            throw new ArgumentException("Locale is not a valid string.", nameof(currentLocale));
        return currentLocale.Split('_') is [_, var country, ..] && EEACountries.Contains(country.ToUpperInvariant());
    }

    /// <summary>For texts that somebody writes as Markdown, such as a server's.</summary>
    public static string MarkDownToRichText(string markdown) => RichTextFormatter.Format(Markdown.Parse(markdown));
}
