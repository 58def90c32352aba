using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>What every answer of the maker's servers has.</summary>
public abstract class QVRESTBaseResponse : QVObj
{
    protected QVRESTBaseResponse() { }

    protected QVRESTBaseResponse(string? i_header, string i_status, string? i_rawResponse)
    {
        Header = i_header;
        Status = i_status;
        RawResponse = i_rawResponse;
    }

    /// <summary>The server's time, in seconds since 1970.</summary>
    [JsonProperty("responseTimestamp")]
    public long ResponseTimestamp { get; set; }

    /// <summary>The server's signature.</summary>
    [JsonProperty("header")]
    public string? Header { get; set; }

    [JsonProperty("status")]
    public string? Status { get; set; }

    [JsonProperty("responseCode")]
    public int? ResponseCode { get; set; }

    [JsonIgnore]
    public string? ResolvedResponseCode { get; set; }

    /// <summary>The text as it arrived.</summary>
    [JsonIgnore]
    public string? RawResponse { get; set; }

    public override bool Validate() => !string.IsNullOrEmpty(Status);

    /// <summary>The text that the signature covers; empty when the server does not sign this answer.</summary>
    public abstract string? CreateValidationString(string i_sharedS);
}

public sealed class QVRESTErrorResponse : QVRESTBaseResponse
{
    public QVRESTErrorResponse() { }

    public QVRESTErrorResponse(int i_errorCode, string i_errorMessage, string? i_additionalPayload, string? i_header, string? i_rawResponse)
        : base(i_header, QVRESTConsts.PAYLOAD_KEY__RESPONSE_STATUS__ERROR, i_rawResponse)
    {
        ErrorCode = i_errorCode;
        ErrorMessage = i_errorMessage;
        AdditionalPayload = i_additionalPayload;
    }

    [JsonProperty("errorCode")]
    public int ErrorCode { get; set; }

    [JsonProperty("errorMessage")]
    public string? ErrorMessage { get; set; }

    [JsonProperty("additionalPayload")]
    public string? AdditionalPayload { get; set; }

    public override bool Validate() => base.Validate() && ErrorCode >= 0 && !string.IsNullOrEmpty(ErrorMessage);

    /// <summary>Errors are not signed, so none ever passes for a signed answer.</summary>
    public override string? CreateValidationString(string i_sharedS) => null;
}
