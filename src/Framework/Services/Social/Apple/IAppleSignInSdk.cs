namespace Quorvel.Framework;

public enum CredentialState
{
    Revoked,
    Authorized,
    NotFound,
    Transferred,
}

public enum AppleErrorCode
{
    Unknown = 1000,
    Canceled = 1001,
    InvalidResponse = 1002,
    NotHandled = 1003,
    Failed = 1004,
}

/// <param name="NameParts">Prefix, given, middle and family name, suffix; absent ones are empty.</param>
public sealed record AppleCredential(string User, IReadOnlyList<string> NameParts, string? Email);

/// <summary>The sign-in with an Apple ID as the framework needs it. Answers wait until <see cref="Deliver"/>.</summary>
public interface IAppleSignInSdk
{
    event Action? CredentialsRevoked;

    bool IsSupported { get; }

    /// <summary>With what the player has agreed to before.</summary>
    void QuickLogin(Action<AppleCredential> success, Action<AppleErrorCode> failure);

    /// <summary>Asks the player, for the name and the mail address too.</summary>
    void LoginWithAppleId(Action<AppleCredential> success, Action<AppleErrorCode> failure);

    void GetCredentialState(string userId, Action<CredentialState> success, Action<AppleErrorCode> failure);

    void Deliver();
}
