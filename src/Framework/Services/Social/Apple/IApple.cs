namespace Quorvel.Framework;

public enum AppleEvent
{
    LOGGED_IN,
    LOGGED_OUT,
    INIT_COMPLETE,
    APPLE_ADAPTER_ERROR,
    CREDENTIALS_REVOKED,
}

public sealed record AppleUser(string UserId, string Name, string? Email);

/// <summary>Signs the player in with an Apple ID.</summary>
public interface IApple : IService
{
    void Initialize();

    /// <param name="failure">Gets true when the player has cancelled.</param>
    void Login(Action? success, Action<bool>? failure);

    void Logout(Action? success, Action? failure);

    void GetIdCredentialState(Action<CredentialState>? success, Action? failure);

    bool IsBound();

    bool IsSupported();

    AppleUser? GetMe();

    void AddListener(AppleEvent eventType, Action listener);

    void RemoveListener(AppleEvent eventType, Action listener);
}
