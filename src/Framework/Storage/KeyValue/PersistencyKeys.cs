namespace Quorvel.Framework;

/// <summary>
/// The keys of the store, so that no two owners collide, each with the one type that its values have. A key that stood under
/// two types would lose its value.
/// </summary>
public static class PersistencyKeys
{
    public static readonly IReadOnlyDictionary<string, Type> Types = new Dictionary<string, Type>
    {
        // The application and its player.
        ["rori/coreapp/versiontrackdata"] = typeof(string),
        ["userService_UserId"] = typeof(string),
        ["userService_DeviceId"] = typeof(string),
        ["rori/id/idmap"] = typeof(string),
        // Tests and attribution.
        ["rori/abservice/config"] = typeof(string),
        ["rori/abservice/abconfig"] = typeof(string),
        ["rori/abservice/abtest_history"] = typeof(string),
        ["AttributionSent"] = typeof(bool),
        // What the player has switched.
        ["music_muted"] = typeof(bool),
        ["effects_muted"] = typeof(bool),
        ["notification_enabled"] = typeof(bool),
        ["notification_active"] = typeof(bool),
        ["facebookBound"] = typeof(bool),
        ["appleBound"] = typeof(bool),
        // Privacy. The blank at the end belongs to the key.
        ["IS_CCPA_APPLIES_CORE"] = typeof(bool),
        ["INITIAL_CCPA_STATUS_LDU_SET "] = typeof(bool),
        ["data_policy_terms_of_services_status"] = typeof(bool),
        ["terms_of_services_status_synced"] = typeof(bool),
        ["data_policy_consent_status"] = typeof(int),
        ["consent_status_synced"] = typeof(bool),
        ["data_policy_consent_showed_once"] = typeof(bool),
        ["ccpa_status"] = typeof(int),
        ["ccpa_status_synced"] = typeof(bool),
        ["ccpa_status_adjust_synced"] = typeof(bool),
        ["accepted_legal_versions"] = typeof(string),
        ["legal_version_synced_with_server_once"] = typeof(bool),
        ["data_policy_original_locale"] = typeof(string),
        ["data_policy_last_locale"] = typeof(string),
        ["consent_last_read_ad_network_list"] = typeof(string),
        ["consent_last_controlled_app_version_network_list"] = typeof(string),
        // The game.
        ["content_ended"] = typeof(bool),
        ["tutorial_service_data"] = typeof(string),
        ["store_purchases"] = typeof(string),
    };
}
