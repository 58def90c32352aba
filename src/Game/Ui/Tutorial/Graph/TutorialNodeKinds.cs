using Newtonsoft.Json;
using Quorvel.Framework;

namespace Quorvel.Tutorial;

/// <summary>All kinds of nodes that a graph's file may name.</summary>
public static class TutorialNodeKinds
{
    private static readonly Dictionary<string, Func<TutorialNode>> Known = [];

    static TutorialNodeKinds()
    {
        Register<EntryTutorialNode>();
        Register<ExitTutorialNode>();
        Register<StepTutorialNode>();
        Register<WaitForPopupQueueEndTutorialNode>();

        Register<OnAnyGridElementChangedTriggerTutorialNode>();
        Register<OnApplicationStartedTriggerTutorialNode>();
        Register<OnConversationReadyTriggerTutorialNode>();
        Register<OnDailyQuestClaimedTriggerTutorialNode>();
        Register<OnDailyQuestCompletedTriggerTutorialNode>();
        Register<OnDelayedCallTriggerTutorialNode>();
        Register<OnDiscoveryTriggerTutorialNode>();
        Register<OnDroneUpgradedTriggerTutorialNode>();
        Register<OnDupeExpiredTutorialNode>();
        Register<OnEnemyKilledTriggerTutorialNode>();
        Register<OnGameStateChangedTriggerTutorialNode>();
        Register<OnGeneratorCollectedTriggerTutorialNode>();
        Register<OnIncomingItemPlacedTriggerTutorialNode>();
        Register<OnLevelStartedTriggerTutorialNode>();
        Register<OnLevelUpReadyTriggerTutorialNode>();
        Register<OnLevelUpTriggerTutorialNode>();
        Register<OnMergedTriggerTutorialNode>();
        Register<OnNewConversationTriggerTutorialNode>();
        Register<OnObjectDoubleTappedTriggerTutorialNode>();
        Register<OnObjectPurchasedTriggerTutorialNode>();
        Register<OnPlayerMovementStartedTriggerTutorialNode>();
        Register<OnPopupClosedTriggerTutorialNode>();
        Register<OnPopupOpenedTriggerTutorialNode>();
        Register<OnStepButtonClickedTriggerTutorialNode>();
        Register<OnTileHealedTriggerTutorialNode>();
        Register<OnTilePurchasedTriggerTutorialNode>();
        Register<OnTileTappedTriggerTutorialNode>();

        Register<HasActivePopupConditionTutorialNode>();
        Register<HasCurrencyConditionTutorialNode>();
        Register<HasEmptySpaceConditionTutorialNode>();
        Register<HasEnemyInLevelConditionTutorialNode>();
        Register<HasIncomingItemConditionTutorialNode>();
        Register<HasObjectConditionTutorialNode>();
        Register<IsGameStateConditionTutorialNode>();
        Register<IsPopupQueueEmptyConditionTutorialNode>();
        Register<IsStageConditionTutorialNode>();
        Register<IsStorageFullConditionTutorialNode>();
        Register<IsTutorialGroupCompletedConditionTutorialNode>();
    }

    public static IReadOnlyCollection<string> Names => Known.Keys;

    /// <summary>A new node, or nothing when there is no such kind.</summary>
    public static TutorialNode? Create(string type) => Known.GetValueOrDefault(type)?.Invoke();

    /// <summary>The nodes of one graph file, by their Guids and connected with each other.</summary>
    public static OrderedDictionary<string, TutorialNode> ReadNodes(string text)
    {
        var nodes = new OrderedDictionary<string, TutorialNode>();
        foreach (var entry in QVJson.Deserialize<List<NodeEntry>>(text) ?? throw new InvalidDataException("it holds no nodes"))
        {
            var node = Create(entry.type) ?? throw new InvalidDataException($"there is no node \"{entry.type}\"");
            JsonConvert.PopulateObject(entry.data, node, QVJson.Settings);
            if (!nodes.TryAdd(node.Guid, node))
                throw new InvalidDataException($"two nodes have the Guid {node.Guid}");
        }
        foreach (var node in nodes.Values)
        {
            foreach (var port in node.inports.Values.Concat(node.outports.Values))
            {
                foreach (var guid in port.portsGuids)
                    port.Add(nodes.TryGetValue(guid, out var other) ? other : throw new InvalidDataException($"{node.GetType().Name} {node.Guid} is connected to {guid}, which is not there"));
            }
        }
        return nodes;
    }

    private static void Register<T>() where T : TutorialNode, new() => Known.Add(typeof(T).FullName!, static () => new T());

    /// <summary>A node as it is written: its own record is a text within the text.</summary>
    private sealed class NodeEntry
    {
        [JsonProperty(Required = Required.Always)]
        public string type = "";

        [JsonProperty(Required = Required.Always)]
        public string data = "";
    }
}
