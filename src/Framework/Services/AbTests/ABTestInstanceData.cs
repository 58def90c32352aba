using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quorvel.Framework;

/// <summary>The player's place in an A/B test, as the server sends it and the game keeps it. Times are seconds since 1970, as text.</summary>
public sealed record ABTestInstanceData
{
    [JsonProperty("testKey")]
    public string? TestKey { get; set; }

    [JsonProperty("variantKey")]
    public string? VariantKey { get; set; }

    [JsonProperty("variantData")]
    public JObject? VariantData { get; set; }

    [JsonProperty("testStatus")]
    public string? TestStatus { get; set; }

    [JsonProperty("registerTimestamp")]
    public string? RegisterTimestamp { get; set; }

    [JsonProperty("leaveTimestamp")]
    public string? LeaveTimestamp { get; set; }

    [JsonProperty("startDate")]
    public string? TestStartTimestamp { get; set; }

    [JsonProperty("endDate")]
    public string? TestEndTimestamp { get; set; }

    [JsonProperty("testInstanceStatus")]
    public string? TestInstanceStatus { get; set; }

    [JsonProperty("registerAppVersion")]
    public string? RegisterAppVersion { get; set; }

    [JsonProperty("registerBuildNumber")]
    public string? RegisterBuildNumber { get; set; }

    /// <summary>Names the game's own part in the test.</summary>
    [JsonProperty("testSlug")]
    public string? TestSlug { get; set; }

    [JsonIgnore]
    public string? VariandDataAsStr => VariantData?.ToString(Formatting.None);

    [JsonIgnore]
    public Dictionary<string, object?>? VariandDataAsDict => VariantData?.ToObject<Dictionary<string, object?>>();
}
