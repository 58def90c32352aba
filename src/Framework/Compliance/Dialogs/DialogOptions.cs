namespace Quorvel.Framework;

/// <summary>What a dialog may be told when it is shown. Each reads its own, and a missing one means no.</summary>
public enum DialogOptions
{
    /// <summary>True: the consent dialog has two answers. False: it has a switch.</summary>
    SHOW_WITH_ALLOW_DENY = 0,
    EXISTING_PLAYER_FIRST_TIME_AFTER_ORVANTA = 1,
    SKIP_CCPA_CONSENT = 2,
    SKIP_GDPR_CONSENT = 3,

    /// <summary>The address that the code went to.</summary>
    CONFIRMATION_EMAIL = 4,
    SHOW_ENTER_EMAIL_ERROR = 5,
    GDPR_CONSENT_STATUS = 6,
    CCPA_CONSENT_STATUS = 7,
    CONNECTION_ERROR = 8,
    IS_LEGAL_AMENDED_SINCE_CLIENT_ACCEPTS = 9,
}

public static class DialogOptionsExtensions
{
    /// <summary>The option's value, or the type's default when there is none.</summary>
    public static T? Get<T>(this IReadOnlyDictionary<DialogOptions, object?>? options, DialogOptions option) =>
        options?.GetValueOrDefault(option) is T value ? value : default;
}
