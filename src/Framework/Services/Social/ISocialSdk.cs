namespace Quorvel.Framework;

/// <summary>Proof that a player is logged in. The text is secret.</summary>
public sealed record SocialToken(string Text, string UserId, IReadOnlyList<string> Permissions);

public sealed record SocialLoginResult(bool IsCancelled, string? Error = null);

/// <param name="Text">JSON.</param>
public sealed record SocialAnswer(string? Error, string Text);

public sealed record SocialAppRequest(string Message, IReadOnlyList<string> To, IReadOnlyList<string> Filters, IReadOnlyList<string> ExcludeIds, string? Data);

public sealed record SocialAppRequestResult(bool IsCancelled, string? Error, IReadOnlyList<string> To);

/// <summary>
/// A social network as the framework needs it. Telephones have the network's own component for that; here it is
/// <see cref="LocalSocialSdk"/>. Every callback comes on the main thread, in a later frame.
/// </summary>
public interface ISocialSdk
{
    bool IsInitialized { get; }

    /// <summary>Nothing while nobody is logged in.</summary>
    SocialToken? CurrentToken { get; }

    /// <summary>How the network calls this game.</summary>
    string ApplicationId { get; }

    void Initialize(Action completed);

    void LogIn(IReadOnlyList<string> permissions, Action<SocialLoginResult> completed);

    void LogOut();

    /// <param name="form">Makes it a post.</param>
    void Request(string path, IReadOnlyDictionary<string, string>? form, Action<SocialAnswer> completed);

    void SendAppRequest(SocialAppRequest request, Action<SocialAppRequestResult> completed);

    /// <summary>What the network may do with the player's data; nothing named lifts all limits.</summary>
    void SetDataProcessingOptions(IReadOnlyList<string> options, int country = 0, int state = 0);
}
