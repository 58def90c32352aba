using Quorvel.Pinegrove;
using Quorvel.Tutorial;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Each trigger hears what it is meant for and nothing else, and each condition tells the truth.</summary>
public sealed class TutorialNodeTests : IDisposable
{
    private readonly GameDriver game = new();

    private static GameContext Board => GameDriver.Contexts.game;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_node_lets_only_the_right_thing_pass()
    {
        var known = new HashSet<string>();
        foreach (var (kind, parameters, wrong, right) in Triggers().Concat(Conditions()))
        {
            var isCondition = kind.EndsWith("Condition", StringComparison.Ordinal);
            var tutorial = new TutorialService(new GraphWriter.Memory());
            tutorial.LoadGraph(new GraphWriter().Entry("group", isCondition ? "ask" : "node").Event("ask", "TileTapped", "node")
                .Node("node", kind, parameters, isCondition ? "True:exit" : "exit").Node("exit", "Exit").ToString());

            Do(wrong);
            Assert.False(tutorial.IsGroupCompleted("group"), $"{kind} goes on too early");
            Do(right);
            Assert.True(tutorial.IsGroupCompleted("group"), $"{kind} does not go on");
            known.Add($"Quorvel.Tutorial.{kind}TutorialNode");

            void Do(Action action)
            {
                action();
                if (isCondition)
                    TutorialEvents.OnTileTapped.Dispatch();
            }
        }
        string[] basic = ["Entry", "Exit", "Step", "WaitForPopupQueueEnd", "HasEnemyInLevelCondition"];
        Assert.Equal(TutorialNodeKinds.Names.Order(), known.Concat(basic.Select(static kind => $"Quorvel.Tutorial.{kind}TutorialNode")).Order());
        Assert.Empty(game.Faults);
    }

    private IEnumerable<(string Kind, object? Parameters, Action Wrong, Action Right)> Triggers()
    {
        foreach (var plain in new[]
        {
            "DailyQuestClaimed", "DailyQuestCompleted", "DroneUpgraded", "EnemyKilled", "IncomingItemPlaced", "LevelStarted", "LevelUpReady",
            "PlayerMovementStarted", "TileHealed", "TilePurchased", "TileTapped",
        })
            yield return ($"On{plain}Trigger", null, Tell("OnSomethingElse"), Tell($"On{plain}"));
        yield return ("OnApplicationStartedTrigger", null, Tell("OnApplicationStarted"), Tell("OnGameStarted"));
        yield return ("OnDupeExpired", null, Tell("OnSomethingElse"), Tell("OnDupeExpired"));
        yield return ("OnDelayedCallTrigger", new { seconds = 2 }, () => game.Run(1.9f), () => game.Run(0.2f));
        yield return ("OnAnyGridElementChangedTrigger", null, static () =>
        {
            Board.ReplaceGameState(GameState.Transition, null);
            GameDriver.Put("firewood_1");
            Board.ReplaceGameState(GameState.Stage, null);
        }, static () => GameDriver.Put("firewood_1"));
        yield return ("OnGameStateChangedTrigger", new { state = 1 },
            Tell("OnGameStateChanged", ("state", GameState.Stage), ("isBefore", true)), Tell("OnGameStateChanged", ("state", GameState.Stage), ("isBefore", false)));
        yield return ("OnLevelUpTrigger", new { level = 2 }, Tell("OnLevelUp", ("level", 3)), Tell("OnLevelUp", ("level", 2)));
        yield return ("OnPopupOpenedTrigger", new { popupId = "a" }, Tell("OnPopupOpened", ("id", "b")), Tell("OnPopupOpened", ("id", "a")));
        yield return ("OnPopupClosedTrigger", new { popupId = "a" }, Tell("OnPopupClosed", ("id", "b")), Tell("OnPopupClosed", ("id", "a")));
        yield return ("OnStepButtonClickedTrigger", new { buttonId = "a" }, Tell("OnStepButtonClicked"), Tell("OnStepButtonClicked", ("id", "a")));
        yield return ("OnObjectPurchasedTrigger", new { objectId = "a" }, Tell("OnObjectPurchased", ("object_id", "b")), Tell("OnObjectPurchased"));
        yield return ("OnDiscoveryTrigger", new { chainId = "Firewood" }, Tell("OnDiscovery", ("id", "stump_1")), Tell("OnDiscovery", ("id", "firewood_3")));
        // Only the first filter that is given counts.
        yield return ("OnGeneratorCollectedTrigger", new { collectedGeneratorObjectId = "campfire_1", collectedGeneratorTag = "none" },
            Tell("OnGeneratorCollected", ("id", "stump_1")), Tell("OnGeneratorCollected", ("id", "campfire_1")));
        yield return ("OnObjectDoubleTappedTrigger", new { objectId = "stump_1", isDoubleTapped = false },
            Tell("OnObjectDoubleTapped", ("id", "stump_1"), ("isDoubleTapped", false), ("isOpened", false)),
            Tell("OnObjectDoubleTapped", ("id", "stump_1"), ("isDoubleTapped", false), ("isOpened", true)));
        // What was merged counts before what came of it.
        yield return ("OnMergedTrigger", new { mergedObjectId = "firewood_1", resultObjectId = "stump_1" },
            Tell("OnMerged", ("merged_id", "firewood_2"), ("result_id", "stump_1")), Tell("OnMerged", ("merged_id", "firewood_1"), ("result_id", "firewood_2")));
        yield return ("OnConversationReadyTrigger", new { conversationId = "talk_fire_1" },
            Tell("OnConversationReady", ("conversation_id", "talk_fire_2")), Tell("OnConversationReady", ("conversation_id", "talk_fire_1")));
        yield return ("OnNewConversationTrigger", new { actorId = ConfigManager.GetConfigEntity("filler_bram")!.conversationConfig.actorId },
            Tell("OnNewConversation", ("conversation_id", "filler_tansy")), Tell("OnNewConversation", ("conversation_id", "filler_bram")));
    }

