namespace Quorvel.Framework;

/// <summary>Each language has its class. Which of them is in use says <see cref="Translator.Instance"/>.</summary>
public sealed class EN() : Translator(SupportedLanguage.EN);

public sealed class FR() : Translator(SupportedLanguage.FR);

public sealed class DE() : Translator(SupportedLanguage.DE);

public sealed class IT() : Translator(SupportedLanguage.IT);

public sealed class JP() : Translator(SupportedLanguage.JP, needsCustomFont: true);

public sealed class KR() : Translator(SupportedLanguage.KR, needsCustomFont: true);

public sealed class RU() : Translator(SupportedLanguage.RU, needsCustomFont: true);

public sealed class ES() : Translator(SupportedLanguage.ES);

public sealed class CH() : Translator(SupportedLanguage.CH, needsCustomFont: true);

public sealed class CH_TW() : Translator(SupportedLanguage.CH_TW, needsCustomFont: true);
