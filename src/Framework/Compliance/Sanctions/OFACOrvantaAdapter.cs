namespace Quorvel.Framework;

public interface IOFACAdapter
{
    Task<CheckIPResponse> CheckIP(CheckIPRequest i_request);
}

/// <summary>The same question for code that lives off the main thread. Nothing uses it yet.</summary>
public sealed class OFACOrvantaAdapter : IOFACAdapter
{
    private const float HttpTimeout = 5;

    private readonly IHttpAdapterAsync httpAdapter = new HttpAdapterAsyncImpl(Backend.Current, HttpTimeout);

    public async Task<CheckIPResponse> CheckIP(CheckIPRequest i_request)
    {
        try
        {
            var isServed = CoreAppHelper.QVApp.Environment is QVEnvironment.STAGING or QVEnvironment.PRODUCTION;
            var path = OFACOrvantaAPIWebAdapter.attachGetParamsToURL(OFACOrvantaAPIWebAdapter.Path, i_request.IP ?? "");
            using var reply = await httpAdapter.Get((isServed ? Backend.Current.AddressOf("risk") : "") + path).ConfigureAwait(false);
            reply.EnsureSuccessStatusCode();
            var text = await reply.Content.ReadAsStringAsync().ConfigureAwait(false);
            return QVRESTUtils.Read<OrvantaOFACResponse>(text) is { } response
                ? OFACOrvantaAPIWebAdapter.Translate(response)
                : Failed("Response object is null.");
        }
        catch (Exception exception)
        {
            return Failed(exception.Message);
        }
    }

    private static CheckIPResponse Failed(string detail) => new()
    {
        Status = "error",
        Action = OFACIntegrationServiceConsts.ORVANTA_OFAC_ACTIONS.UNKNOWN,
        Reason = OFACIntegrationServiceConsts.MALFORMED_RESPONSE,
        Detail = detail,
    };
}
