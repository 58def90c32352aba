using Newtonsoft.Json;

namespace Quorvel.Framework;

public abstract record BaseResponse
{
    [JsonProperty("status")]
    public string? ResponseStatus { get; init; }
}

public sealed record ErrorResponse : BaseResponse
{
    [JsonProperty("errorCode")]
    public int ErrorCode { get; init; }

    [JsonProperty("errorMessage")]
    public string? ErrorMessage { get; init; }
}

public sealed record RegisterResponse : BaseResponse
{
    /// <summary>Without a key when there is no test for the player.</summary>
    public ABTestInstanceData? TestData { get; init; }
}

public sealed record NotifyStatusResponse : BaseResponse
{
    [JsonProperty("testKey")]
    public string? TestKey { get; init; }

    [JsonProperty("testInstanceStatus")]
    public string? TestInstanceStatus { get; init; }
}

public sealed record GetTestStatusResponse : BaseResponse
{
    [JsonProperty("testStatus")]
    public string? TestStatus { get; init; }
}
