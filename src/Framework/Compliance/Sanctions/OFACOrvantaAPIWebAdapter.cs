using System.Security.Cryptography;
using System.Text;

namespace Quorvel.Framework;

public interface IOFACOrvantaAPIWebAdapter
{
    void CheckIP(CheckIPRequest i_request, QVRESTConsts.InternalAPISuccessHandler<CheckIPResponse> i_successHandler, QVRESTConsts.InternalAPIErrorHandler i_errorHandler);
}

/// <summary>Asks the risk server about an address, in a message signed with a key that both know.</summary>
public sealed class OFACOrvantaAPIWebAdapter(bool disableResponseValidationForAdapterFlag = false)
    : AbstractQVRESTAdapter(EnvironmentUrls, "", disableResponseValidationForAdapterFlag), IOFACOrvantaAPIWebAdapter
{
    public const string Path = "/riskservice/riskservice";

    private const string Client = "quorvel";
    private const float HttpTimeout = 5;

    protected override IHttpAdapter httpAdapter { get; } =
        new HttpAdapterWebRequestImpl(new CoroutineContollerImpl(), HttpTimeout, Backend.Current.Client);

    protected override string serviceModuleName => OFACIntegrationServiceConsts.SERVICE_MODULE_NAME;

    protected override string sdkVersion => OFACIntegrationServiceConsts.SDK_VERSION;

    private static Dictionary<QVEnvironment, string> EnvironmentUrls
    {
        get
        {
            var address = Backend.Current.AddressOf("risk");
            return new() { [QVEnvironment.UNKNWON] = address, [QVEnvironment.STAGING] = address, [QVEnvironment.PRODUCTION] = address };
        }
    }

    public void CheckIP(CheckIPRequest i_request, QVRESTConsts.InternalAPISuccessHandler<CheckIPResponse> i_successHandler, QVRESTConsts.InternalAPIErrorHandler i_errorHandler) =>
        DoHttpAdapterGET<OrvantaOFACResponse>(attachGetParamsToURL(Path, i_request.IP ?? ""),
            (response, text) => i_successHandler(Translate(response), text), i_errorHandler, i_skipValidation: true);

    /// <summary>Message and signature are safe in an address as they are.</summary>
    internal static string attachGetParamsToURL(string path, string ip)
    {
        var message = ToBase64Url(Encoding.UTF8.GetBytes($"{{\"ip_address\": {QVJson.Serialize(ip)}}}"));
        return $"{path}?client={Client}&msg={message}&sig={Sign(message, Backend.Current.Secrets)}";
    }

    internal static string Sign(string message, Secrets secrets) => ToBase64Url(HMACSHA1.HashData(
        Encoding.UTF8.GetBytes(secrets.Get(Secrets.Risk)), Encoding.UTF8.GetBytes(message)));

    internal static CheckIPResponse Translate(OrvantaOFACResponse response) => new()
    {
        Status = response.Success ? "ok" : "error",
        ResponseStatus = response.Success,
        Action = response.Success ? response.Action : OFACIntegrationServiceConsts.ORVANTA_OFAC_ACTIONS.UNKNOWN,
        Reason = response.Success ? response.Reason : response.Error,
    };

    private static string ToBase64Url(byte[] bytes) => System.Buffers.Text.Base64Url.EncodeToString(bytes);
}
