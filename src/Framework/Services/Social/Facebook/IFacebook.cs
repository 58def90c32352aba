namespace Quorvel.Framework;

public enum FacebookEvent
{
    LOGGED_IN,
    LOGGED_OUT,
    SCORE_UPDATE,
    INIT_COMPLETE,
    FACEBOOK_PROVIDER_ERROR,
}

public interface IFacebookScores
{
    ScoreImplementation fbScore { get; set; }
}

public interface IFacebookPictures
{
    PictureImplementation fbPicture { get; set; }
}

/// <summary>Signs the player in to the social network and knows them and their friends there.</summary>
public interface IFacebook : IService, IFacebookScores, IFacebookPictures
{
    void Initialize();

    /// <param name="success">Never called: listen for <see cref="FacebookEvent.LOGGED_IN"/>.</param>
    /// <param name="failure">Not called when the player cancels.</param>
    void Login(Action? success, Action<bool>? failure);

    /// <summary>Calls neither: listen for <see cref="FacebookEvent.LOGGED_OUT"/>.</summary>
    void Logout(Action? success, Action? failure);

    bool IsLoggedIn();

    /// <summary>The player has logged in once and not out since, so later starts log in by themselves.</summary>
    bool IsBound();

    FBUser? GetMe();

    FBUser? GetFriend(string id);

    FBUser[]? GetFriends();

    void AddListener(FacebookEvent eventType, Action listener);

    void RemoveListener(FacebookEvent eventType, Action listener);

    void UpdateFBScore();

    string? GetCurrentAccessToken();

    string? GetUserId();

    void RefreshFriends();

    /// <param name="onComplete">Gets the ids of those who were asked.</param>
    void SendAppRequest(string message, string[]? friendIds, object? payload, string[]? filters, string[]? excludeIds,
        Action<IReadOnlyList<string>>? onComplete, Action? onFail);
}
