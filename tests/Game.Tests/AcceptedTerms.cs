using Quorvel.Framework;

namespace Hollowmarch.Game.Tests;

/// <summary>For whoever starts the game to see something else than the privacy notice.</summary>
internal static class AcceptedTerms
{
    /// <summary>As if the player had accepted the terms long ago, and the servers knew. Needs a host, and comes before the game.</summary>
    public static void Store()
    {
        var settings = new PreferencesAdapter();
        settings.SetBool("data_policy_terms_of_services_status", true);
        settings.SetBool("terms_of_services_status_synced", true);
        settings.SetString("data_policy_original_locale", AppSettings.CurrentLocale);
        settings.SetString("accepted_legal_versions", $"[\"{StandInCompliance.PagesVersion}\"]");
        // The start then does not wait for news about them.
        settings.SetBool("legal_version_synced_with_server_once", false);
    }
}
