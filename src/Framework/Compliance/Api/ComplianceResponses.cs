using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quorvel.Framework;

/// <summary>A reply with the player's record on the server.</summary>
public abstract class UserDataRESTResponse : QVRESTBaseResponse
{
    private static readonly string[] Required = ["appId", "appVersion", "language", "platform", "sdkVersion", "userId"];

    [JsonProperty("userdata")]
    public Dictionary<string, JToken?>? userdata { get; set; }

    public override bool Validate() => base.Validate() && userdata is { Count: > 0 } && Required.All(userdata.ContainsKey);

    public override string? CreateValidationString(string i_sharedS) => userdata is not { Count: > 0 } ? null
        : $"{Value("appId")}-{Value("appVersion")}-{Value("language")}-{Value("platform")}-{ResponseTimestamp}-{Value("sdkVersion")}-{Value("userId")}-{i_sharedS}";

    /// <summary>The text of one entry, or nothing.</summary>
    public string? Value(string key) => userdata?.GetValueOrDefault(key).AsText();
}

public sealed class AcceptToSRESTResponse : UserDataRESTResponse;

public sealed class AcceptConsentRESTResponse : UserDataRESTResponse;

public sealed class DenyConsentRESTResponse : UserDataRESTResponse;

/// <summary>No operation answers with it: both answers about the sale of data come as those about consent.</summary>
public sealed class CCPAStatusRESTResponse : UserDataRESTResponse;

public sealed class ShowPersonalDataRequestRESTResponse : UserDataRESTResponse;

public sealed class VerifyEmailForShowPersonalDataRESTResponse : UserDataRESTResponse;

public sealed class DeletePersonalDataRequestRESTResponse : UserDataRESTResponse;

public sealed class GetUserDataRESTResponse : UserDataRESTResponse;

public sealed class GetLastAmendedLegalRESTResponse : QVRESTBaseResponse
{
    /// <summary>When the legal texts last changed, in seconds since 1970.</summary>
    [JsonProperty("version")]
    public string? Version { get; set; }

    public override string CreateValidationString(string i_sharedS) => $"{Version}-{i_sharedS}";
}

public sealed class GetTextRESTResponse : QVRESTBaseResponse
{
    [JsonProperty("language")]
    public string? Language { get; set; }

    [JsonProperty("textKey")]
    public string? TextKey { get; set; }

    [JsonProperty("textValue")]
    public string? TextValue { get; set; }

    public override bool Validate() =>
        base.Validate() && !string.IsNullOrEmpty(Language) && !string.IsNullOrEmpty(TextKey) && !string.IsNullOrEmpty(TextValue);

    public override string CreateValidationString(string i_sharedS) => $"{Language}-{TextKey}-{TextValue}-{ResponseTimestamp}-{i_sharedS}";
}

public sealed class GetLanguageContentRESTResponse : QVRESTBaseResponse
{
    /// <summary>All texts of a language, as an object or as a text that holds one.</summary>
    [JsonProperty("languageText")]
    public JToken? LanguageText { get; set; }

    [JsonIgnore]
    public string? LanguageTextStr => field ??= LanguageText.AsText();

    [JsonIgnore]
    public Dictionary<string, string>? LanguageTextDict =>
        field ??= LanguageTextStr is { } text ? QVJson.Deserialize<Dictionary<string, string>>(text) : null;

    public override bool Validate() => base.Validate() && LanguageText != null;

    public override string CreateValidationString(string i_sharedS) => $"{LanguageTextStr}-{ResponseTimestamp}-{i_sharedS}";
}

internal static class TokenExtensions
{
    /// <summary>A text without its quotes, any other value as its JSON.</summary>
    public static string? AsText(this JToken? token) => token switch
    {
        null or { Type: JTokenType.Null } => null,
        { Type: JTokenType.String } => (string?)token,
        _ => token.ToString(Formatting.None),
    };
}
