namespace Quorvel.Pinegrove;

/// <summary>One kind of event that the tutorial can hear of.</summary>
public sealed class TutorialEvent(string id)
{
    public static implicit operator TutorialEvent(string id) => new(id);

    public static implicit operator string(TutorialEvent tutorialEvent) => tutorialEvent.ToString();

    public void Dispatch(IReadOnlyDictionary<string, object?>? payload = null) => TutorialEventDispatcher.DispatchEvent(id, payload);

    public void AddListener(TutorialEventDispatcher.EventDispatchAction callback) => TutorialEventDispatcher.AddEventListener(id, callback);

    public void RemoveListener(TutorialEventDispatcher.EventDispatchAction callback) => TutorialEventDispatcher.RemoveEventListener(id, callback);

    public override string ToString() => id;
}

/// <summary>What the game tells the tutorial; the comments name the payload.</summary>
public static class TutorialEvents
{
    /// <summary>"id": the object's configuration id.</summary>
    public static readonly TutorialEvent OnDiscovery = new("OnDiscovery");

    public static readonly TutorialEvent OnApplicationStarted = new("OnGameStarted");

    /// <summary>"state": the GameState; "isBefore": true while the state is being entered, false when it is.</summary>
    public static readonly TutorialEvent OnGameStateChanged = new("OnGameStateChanged");

    public static readonly TutorialEvent OnLevelStarted = new("OnLevelStarted");

    /// <summary>"id": the popup's id.</summary>
    public static readonly TutorialEvent OnPopupOpened = new("OnPopupOpened");

    /// <summary>"id": the popup's id.</summary>
    public static readonly TutorialEvent OnPopupClosed = new("OnPopupClosed");

    public static readonly TutorialEvent OnEnemyKilled = new("OnEnemyKilled");

    public static readonly TutorialEvent OnPlayerMovementStarted = new("OnPlayerMovementStarted");

    /// <summary>"level": the new level.</summary>
    public static readonly TutorialEvent OnLevelUp = new("OnLevelUp");

    public static readonly TutorialEvent OnDailyQuestCompleted = new("OnDailyQuestCompleted");

    public static readonly TutorialEvent OnDailyQuestClaimed = new("OnDailyQuestClaimed");

    /// <summary>"object_id".</summary>
    public static readonly TutorialEvent OnObjectPurchased = new("OnObjectPurchased");

    /// <summary>"id": the object's configuration id; "isDoubleTapped"; "isOpened": true once its action has run.</summary>
    public static readonly TutorialEvent OnObjectDoubleTapped = new("OnObjectDoubleTapped");

    public static readonly TutorialEvent OnTileHealed = new("OnTileHealed");

    public static readonly TutorialEvent OnDroneUpgraded = new("OnDroneUpgraded");

    /// <summary>"merged_id": the id of the merged objects; "result_id": the id of what they became.</summary>
    public static readonly TutorialEvent OnMerged = new("OnMerged");

    /// <summary>"id": the generator's configuration id.</summary>
    public static readonly TutorialEvent OnGeneratorCollected = new("OnGeneratorCollected");

    /// <summary>"conversation_id".</summary>
    public static readonly TutorialEvent OnConversationReady = new("OnConversationReady");

    /// <summary>"conversation_id".</summary>
    public static readonly TutorialEvent OnNewConversation = new("OnNewConversation");

    public static readonly TutorialEvent OnIncomingItemPlaced = new("OnIncomingItemPlaced");

    public static readonly TutorialEvent OnLevelUpReady = new("OnLevelUpReady");

    public static readonly TutorialEvent OnTileTapped = new("OnTileTapped");

    public static readonly TutorialEvent OnTilePurchased = new("OnTilePurchased");

    public static readonly TutorialEvent OnDupeExpired = new("OnDupeExpired");
}
