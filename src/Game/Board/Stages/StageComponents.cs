namespace Quorvel.Pinegrove;

/// <summary>The loaded stage.</summary>
[Game, Unique]
public sealed class StageComponent : IComponent
{
    public string id;
    public bool disableSaving;
}

/// <summary>The loaded stage is the home camp.</summary>
[Game]
public sealed class CampComponent : IComponent;

/// <summary>Counters of the current stay on a stage.</summary>
[Game, Unique]
public sealed class CampSessionComponent : IComponent
{
    public Data data;

    public struct Data
    {
        public int mergeCount;
        public int movesCount;
        public double coinEarned;
        public double gemEarned;
        public float startTime;
    }
}

/// <summary>Objects that are dropped on the board when the home camp is next entered.</summary>
[Game, Unique]
public sealed class CampRewardsComponent : IComponent
{
    public List<CampRewardData>? rewards;
    public string? reward;
    public OrderedDictionary<string, int>? dropItems;
}

/// <summary>One reward: object ids with their numbers.</summary>
public struct CampRewardData
{
    public OrderedDictionary<string, int> objects;
}

/// <summary>A stay on a stage has ended.</summary>
[Game]
public sealed class SessionCompletedComponent : IComponent;

/// <summary>A stage: its map, scenery, panels and what the camera may show.</summary>
[Config]
public sealed class StageConfigComponent : IComponent
{
    public string mapFile;

    /// <summary>The map whose country is drawn around the board. Without it that is the Camp.</summary>
    public string? backgroundScene;
    public string? uiPanelGroup;

    [RefersTo(typeof(ConversationConfig))]
    public string? introConversation;
    public bool canUseStorage;

    [RefersTo(typeof(ConversationConfig))]
    public string? shopObjectOfferUnlockConversation;
    public int shopObjectOfferObjectAmount;

    /// <summary>Where the view opens, from the middle of the board. A cell is 1.25 wide.</summary>
    public Vector2 cameraCenter;

    /// <summary>All that can be seen around it.</summary>
    public Vector2 cameraSize;
}
