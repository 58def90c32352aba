using System.Net.NetworkInformation;

namespace Hollowmarch.Engine;

/// <summary>Knows how the machine is connected. Asking the system takes a while, so it is asked again only after a change.</summary>
internal static class NetworkWatch
{
    private static volatile Lazy<NetworkState> state = new(Ask);

    static NetworkWatch() => NetworkChange.NetworkAddressChanged += static (_, _) => state = new(Ask);

    public static NetworkState State => state.Value;

    private static NetworkState Ask()
    {
        try
        {
            var ways = NetworkInterface.GetAllNetworkInterfaces().Where(LeadsOut).Select(static way => way.NetworkInterfaceType).ToList();
            return ways.Count == 0 ? NetworkState.None : ways.TrueForAll(IsCarrier) ? NetworkState.Carrier : NetworkState.Local;
        }
        catch (NetworkInformationException exception)
        {
            Log.Warning($"The system does not tell how it is connected: {exception.Message}");
            return NetworkState.Local;
        }
    }

    private static bool LeadsOut(NetworkInterface way) =>
        way.OperationalStatus is OperationalStatus.Up or OperationalStatus.Unknown
        && way.NetworkInterfaceType != NetworkInterfaceType.Loopback
        && way.GetIPProperties().GatewayAddresses.Count > 0;

    private static bool IsCarrier(NetworkInterfaceType type) =>
        type is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2 or NetworkInterfaceType.Ppp;
}
