using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>What every request to the compliance server says.</summary>
public abstract class ComplianceRESTRequest : QVRESTBaseRequest
{
    /// <summary>The system's language as an English word.</summary>
    [JsonProperty("language")]
    public string? Language { get; set; }

    public override bool Validate() => base.Validate() && !string.IsNullOrEmpty(Language);
}

/// <summary>The same with the device's locale ("en_US").</summary>
public abstract class LocalizedRESTRequest : ComplianceRESTRequest
{
    [JsonProperty("locale")]
    public string? Locale { get; set; }

    public override bool Validate() => base.Validate() && !string.IsNullOrEmpty(Locale);
}

/// <summary>The same with the player's address.</summary>
public abstract class EmailRESTRequest : ComplianceRESTRequest
{
    [JsonProperty("email")]
    public string? Email { get; set; }

    public override bool Validate() => base.Validate() && !string.IsNullOrEmpty(Email);
}

public sealed class AcceptToSRESTRequest : ComplianceRESTRequest;

public sealed class AcceptConsentRESTRequest : LocalizedRESTRequest;

public sealed class DenyConsentRESTRequest : LocalizedRESTRequest;

public sealed class CCPAStatusRESTRequest : ComplianceRESTRequest;

public sealed class CCPAStatusAdjustRESTRequest : ComplianceRESTRequest
{
    [JsonProperty("idfa")]
    public string? IDFA { get; set; }

    public override bool Validate() => base.Validate() && !string.IsNullOrEmpty(IDFA);
}

public sealed class ShowPersonalDataRequestRESTRequest : EmailRESTRequest;

public sealed class VerifyEmailForShowPersonalDataRESTRequest : EmailRESTRequest
{
    [JsonProperty("emailVerificationCode")]
    public string? EmailVerificationCode { get; set; }

    public override bool Validate() => base.Validate() && !string.IsNullOrEmpty(EmailVerificationCode);
}

public sealed class DeletePersonalDataRequestRESTRequest : LocalizedRESTRequest
{
    [JsonProperty("tosStatus")]
    public bool ToSStatus { get; set; }

    /// <summary>Null when the player was never asked.</summary>
    [JsonProperty("gdprStatus")]
    public bool? GDPRStatus { get; set; }
}

public sealed class GetUserDataRESTRequest : EmailRESTRequest;

public sealed class GetLastAmendedLegalRESTRequest : ComplianceRESTRequest;

/// <summary>Requests for texts repeat their signature.</summary>
public abstract class TextRESTRequest : ComplianceRESTRequest
{
    [JsonProperty("hash")]
    public string? Hash { get; set; }
}

public sealed class GetTextRESTRequest : TextRESTRequest
{
    [JsonProperty("textKey")]
    public string? TextKey { get; set; }

    public override bool Validate() => base.Validate() && !string.IsNullOrEmpty(TextKey);
}

public sealed class GetLanguageContentRESTRequest : TextRESTRequest;

/// <summary>The parameters of <see cref="IComplianceAPIAdapter.PostStatusToServer"/>.</summary>
public sealed record RequestParameter(
    string userId, string appId, string appVersion, string platform, long requestTimestamp, string sdkVersion, string hash, string language);
