using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>How far the player has come in the tutorial, as it is saved.</summary>
public sealed class TutorialData
{
    public List<string> completedGroup = [];
    public List<string> completedSteps = [];
    public Checkpoint checkpoint = new();

    /// <summary>What cannot be read is reported, and the tutorial begins anew.</summary>
    internal static TutorialData Read(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return new TutorialData();
        try
        {
            var data = QVJson.Deserialize<TutorialData>(text) ?? new TutorialData();
            // A list may be there and hold nothing.
            data.completedGroup ??= [];
            data.completedSteps ??= [];
            data.checkpoint ??= new();
            return data;
        }
        catch (Newtonsoft.Json.JsonException exception)
        {
            ErrorReporting.RecordException(new InvalidDataException($"The saved tutorial cannot be read and begins anew: {exception.Message}", exception));
            return new TutorialData();
        }
    }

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

/// <summary>In the saved game, so that both always tell of the same moment.</summary>
public sealed class SQLiteTutorialPersistency : ITutorialPersistency
{
    public void Save(TutorialData data) => GameServices.Data.DB.Set(Constants.Game.TUTORIAL_DATA, QVJson.Serialize(data), flush: true);

    public TutorialData Load() => TutorialData.Read(GameServices.Data.DB.Get(Constants.Game.TUTORIAL_DATA));
}

/// <summary>In the framework's key-value store, for programs without a saved game.</summary>
public sealed class PreferencesTutorialPersistency : ITutorialPersistency
{
    public void Save(TutorialData data)
    {
        var text = QVJson.Serialize(data);
        AppServices.DB.SetString(Constants.Game.TUTORIAL_DATA, text, true);
        Log.Info($"Saved: {text}");
    }

    public TutorialData Load() => TutorialData.Read(AppServices.DB.GetString(Constants.Game.TUTORIAL_DATA, null));
}
