using System.Globalization;

namespace Hollowmarch;

/// <summary>The player's language and country, until the end of a test.</summary>
internal sealed class Language : IDisposable
{
    private readonly CultureInfo before = CultureInfo.CurrentCulture;

    public Language(string culture) => CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo(culture);

    public void Dispose() => CultureInfo.CurrentCulture = before;
}
