using Newtonsoft.Json;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>How far the player has come in the tutorial, as it is saved. A list that a save does not have is an empty one.</summary>
public sealed class TutorialData
{
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public List<string> completedGroup = [];

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public List<string> completedSteps = [];

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public Checkpoint checkpoint = new();

    /// <summary>Where the next run goes on: at a step of the group, or without one at the node.</summary>
    public sealed class Checkpoint
    {
        public string? groupId;
        public string? stepId;
        public string? nodeGuid;
    }
}

/// <summary>Keeps the tutorial's progress.</summary>
public interface ITutorialPersistency
{
    void Save(TutorialData data);

    TutorialData Load();
}

/// <summary>
/// In the saved game, and written with its next save: whoever loses a camp has to learn again what was learned in it.
/// </summary>
public sealed class SQLiteTutorialPersistency : ITutorialPersistency
{
    public void Save(TutorialData data) => GameServices.Data.DB.Set(Constants.Game.TUTORIAL_DATA, QVJson.Serialize(data), flush: false);

    public TutorialData Load()
    {
        var data = new TutorialData();
        GameServices.Data.Read<TutorialData>(Constants.Game.TUTORIAL_DATA, saved => data = saved);
        return data;
    }
}

/// <summary>In the framework's key-value store, for programs without a saved game. Nothing uses it yet.</summary>
public sealed class PreferencesTutorialPersistency : ITutorialPersistency
{
    public void Save(TutorialData data)
    {
        AppServices.DB.SetRecord(Constants.Game.TUTORIAL_DATA, data);
        Log.Info($"Saved: {QVJson.Serialize(data)}");
    }

    public TutorialData Load() => AppServices.DB.GetRecord<TutorialData>(Constants.Game.TUTORIAL_DATA) ?? new TutorialData();
}
