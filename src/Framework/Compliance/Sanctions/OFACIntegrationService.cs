using CLIENT_OFAC_STATE = Quorvel.Framework.OFACIntegrationServiceConsts.CLIENT_OFAC_STATE;

namespace Quorvel.Framework;

/// <summary>Tells whether somebody at the player's address may be sold anything. What cannot be found out is no reason to refuse.</summary>
public interface IOFACIntegrationService : IService
{
    /// <param name="i_successCallback">Gets "enabled", "blocked" or "error".</param>
    void CheckIP(string i_ipToCheck, Action<string> i_successCallback, Action i_errorCallback);

    /// <summary>The player's own address; the answer is good for ten minutes.</summary>
    /// <param name="i_successCallback">Gets "enabled" or "blocked".</param>
    void CheckStatusForClient(Action<string> i_successCallback, Action i_errorCallback);
}

public sealed class OFACIntegrationService(IQVTime? time = null) : AbstractService, IOFACIntegrationService
{
    [ServiceDependency(typeof(IRododurididSDKService))]
    private readonly IRododurididSDKService rododurididSdkService = null!;

    [ServiceDependency(typeof(IAnalyticsService))]
    private readonly IAnalyticsService analyticsService = null!;

    private readonly IQVTime qvTime = time ?? new QVTime();
    private IOFACOrvantaAPIWebAdapter adapter = null!;
    private string internalOFACStatus = "";
    private double remoteLastCalledTime;

    private bool IsFresh => internalOFACStatus is not ("" or CLIENT_OFAC_STATE.ERROR)
        && qvTime.GetRealtimeSinceStartup() - remoteLastCalledTime <= OFACIntegrationServiceConsts.DEFAULT_REFRESH_CLIENT_OFAC_STATUS_INTERVAL_SECONDS;

    public override void Awake() => adapter = new OFACOrvantaAPIWebAdapter();

    public override void Start() =>
        CheckStatusForClient(status => logger.Debug($"OFAC Orvanta initial check result status: {status}"), static () => { });

    public void CheckIP(string i_ipToCheck, Action<string> i_successCallback, Action i_errorCallback)
    {
        try
        {
            adapter.CheckIP(new CheckIPRequest { IP = i_ipToCheck },
                (response, _) => i_successCallback(response.ClientOFACStatus), (_, _) => i_successCallback(CLIENT_OFAC_STATE.ERROR));
        }
        catch (Exception exception)
        {
            logger.Debug($"The address cannot be checked: {exception.Message}");
            i_errorCallback();
        }
    }

    public void CheckStatusForClient(Action<string> i_successCallback, Action i_errorCallback)
    {
        if (IsFresh)
        {
            i_successCallback(internalOFACStatus);
            return;
        }
        remoteLastCalledTime = qvTime.GetRealtimeSinceStartup();
        remoteCheckStatusForClient(i_successCallback);
    }

    private void remoteCheckStatusForClient(Action<string> i_successCallback)
    {
        rododurididSdkService.GetPublicIP(address => CheckIP(address, Answer, Fail), Fail);

        void Fail() => Answer(CLIENT_OFAC_STATE.ERROR);

        void Answer(string status)
        {
            internalOFACStatus = status;
            var answer = status == CLIENT_OFAC_STATE.ERROR ? CLIENT_OFAC_STATE.ENABLED : status;
            i_successCallback(answer);
            sendOFACStatusAnalyticsEvent(answer);
        }
    }

    private void sendOFACStatusAnalyticsEvent(string status)
    {
        try
        {
            analyticsService.TrackEvent("ofac_iap_status", new Dictionary<string, object?> { ["type"] = status });
        }
        catch (Exception exception)
        {
            logger.Debug($"An exception thrown during analyticsService.TrackEvent(\"ofac_iap_status\") -- exception: {exception.Message}");
        }
    }
}
