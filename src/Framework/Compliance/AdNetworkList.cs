/*
 * Tells whether the game's list of ad networks differs from the one the player last saw.
 * isAdNetworksChanged compares the two and notes the app version once they match, which spares
 * later calls the comparison; setLastReadAdNetworks stores the current list as seen.
 */
namespace Quorvel.Framework;

/// <summary>With whom ads are shared. Another list of networks is another question to the player.</summary>
public sealed class AdNetworkList
{
    /// <summary>
    /// The list that HasSameNetworks compares.
    /// </summary>
    public List<string> localNetworkList = [];
    public List<string> partnerNetworkList = [];
    public List<string> mopubPartnerNetworkList = [];

    /// <summary>The same networks, in whatever order.</summary>
    public bool HasSameNetworks(AdNetworkList other) =>
        localNetworkList.Count == other.localNetworkList.Count && localNetworkList.TrueForAll(other.localNetworkList.Contains);
}

/// <summary>Compares the list that comes with the game with the one that the player has seen.</summary>
internal sealed class AdNetworks(ComplianceStore store, LogWriter logger)
{
    private const string Resource = "NetworkList";

    public bool isAdNetworksChanged()
    {
        var version = CoreAppHelper.QVApp.AppVersion ?? "";
        // An empty stored version means no check has passed yet, and must not match an app version
        // that is missing and so empty too.
        if (store.LastControlledAppVersion != "" && store.LastControlledAppVersion == version)
            return false;
        if (Resources.LoadText(Resource) is not { } current)
        {
            // Without a list there is nothing to ask about. No version is noted, so the next call
            // looks again.
            logger.Debug("[GDPR] Generated network list is null");
            return false;
        }
        if (store.LastReadAdNetworkList == "")
        {
            logger.Debug("[GDPR] Last read network list is empty");
            return true;
        }
        // The version is not noted here, so the answer stays true until setLastReadAdNetworks is
        // called.
        if (!Read(current).HasSameNetworks(Read(store.LastReadAdNetworkList)))
            return true;
        store.LastControlledAppVersion = version;
        return false;
    }

    public void setLastReadAdNetworks()
    {
        if (Resources.LoadText(Resource) is not { } current)
        {
            logger.Debug("[GDPR] Network list is null");
            return;
        }
        logger.Debug("[GDPR] Last read ad network list saved");
        store.LastReadAdNetworkList = current;
        store.LastControlledAppVersion = CoreAppHelper.QVApp.AppVersion ?? "";
    }

    private static AdNetworkList Read(string text) => JSONHelpers.Deserialize<AdNetworkList>(text) ?? new AdNetworkList();
}
