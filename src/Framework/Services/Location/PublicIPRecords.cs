using Newtonsoft.Json;

namespace Quorvel.Framework;

public sealed class GetPublicIPRESTRequest : QVRESTBaseRequest;

public sealed class GetPublicIPAndLocationRESTRequest : QVRESTBaseRequest;

public sealed class GetPublicIPRESTResponse : QVRESTBaseResponse
{
    [JsonProperty("ipAddress")]
    public string? IPAddress { get; set; }

    public override string CreateValidationString(string i_sharedS) => $"{ResponseTimestamp}-{IPAddress}-{i_sharedS}";
}

public sealed class GetPublicIPAndLocationRESTResponse : QVRESTBaseResponse
{
    [JsonProperty("ipAddress")]
    public string? IPAddress { get; set; }

    [JsonProperty("country")]
    public string? Country { get; set; }

    [JsonProperty("city")]
    public string? City { get; set; }

    [JsonProperty("location")]
    public string? Location { get; set; }

    public override string CreateValidationString(string i_sharedS) =>
        $"{ResponseTimestamp}-{IPAddress}-{Country}-{City}-{Location}-{i_sharedS}";
}
