using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>What every request to the maker's servers says about the game and its player.</summary>
public abstract class QVRESTBaseRequest : QVObj
{
    protected QVRESTBaseRequest() => RequestTimestamp = TimeUtils.GetEpochTimestamp();

    protected QVRESTBaseRequest(string appId, string appVersion, string userId, string platform, string segments) : this()
    {
        AppID = appId;
        AppVersion = appVersion;
        UserID = userId;
        Platform = platform;
        Segments = segments;
    }

    [JsonProperty("requestTimestamp")]
    public long RequestTimestamp { get; set; }

    /// <summary>The signature, where the service asks for one.</summary>
    [JsonProperty("header")]
    public string? Header { get; set; }

    [JsonProperty("appId")]
    public string? AppID { get; set; }

    [JsonProperty("appVersion")]
    public string? AppVersion { get; set; }

    [JsonProperty("userId")]
    public string? UserID { get; set; }

    [JsonProperty("platform")]
    public string? Platform { get; set; }

    [JsonProperty("segments")]
    public string? Segments { get; set; }

    /// <summary>The version of the service module that asks.</summary>
    [JsonProperty("sdkVersion")]
    public string? SDKVersion { get; set; }

    public override bool Validate() =>
        !string.IsNullOrEmpty(AppID)
        && !string.IsNullOrEmpty(AppVersion)
        && !string.IsNullOrEmpty(UserID)
        && !string.IsNullOrEmpty(Platform)
        && !string.IsNullOrEmpty(SDKVersion);
}
