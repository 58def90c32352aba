using Quorvel.Framework;
using Quorvel.Pinegrove;

namespace Quorvel.Tutorial;

[TutorialTitle("Trigger", "On Application Started")]
public sealed class OnApplicationStartedTriggerTutorialNode : TriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnApplicationStarted;
}

[TutorialTitle("Trigger", "Quest", "On Daily Quest Claimed")]
public sealed class OnDailyQuestClaimedTriggerTutorialNode : TriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnDailyQuestClaimed;
}

[TutorialTitle("Trigger", "Quest", "On Daily Quest Completed")]
public sealed class OnDailyQuestCompletedTriggerTutorialNode : TriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnDailyQuestCompleted;
}

[TutorialTitle("Trigger", "On Drone Upgraded")]
public sealed class OnDroneUpgradedTriggerTutorialNode : TriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnDroneUpgraded;
}

[TutorialTitle("Trigger", "On Dupe Expired")]
public sealed class OnDupeExpiredTutorialNode : TriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnDupeExpired;
}

[TutorialTitle("Trigger", "On Enemy Killed")]
public sealed class OnEnemyKilledTriggerTutorialNode : TriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnEnemyKilled;
}

[TutorialTitle("Trigger", "On Incoming Item Placed")]
public sealed class OnIncomingItemPlacedTriggerTutorialNode : TriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnIncomingItemPlaced;
}

[TutorialTitle("Trigger", "On Level Started")]
public sealed class OnLevelStartedTriggerTutorialNode : TriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnLevelStarted;
}

[TutorialTitle("Trigger", "On Level Up Ready")]
public sealed class OnLevelUpReadyTriggerTutorialNode : TriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnLevelUpReady;
}

[TutorialTitle("Trigger", "On Player Movement Started")]
public sealed class OnPlayerMovementStartedTriggerTutorialNode : TriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnPlayerMovementStarted;
}

[TutorialTitle("Trigger", "On Tile Healed")]
public sealed class OnTileHealedTriggerTutorialNode : TriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnTileHealed;
}

[TutorialTitle("Trigger", "On Tile Purchased")]
public sealed class OnTilePurchasedTriggerTutorialNode : TriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnTilePurchased;
}

[TutorialTitle("Trigger", "On Tile Tapped")]
public sealed class OnTileTappedTriggerTutorialNode : TriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnTileTapped;
}

[TutorialTitle("Trigger", "On Game State Changed")]
public sealed class OnGameStateChangedTriggerTutorialNode : TriggerTutorialNode
{
    public GameState state;

    /// <summary>True while the state is being entered, false when it is.</summary>
    public bool isBefore;

    protected override string? Event => TutorialEvents.OnGameStateChanged;

    public override bool Check(IReadOnlyDictionary<string, object?>? payload) =>
        state.Equals(payload?.GetValueOrDefault("state")) && isBefore.Equals(payload?.GetValueOrDefault("isBefore"));
}

[TutorialTitle("Trigger", "On Level Up")]
public sealed class OnLevelUpTriggerTutorialNode : TriggerTutorialNode
{
    /// <summary>The new level. Below 0 the node never goes on.</summary>
    public int level = -1;

    protected override string? Event => TutorialEvents.OnLevelUp;

    public override bool Check(IReadOnlyDictionary<string, object?>? payload) => level >= 0 && level.Equals(payload?.GetValueOrDefault("level"));
}

[TutorialTitle("Trigger", "On Object Purchased")]
public sealed class OnObjectPurchasedTriggerTutorialNode : TriggerTutorialNode
{
    public string objectId = "";

    protected override string? Event => TutorialEvents.OnObjectPurchased;

    public override bool Check(IReadOnlyDictionary<string, object?>? payload) =>
        string.IsNullOrEmpty(objectId) || payload?.ContainsKey("object_id") != true || payload.Text("object_id") == objectId;
}

[TutorialTitle("Trigger", "UI", "On Popup Opened")]
public sealed class OnPopupOpenedTriggerTutorialNode : TriggerTutorialNode
{
    public string popupId = "";

    protected override string? Event => TutorialEvents.OnPopupOpened;

    public override bool Check(IReadOnlyDictionary<string, object?>? payload) => string.IsNullOrEmpty(popupId) || payload.Text("id") == popupId;
}

[TutorialTitle("Trigger", "UI", "On Popup Closed")]
public sealed class OnPopupClosedTriggerTutorialNode : TriggerTutorialNode
{
    public string popupId = "";

    protected override string? Event => TutorialEvents.OnPopupClosed;

    public override bool Check(IReadOnlyDictionary<string, object?>? payload)
    {
        if (!string.IsNullOrEmpty(popupId))
            return payload.Text("id") == popupId;
        Log.Warning($"{nameof(OnPopupClosedTriggerTutorialNode)}: the popup id is not defined and should be defined. {this}");
        return true;
    }
}

[TutorialTitle("Trigger", "UI", "On Step Button Clicked")]
public sealed class OnStepButtonClickedTriggerTutorialNode : TriggerTutorialNode
{
    public string buttonId = "";

    protected override string? Event => StepButton.ClickedEvent;

    public override bool Check(IReadOnlyDictionary<string, object?>? payload) => string.IsNullOrEmpty(buttonId) || payload.Text("id") == buttonId;
}

[TutorialTitle("Trigger", "On Discovery")]
public sealed class OnDiscoveryTriggerTutorialNode : TriggerTutorialNode
{
    public string objectId = "";
    public string chainId = "";
    public string tag = "";

    protected override string? Event => TutorialEvents.OnDiscovery;

    public override bool Check(IReadOnlyDictionary<string, object?>? payload) =>
        TutorialHelper.CheckObjectDefinition(payload.Text("id"), objectId, chainId, tag);
}

