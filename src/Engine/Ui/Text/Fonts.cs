using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// Finds a font for every character: the game's round letters first, then the nearest relatives, then whatever the
/// system has, so that no box stands in place of a letter.
/// </summary>
internal static class Fonts
{
    private static readonly string[] Families =
        ["Quicksand", "Nunito", "Varela Round", "Arial Rounded MT Bold", "Segoe UI", "Noto Sans", "DejaVu Sans"];

    private static readonly string[] FixedWidthFamilies = ["DejaVu Sans Mono", "Consolas", "Menlo", "Courier New"];

    private static readonly Dictionary<(string Family, bool Bold), FontFace?> Named = [];
    private static readonly Dictionary<(int Character, string? Family, bool Bold), FontFace> Chosen = [];
    private static readonly Dictionary<(SKTypeface, bool), FontFace> Faces = [];

    /// <param name="family">A family to try first.</param>
    public static FontFace For(int character, string? family, bool bold)
    {
        if (!Chosen.TryGetValue((character, family, bold), out var face))
            Chosen[(character, family, bold)] = face = Choose(character, family, bold);
        return face;
    }

    private static FontFace Choose(int character, string? family, bool bold)
    {
        string[] wanted = family == null ? [] : family == Label.FixedWidth ? FixedWidthFamilies : [family];
        foreach (var name in wanted.Concat(Families))
        {
            if (Find(name, bold) is { } face && face.Has(character))
                return face;
        }
        var style = bold ? SKFontStyle.Bold : SKFontStyle.Normal;
        // Chinese and Japanese write some characters differently, so the player's language has a say.
        var language = App.Locale.TrimEnd('_').Replace('_', '-');
        var typeface = SKFontManager.Default.MatchCharacter(null, style, [language], character) ?? SKTypeface.Default;
        return FaceOf(typeface, bold);
    }

    private static FontFace? Find(string family, bool bold)
    {
        if (Named.TryGetValue((family, bold), out var face))
            return face;
        var typeface = FindOwn(family, bold) ?? SKFontManager.Default.MatchFamily(family, bold ? SKFontStyle.Bold : SKFontStyle.Normal);
        // Some systems answer with another family when they lack the one asked for.
        if (typeface != null && typeface.FamilyName.StartsWith(family, StringComparison.OrdinalIgnoreCase))
            face = FaceOf(typeface, bold);
        return Named[(family, bold)] = face;
    }

    /// <summary>Fonts that lie beside the program look the same on every system.</summary>
    private static SKTypeface? FindOwn(string family, bool bold)
    {
        var file = Path.Combine(AppContext.BaseDirectory, "fonts", $"{family}-{(bold ? "Bold" : "Regular")}.ttf");
        return File.Exists(file) ? SKTypeface.FromFile(file) : null;
    }

    private static FontFace FaceOf(SKTypeface typeface, bool bold)
    {
        var embolden = bold && typeface.FontWeight < (int)SKFontStyleWeight.SemiBold;
        if (!Faces.TryGetValue((typeface, embolden), out var face))
            Faces[(typeface, embolden)] = face = new FontFace(typeface, embolden);
        return face;
    }
}