    private IEnumerable<(string Kind, object? Parameters, Action Wrong, Action Right)> Conditions()
    {
        var nothing = static () => { };
        yield return ("HasCurrencyCondition", new { currencyId = "gold", amount = 1000 }, nothing,
            static () => GameDriver.Contexts.player.playerDataEntity!.currency.dict["gold"] = 1000);
        yield return ("HasIncomingItemCondition", null, nothing, static () => GameDriver.Put("mushroom_1").AddToIncomingItems());
        yield return ("HasObjectCondition", new { objectId = "chest_1" }, static () => GameDriver.Put("chest_1").isDestroyed = true, static () => GameDriver.Put("chest_1"));
        yield return ("HasObjectCondition", new { chainId = "Home", tag = "none" }, nothing, static () => GameDriver.Put("home_1"));
        yield return ("IsGameStateCondition", new { gameState = 1 },
            static () => Board.ReplaceGameState(GameState.Transition, null), static () => Board.ReplaceGameState(GameState.Stage, null));
        yield return ("IsStageCondition", new { stageId = "camp_3" }, static () => Board.ReplaceStage("elsewhere", true), static () => Board.ReplaceStage("camp_3", true));
        yield return ("IsTutorialGroupCompletedCondition", new { groupId = "Merge" },
            static () => AppServices.Tutorial.IsTutorialDisabled = false, static () => AppServices.Tutorial.IsTutorialDisabled = true);
        yield return ("IsStorageFullCondition", null, nothing, static () => GameDriver.Contexts.player.playerDataEntity!.ReplaceObjectStorageSize(0));
        yield return ("HasActivePopupCondition", null, nothing, static () => UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS));
        yield return ("IsPopupQueueEmptyCondition", null,
            static () => UIManager.Instance!.PopupQueue.Add(new PopupQueueEntry(UIIDs.Popups.RATE_US)), static () => UIManager.Instance!.PopupQueue.Clear());
        yield return ("HasEmptySpaceCondition", null, static () =>
        {
            foreach (var tile in Board.GetGroup(GameMatcher.Empty).GetEntities())
                tile.isEmpty = false;
        }, static () => Board.GetGroup(GameMatcher.Tile).GetEntities()[0].isEmpty = true);
    }

    private static Action Tell(string name, params (string Key, object Value)[] payload) =>
        () => TutorialEventDispatcher.DispatchEvent(name, payload.ToDictionary(static entry => entry.Key, static entry => (object?)entry.Value));
}