[TutorialTitle("Trigger", "On Generator Collected")]
public sealed class OnGeneratorCollectedTriggerTutorialNode : TriggerTutorialNode
{
    public string collectedGeneratorObjectId = "";
    public string collectedGeneratorChainId = "";
    public string collectedGeneratorTag = "";

    protected override string? Event => TutorialEvents.OnGeneratorCollected;

    public override bool Check(IReadOnlyDictionary<string, object?>? payload) => TutorialHelper.CheckObjectDefinition(
        payload.Text("id"), collectedGeneratorObjectId, collectedGeneratorChainId, collectedGeneratorTag);
}

[TutorialTitle("Trigger", "On Object Double Tapped")]
public sealed class OnObjectDoubleTappedTriggerTutorialNode : TriggerTutorialNode
{
    public string objectId = "";
    public string chainId = "";
    public string tag = "";

    /// <summary>False for a single tap.</summary>
    public bool isDoubleTapped = true;

    /// <summary>True once the object has done what a tap makes it do, false when it is only about to.</summary>
    public bool isOpened = true;

    protected override string? Event => TutorialEvents.OnObjectDoubleTapped;

    public override bool Check(IReadOnlyDictionary<string, object?>? payload) =>
        isOpened.Equals(payload?.GetValueOrDefault("isOpened")) && isDoubleTapped.Equals(payload?.GetValueOrDefault("isDoubleTapped"))
        && TutorialHelper.CheckObjectDefinition(payload.Text("id"), objectId, chainId, tag);
}

/// <summary>What was merged counts before what came of it.</summary>
[TutorialTitle("Trigger", "On Merged")]
public sealed class OnMergedTriggerTutorialNode : TriggerTutorialNode
{
    public string mergedObjectId = "";
    public string mergedChainId = "";
    public string mergedTag = "";
    public string resultObjectId = "";
    public string resultChainId = "";
    public string resultTag = "";

    protected override string? Event => TutorialEvents.OnMerged;

    public override bool Check(IReadOnlyDictionary<string, object?>? payload) => $"{mergedObjectId}{mergedChainId}{mergedTag}" != ""
        ? TutorialHelper.CheckObjectDefinition(payload.Text("merged_id"), mergedObjectId, mergedChainId, mergedTag)
        : $"{resultObjectId}{resultChainId}{resultTag}" == ""
            || TutorialHelper.CheckObjectDefinition(payload.Text("result_id"), resultObjectId, resultChainId, resultTag);
}

public abstract class ConversationTriggerTutorialNode : TriggerTutorialNode
{
    public string conversationId = "";

    /// <summary>Any talk of this villager, when no talk is named.</summary>
    public string actorId = "";

    public override bool Check(IReadOnlyDictionary<string, object?>? payload)
    {
        var conversation = payload.Text("conversation_id");
        if (!string.IsNullOrEmpty(conversationId))
            return conversation == conversationId;
        return string.IsNullOrEmpty(actorId)
            || ConfigManager.GetConfigEntity(conversation) is { hasConversationConfig: true } record && record.conversationConfig.actorId == actorId;
    }
}

[TutorialTitle("Trigger", "On Conversation Ready")]
public sealed class OnConversationReadyTriggerTutorialNode : ConversationTriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnConversationReady;
}

[TutorialTitle("Trigger", "On New Conversation")]
public sealed class OnNewConversationTriggerTutorialNode : ConversationTriggerTutorialNode
{
    protected override string? Event => TutorialEvents.OnNewConversation;
}

/// <summary>Goes on when anything comes onto the board or leaves it, but not while a stage is being built or left.</summary>
[TutorialTitle("Trigger", "On Any Grid Element Changed")]
public sealed class OnAnyGridElementChangedTriggerTutorialNode : TriggerTutorialNode
{
    private IGroup<GameEntity>? elements;

    public override void Enter()
    {
        base.Enter();
        elements = Contexts.sharedInstance.game.GetGroup(GameMatcher.GridElement);
        elements.EntityAdded += OnChanged;
        elements.EntityRemoved += OnChanged;
    }

    public override void Exit()
    {
        base.Exit();
        if (elements == null)
            return;
        elements.EntityAdded -= OnChanged;
        elements.EntityRemoved -= OnChanged;
        elements = null;
    }

    private void OnChanged(IGroup<GameEntity> group, GameEntity entity, int index, IComponent component)
    {
        if (entity.Context is { hasGameState: true, gameState.currentState: GameState.Stage, hasChangeGameState: false })
            Callback(null, null);
    }
}

/// <summary>Goes on after seconds of real time. If the step that it leads to has searched in vain, it waits until that finds something.</summary>
[TutorialTitle("Trigger", "On Delayed Call")]
public sealed class OnDelayedCallTriggerTutorialNode : TriggerTutorialNode
{
    public float seconds;

    private Routine? routine;

    protected override string? Event => "OnDelayedCall";

    public override void Enter()
    {
        base.Enter();
        routine = SceneAttachment.AttachCoroutine(Count());
    }

    public override void Exit()
    {
        if (routine != null)
            SceneAttachment.KillCoroutine(routine);
        base.Exit();
    }

    /// <summary>Begins with the next frame: while all graphs are being started none of them may show a step yet.</summary>
    private IEnumerator<Wait?> Count()
    {
        for (var elapsed = 0f; elapsed < seconds;)
        {
            yield return null;
            elapsed += Time.UnscaledDeltaTime;
            if (elapsed < seconds)
                continue;
            if (TutorialGraph.GetChildNodes(this).OfType<StepTutorialNode>().FirstOrDefault()?.IsFound is { } isFound)
                yield return Wait.Until(isFound);
            Callback(Event, null);
        }
    }
}
