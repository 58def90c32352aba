namespace Quorvel.Pinegrove;

public sealed partial class DataService
{
    /// <summary>The version of the game that wrote the save.</summary>
    public sealed class VersionData
    {
        public string? version;
    }

    /// <summary>One stage as it was left. Its entities are records: components by name.</summary>
    public sealed class SaveData_Map
    {
        public string? id;
        public List<OrderedDictionary<string, object>>? objects;

        /// <summary>Never written.</summary>
        public OrderedDictionary<string, object>? world;
        public List<SaveData_UnlockedTile>? unlockedTiles;
        public List<SaveData_UnlockableTile>? unlockableTiles;
        public Vector2 cameraPosition;
        public List<OrderedDictionary<string, object>>? stageQuests;
        public List<OrderedDictionary<string, object>>? stageConversations;
        public OrderedDictionary<string, object>? globalGenerator;
        public float cameraZoom;
        public OrderedDictionary<string, object>? shopObjectOffers;
        public OrderedDictionary<string, object>? completedConversationData;
    }

    /// <summary>A tile without fog; the generation is 0 when it brings forth nothing.</summary>
    public sealed class SaveData_UnlockedTile
    {
        public Vector2Int position;
        public float generationTimer;
        public float generationDuration;
    }

    /// <summary>A tile whose fog can be cleared.</summary>
    public sealed class SaveData_UnlockableTile
    {
        public Vector2Int position;
    }
}
