using Newtonsoft.Json;

namespace Quorvel.Framework;

public static class OFACIntegrationServiceConsts
{
    public const string SDK_VERSION = "0.5.1";
    public const string SERVICE_MODULE_NAME = "OFAC-API";
    public const double DEFAULT_REFRESH_CLIENT_OFAC_STATUS_INTERVAL_SECONDS = 600;
    public const string MALFORMED_RESPONSE = "MALFORMED_RESPONSE";

    /// <summary>What the game hears.</summary>
    public static class CLIENT_OFAC_STATE
    {
        public const string ENABLED = "enabled";
        public const string BLOCKED = "blocked";
        public const string ERROR = "error";
    }

    /// <summary>What the risk server says.</summary>
    public static class ORVANTA_OFAC_ACTIONS
    {
        public const string SCREEN = "screen";
        public const string REJECT = "reject";
        public const string UNKNOWN = "unknown";
    }
}

public sealed class CheckIPRequest
{
    public string? IP { get; set; }
}

public sealed class CheckIPResponse : QVRESTBaseResponse
{
    public bool ResponseStatus { get; set; }

    public string? Action { get; set; }

    public string? Reason { get; set; }

    public string? Detail { get; set; }

    [JsonIgnore]
    public string ClientOFACStatus => Action switch
    {
        null or "" or OFACIntegrationServiceConsts.ORVANTA_OFAC_ACTIONS.SCREEN => OFACIntegrationServiceConsts.CLIENT_OFAC_STATE.ENABLED,
        OFACIntegrationServiceConsts.ORVANTA_OFAC_ACTIONS.REJECT => OFACIntegrationServiceConsts.CLIENT_OFAC_STATE.BLOCKED,
        _ => OFACIntegrationServiceConsts.CLIENT_OFAC_STATE.ERROR,
    };

    public override bool Validate() => base.Validate() && !string.IsNullOrEmpty(Action);

    public override string? CreateValidationString(string i_sharedS) => null;
}

/// <summary>The risk server's answer, which it does not sign.</summary>
public sealed class OrvantaOFACResponse : QVRESTBaseResponse
{
    [JsonProperty("success")]
    public bool Success { get; set; }

    [JsonProperty("prob_cb")]
    public string? ProbCB { get; set; }

    [JsonProperty("action")]
    public string? Action { get; set; }

    [JsonProperty("reason")]
    public string? Reason { get; set; }

    [JsonProperty("error")]
    public string? Error { get; set; }

    public override string? CreateValidationString(string i_sharedS) => null;
}
