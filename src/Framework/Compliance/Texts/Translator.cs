using System.Globalization;
using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>
/// The texts of the privacy dialogs in one language. They follow the system's language, whatever the game itself speaks.
/// The tables lie in the content's "Phrases".
/// </summary>
public class Translator
{
    private const string FontResource = "ComplianceAssets/ComplianceCustomFontAsset_Spec";
    private const string SpareFontResource = "ComplianceCustomFontAsset";

    private static readonly PerRun<Current> current = new(static () => new Current());
    private static readonly LogWriter logger = QVLogger.GetLogWriter<Translator>();

    private readonly Dictionary<string, string> phraseMap;
    private string? customFontAsset;

    protected Translator(SupportedLanguage language, bool needsCustomFont = false)
    {
        (Language, NeedsCustomFont) = (language, needsCustomFont);
        phraseMap = Read(language);
    }

    /// <summary>The language in use; English until somebody chooses.</summary>
    public static Translator Instance => current.Value.Translator ??= new EN();

    public virtual SupportedLanguage Language { get; }

    /// <summary>The game's own letters lack this language's script.</summary>
    public virtual bool NeedsCustomFont { get; }

    public static void SwitchTranslation(SupportedLanguage language)
    {
        if (current.Value.Translator?.Language == language)
            return;
        current.Value.Translator = language.CreateTranslator();
        logger.Debug($"Switching to language: {language}");
    }

    /// <param name="systemLanguage">As an English word; what is no language changes nothing.</param>
    public static void SwitchTranslationViaSystemLanguage(string systemLanguage)
    {
        if (LanguageFor(systemLanguage) is { } language)
            SwitchTranslation(language);
    }

    /// <summary>The key itself in braces stands for a missing phrase, so that nobody overlooks the gap.</summary>
    public string GetPhrase(string phraseKey, params ReadOnlySpan<object?> parameters)
    {
        if (phraseMap.TryGetValue(phraseKey, out var phrase))
            return parameters.Length == 0 ? phrase : string.Format(CultureInfo.CurrentCulture, phrase, parameters);
        return parameters.Length == 0 ? $"{{{phraseKey}}}" : $"{{{phraseKey} with ARGS: [ {string.Join(", ", parameters)} ]}}";
    }

    /// <summary>The font family for this language; without one, texts look for their letters in the system's fonts.</summary>
    public string? GetCustomFontAsset() => customFontAsset ??= FindFont(FontResource) ?? FindFont(SpareFontResource);

    /// <summary>Replaces phrases by those of a server's answer. A phrase that the table does not know is left out.</summary>
    public void SetTranslationsFromJSON(string jsonText)
    {
        var texts = QVJson.Parse(QVJson.Parse(jsonText)["languageText"].AsText() ?? "{}");
        var language = texts["language"].AsText() ?? "";
        if (language != $"{(SystemLanguage)Language}")
            SwitchTranslationViaSystemLanguage(language);
        foreach (var (key, text) in texts)
        {
            if (phraseMap.ContainsKey(key))
                phraseMap[key] = text.AsText() ?? "";
            else if (key != "language")
                logger.Warning($"Key is not exists in translation: {key}");
        }
    }

    /// <summary>English for a language without a table, nothing for what is no language.</summary>
    internal static SupportedLanguage? LanguageFor(string systemLanguage)
    {
        if (!Enum.IsDefined(typeof(SystemLanguage), systemLanguage))
            return null;
        var language = (SupportedLanguage)(int)Enum.Parse<SystemLanguage>(systemLanguage);
        return Enum.IsDefined(language) ? language : SupportedLanguage.EN;
    }

    internal static Dictionary<string, string> Read(SupportedLanguage language)
    {
        var path = $"Phrases/{language}";
        try
        {
            return Resources.LoadText(path) is { } text ? QVJson.Deserialize<Dictionary<string, string>>(text) ?? [] : [];
        }
        catch (JsonException exception)
        {
            Log.Error($"{path}.json: {exception.Message}");
            return [];
        }
    }

    /// <summary>The scripts have a family each within one collection, as some characters look different in each.</summary>
    private string? FindFont(string resource) =>
        Resources.FindFile(resource, ".json") != null && Resources.LoadText(resource) is { } text
            ? QVJson.Deserialize<Dictionary<SupportedLanguage, string>>(text)?.GetValueOrDefault(Language)
            : null;

    private sealed class Current
    {
        public Translator? Translator { get; set; }
    }
}
