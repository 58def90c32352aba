using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>What every question about A/B tests tells of the player.</summary>
public abstract record BaseRequest
{
    [JsonProperty("appId")]
    public string? AppID { get; init; } = QVApp.AppID;

    [JsonProperty("appVersion")]
    public string? AppVersion { get; init; } = QVApp.AppVersion;

    [JsonProperty("platform")]
    public string? Platform { get; init; } = QVApp.PlatformStr;

    [JsonProperty("userId")]
    public required string UserID { get; init; }
}

/// <summary>Is there a test for this player?</summary>
public sealed record RegisterRequest : BaseRequest
{
    [JsonProperty("type")]
    public required string UserType { get; init; }
}

/// <summary>The player takes part, or does not.</summary>
public sealed record NotifyStatusRequest : BaseRequest
{
    [JsonIgnore]
    public required string TestKey { get; init; }

    [JsonProperty("testInstanceStatus")]
    public required string TestInstanceStatus { get; init; }

    [JsonProperty("reason")]
    public string? Reason { get; init; }
}

/// <summary>Does the test still run?</summary>
public sealed record GetTestStatusRequest : BaseRequest
{
    [JsonIgnore]
    public required string TestKey { get; init; }
}
