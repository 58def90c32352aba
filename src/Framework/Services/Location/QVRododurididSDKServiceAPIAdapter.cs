namespace Quorvel.Framework;

public interface IRododurididSDKServiceAPIAdapter
{
    Task<GetPublicIPRESTResponse> GetPublicIP();
}

/// <summary>The same question for code that lives off the main thread. Nothing uses it yet.</summary>
public sealed class QVRododurididSDKServiceAPIAdapter : IRododurididSDKServiceAPIAdapter
{
    private readonly IHttpAdapterAsync httpAdapter =
        new HttpAdapterAsyncImpl(Backend.Current, QVRododurididSDKServiceAPIWebAdapter.APIConsts.HTTP_TIMEOUT);

    public async Task<GetPublicIPRESTResponse> GetPublicIP()
    {
        try
        {
            var isServed = CoreAppHelper.QVApp.Environment is QVEnvironment.STAGING or QVEnvironment.PRODUCTION;
            var endpoint = isServed ? QVRododurididSDKServiceAPIWebAdapter.APIConsts.Endpoint : "";
            using var reply = await httpAdapter.Get(endpoint + QVRododurididSDKServiceAPIWebAdapter.APIConsts.ENDPOINT__GET_PUBLIC_IP).ConfigureAwait(false);
            reply.EnsureSuccessStatusCode();
            return QVJson.Deserialize<GetPublicIPRESTResponse>(await reply.Content.ReadAsStringAsync().ConfigureAwait(false))
                ?? throw new InvalidDataException("The address server answered nothing");
        }
        catch (Exception exception) when (exception is not QVException)
        {
            throw QVExceptionHelper.CreateException(QVCoreErrors.SERVICE_SDK_COMM_ADAPTER_ERROR, exception);
        }
    }
}

/// <summary>For tests of callers.</summary>
public sealed class MockRododurididSDKServiceAPIAdapter : IRododurididSDKServiceAPIAdapter
{
    public Task<GetPublicIPRESTResponse> GetPublicIP() => Task.FromResult(new GetPublicIPRESTResponse { IPAddress = "0.0.0.0" });
}
