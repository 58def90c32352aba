namespace Quorvel.Framework;

public static class RododurididSDKServiceConsts
{
    public const string SDK_VERSION = "0.5.1";
    public const string SERVICE_MODULE_NAME = "RODODURIDID-API";
}

/// <summary>Under which public address the player is seen, and where that is. Every call asks the server anew.</summary>
public interface IRododurididSDKService : IService
{
    /// <summary>Exactly one of the two is called.</summary>
    void GetPublicIP(Action<string> i_successCallback, Action i_errorCallback);

    /// <param name="i_successCallback">Gets address, country and location.</param>
    void GetPublicIPAndLocation(Action<string, string?, string?> i_successCallback, Action i_errorCallback);
}

public sealed class RododurididSDKService : AbstractService, IRododurididSDKService
{
    private IRododurididSDKServiceAPIWebAdapter adapter = null!;

    public override void Awake() => adapter = new QVRododurididSDKServiceAPIWebAdapter(false);

    public void GetPublicIP(Action<string> i_successCallback, Action i_errorCallback) => Ask<GetPublicIPRESTResponse>(
        adapter.GetPublicIP, nameof(GetPublicIP), static response => response.IPAddress,
        (_, address) => i_successCallback(address), i_errorCallback);

    public void GetPublicIPAndLocation(Action<string, string?, string?> i_successCallback, Action i_errorCallback) => Ask<GetPublicIPAndLocationRESTResponse>(
        adapter.GetPublicIPAndLocation, nameof(GetPublicIPAndLocation), static response => response.IPAddress,
        (response, address) => i_successCallback(address, response.Country, response.Location), i_errorCallback);

    private void Ask<T>(Action<QVRESTConsts.InternalAPISuccessHandler<T>, QVRESTConsts.InternalAPIErrorHandler> call, string name,
        Func<T, string?> addressOf, Action<T, string> onSuccess, Action onError) where T : QVRESTBaseResponse
    {
        try
        {
            call((response, _) =>
            {
                if (addressOf(response) is { Length: > 0 } address)
                    onSuccess(response, address);
                else
                    onError();
            }, (_, _) => onError());
        }
        catch (Exception exception)
        {
            logger.Debug($"An exception occured during adapter.{name} remote call [{exception.Message}]");
            onError();
        }
    }
}
