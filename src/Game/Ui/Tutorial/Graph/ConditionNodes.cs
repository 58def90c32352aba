using Quorvel.Framework;
using Quorvel.Pinegrove;

namespace Quorvel.Tutorial;

[TutorialTitle("Condition", "Has Active Popup")]
public sealed class HasActivePopupConditionTutorialNode : ConditionTutorialNode
{
    public override bool CheckCondition() => UIManager.Instance!.HasActivePopup;
}

/// <summary>Whether the player can pay that much.</summary>
[TutorialTitle("Condition", "Has Currency")]
public sealed class HasCurrencyConditionTutorialNode : ConditionTutorialNode
{
    public string currencyId = "";
    public int amount;

    public override bool CheckCondition() => GameServices.Wallet.CanAfford(currencyId, amount);
}

/// <summary>Whether there is a free cell on the board.</summary>
[TutorialTitle("Condition", "Has Empty Space")]
public sealed class HasEmptySpaceConditionTutorialNode : ConditionTutorialNode
{
    public override bool CheckCondition() =>
        Contexts.sharedInstance.game.GetGroup(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.Empty)).Count > 0;
}

/// <summary>The game has no enemies.</summary>
[TutorialTitle("Condition", "Has Enemy In Level")]
public sealed class HasEnemyInLevelConditionTutorialNode : ConditionTutorialNode
{
    public override bool CheckCondition() => false;
}

/// <summary>Whether an object waits to be placed.</summary>
[TutorialTitle("Condition", "Has Incoming Item")]
public sealed class HasIncomingItemConditionTutorialNode : ConditionTutorialNode
{
    public override bool CheckCondition() => Contexts.sharedInstance.game.GetGroup(GameMatcher.IncomingItem).Count > 0;
}

/// <summary>Whether the object is there. Without one, whether any of the chain is, or any with the tag.</summary>
[TutorialTitle("Condition", "Has Object")]
public sealed class HasObjectConditionTutorialNode : ConditionTutorialNode
{
    public string objectId = "";
    public string chainId = "";
    public string tag = "";

    public override bool CheckCondition()
    {
        if (!string.IsNullOrEmpty(objectId))
            return IsThere(objectId);
        return !string.IsNullOrEmpty(chainId) && IsAnyThere(Contexts.sharedInstance.config.GetEntitiesWithObjectChain(chainId))
            || !string.IsNullOrEmpty(tag) && IsAnyThere(ObjectTagLookup.GetEntitiesWithTag(tag) ?? []);
    }

    private static bool IsThere(string id) =>
        Array.Exists(Contexts.sharedInstance.game.GetEntitiesWithId(id), static entity => !entity.isDestroyed);

    private static bool IsAnyThere(IEnumerable<ConfigEntity> records) => records.Any(static record => IsThere(record.id.value));
}

[TutorialTitle("Condition", "Is Game State")]
public sealed class IsGameStateConditionTutorialNode : ConditionTutorialNode
{
    public GameState gameState;

    public override bool CheckCondition() =>
        Contexts.sharedInstance.game is { hasGameState: true } game && game.gameState.currentState == gameState;
}

[TutorialTitle("Condition", "UI", "Is Popup Queue Empty")]
public sealed class IsPopupQueueEmptyConditionTutorialNode : ConditionTutorialNode
{
    public override bool CheckCondition() => UIManager.Instance!.PopupQueue.IsEmpty();
}

[TutorialTitle("Condition", "Is Stage")]
public sealed class IsStageConditionTutorialNode : ConditionTutorialNode
{
    public string stageId = "";

    public override bool CheckCondition() => Contexts.sharedInstance.game is { hasStage: true } game && game.stage.id == stageId;
}

[TutorialTitle("Condition", "Is Storage Full")]
public sealed class IsStorageFullConditionTutorialNode : ConditionTutorialNode
{
    public override bool CheckCondition() => DragAndAddToObjectStorageSystem.IsStorageFull();
}

[TutorialTitle("Condition", "Is Tutorial Group Completed")]
public sealed class IsTutorialGroupCompletedConditionTutorialNode : ConditionTutorialNode
{
    public string groupId = "";

    public override bool CheckCondition()
    {
        if (!string.IsNullOrEmpty(groupId))
            return AppServices.Tutorial.IsGroupCompleted(groupId);
        ErrorReporting.RecordException("Group id error", $"[IsTutorialGroupCompleted] Guid: {Guid} Group ID cannot be null!");
        return false;
    }
}
