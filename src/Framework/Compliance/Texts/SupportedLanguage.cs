namespace Quorvel.Framework;

/// <summary>The languages of the privacy dialogs, with the numbers that they have among the system's languages.</summary>
public enum SupportedLanguage
{
    EN = 10,
    FR = 14,
    DE = 15,
    IT = 21,
    JP = 22,
    KR = 23,
    RU = 30,
    ES = 34,
    CH = 40,
    CH_TW = 41,
}

/// <summary>The languages that a system may have.</summary>
public enum SystemLanguage
{
    Afrikaans,
    Arabic,
    Basque,
    Belarusian,
    Bulgarian,
    Catalan,
    Chinese,
    Czech,
    Danish,
    Dutch,
    English,
    Estonian,
    Faroese,
    Finnish,
    French,
    German,
    Greek,
    Hebrew,
    Hungarian,
    Icelandic,
    Indonesian,
    Italian,
    Japanese,
    Korean,
    Latvian,
    Lithuanian,
    Norwegian,
    Polish,
    Portuguese,
    Romanian,
    Russian,
    SerboCroatian,
    Slovak,
    Slovenian,
    Spanish,
    Swedish,
    Thai,
    Turkish,
    Ukrainian,
    Vietnamese,
    ChineseSimplified,
    ChineseTraditional,
    Unknown,
}

public static class SupportedLanguagePrototype
{
    /// <summary>Nothing for a number that is no supported language.</summary>
    public static Translator? CreateTranslator(this SupportedLanguage language) => language switch
    {
        SupportedLanguage.EN => new EN(),
        SupportedLanguage.FR => new FR(),
        SupportedLanguage.DE => new DE(),
        SupportedLanguage.IT => new IT(),
        SupportedLanguage.JP => new JP(),
        SupportedLanguage.KR => new KR(),
        SupportedLanguage.RU => new RU(),
        SupportedLanguage.ES => new ES(),
        SupportedLanguage.CH => new CH(),
        SupportedLanguage.CH_TW => new CH_TW(),
        _ => null,
    };

    public static List<int> ToIntArray() => [.. Enum.GetValues<SupportedLanguage>().Select(static language => (int)language)];
}
