namespace Quorvel.Framework;

/// <summary>What the player has answered, and what of it the server knows.</summary>
internal sealed class ComplianceStore(IPersistencyService persistency)
{
    public bool TermsAccepted
    {
        get => persistency.GetBool("data_policy_terms_of_services_status", false);
        set => persistency.SetBool("data_policy_terms_of_services_status", value, flush: true);
    }

    public bool TermsSynced
    {
        get => persistency.GetBool("terms_of_services_status_synced", false);
        set => persistency.SetBool("terms_of_services_status_synced", value, flush: true);
    }

    public ConsentStatus GDPRStatus
    {
        get => (ConsentStatus)persistency.GetInt("data_policy_consent_status", 0);
        set
        {
            GDPRChoices++;
            persistency.SetInt("data_policy_consent_status", (int)value, flush: true);
        }
    }

    /// <summary>Counts the choices since the start. An answer of the server may be about an older one.</summary>
    public int GDPRChoices { get; private set; }

    public bool GDPRSynced
    {
        get => persistency.GetBool("consent_status_synced", false);
        set => persistency.SetBool("consent_status_synced", value, flush: true);
    }

    /// <summary>The player has answered the consent dialog of the start.</summary>
    public bool ConsentShowedOnce
    {
        get => persistency.GetBool("data_policy_consent_showed_once", false);
        set => persistency.SetBool("data_policy_consent_showed_once", value);
    }

    public ConsentStatus CCPAStatus
    {
        get => (ConsentStatus)persistency.GetInt("ccpa_status", 0);
        set
        {
            CCPAChoices++;
            persistency.SetInt("ccpa_status", (int)value, flush: true);
        }
    }

    /// <summary>Counts the choices since the start. An answer of the server may be about an older one.</summary>
    public int CCPAChoices { get; private set; }

    public bool CCPASynced
    {
        get => persistency.GetBool("ccpa_status_synced", false);
        set => persistency.SetBool("ccpa_status_synced", value, flush: true);
    }

    public bool CCPAAdjustSynced
    {
        get => persistency.GetBool("ccpa_status_adjust_synced", false);
        set => persistency.SetBool("ccpa_status_adjust_synced", value, flush: true);
    }

    /// <summary>Moments at which accepted legal texts were published, as texts.</summary>
    public List<string> AcceptedLegalVersions
    {
        get => persistency.GetRecord<List<string>>("accepted_legal_versions") ?? [];
        set => persistency.SetRecord("accepted_legal_versions", value);
    }

    public bool LegalVersionSyncedOnce
    {
        get => persistency.GetBool("legal_version_synced_with_server_once", false);
        set => persistency.SetBool("legal_version_synced_with_server_once", value, flush: true);
    }

    /// <summary>The locale at the last start; empty for players from before it was kept.</summary>
    public string OriginalLocale
    {
        get => persistency.GetString("data_policy_original_locale", "") ?? "";
        set => persistency.SetString("data_policy_original_locale", value);
    }

    public string LastLocale
    {
        get => persistency.GetString("data_policy_last_locale", "") ?? "";
        set => persistency.SetString("data_policy_last_locale", value);
    }

    /// <summary>The list of ad networks that the player has consented to.</summary>
    public string LastReadAdNetworkList
    {
        get => persistency.GetString("consent_last_read_ad_network_list", "") ?? "";
        set => persistency.SetString("consent_last_read_ad_network_list", value);
    }

    /// <summary>The application's version whose list has been compared already.</summary>
    public string LastControlledAppVersion
    {
        get => persistency.GetString("consent_last_controlled_app_version_network_list", "") ?? "";
        set => persistency.SetString("consent_last_controlled_app_version_network_list", value);
    }

    public void PersistData() => persistency.PersistData();
}
