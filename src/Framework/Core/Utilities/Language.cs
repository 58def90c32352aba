namespace Quorvel.Framework;

public enum Language
{
    NONE,
    DE,
    EN,
    ES,
    FR,
    IT,
    PT_BR,
    RU,
    TR,
}

public static class LanguageExtensions
{
    /// <summary>The language for the device's one, given as an English word; English for all others.</summary>
    public static Language ToLanguage(string deviceLanguage) => deviceLanguage switch
    {
        "German" => Language.DE,
        "Spanish" => Language.ES,
        "French" => Language.FR,
        "Italian" => Language.IT,
        "Portuguese" => Language.PT_BR,
        "Russian" => Language.RU,
        "Turkish" => Language.TR,
        _ => Language.EN,
    };

    /// <summary>What the language calls itself.</summary>
    public static string GetName(this Language language) => language switch
    {
        Language.DE => "Deutsch",
        Language.ES => "Español",
        Language.FR => "Français",
        Language.IT => "Italiano",
        Language.PT_BR => "Português (BR)",
        Language.RU => "русский язык",
        Language.TR => "Türkçe",
        _ => "English",
    };
}
