using Newtonsoft.Json;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>One of the villagers: a name, a portrait and the ways to look.</summary>
public sealed class ActorData
{
    private static readonly PerRun<Dictionary<string, ActorData>> known = new(static () => []);

    [JsonProperty("sprite")]
    private string spriteName = "";

    public string id = "";
    public string name = "";
    public EmotionData[] emotions = [];

    /// <summary>The portrait.</summary>
    [JsonIgnore]
    public Sprite sprite => Resources.LoadSprite(spriteName);

    public static ActorData GetActorData(string id)
    {
        if (!known.Value.TryGetValue(id, out var actor))
        {
            actor = Resources.LoadText("Actors/" + id) is { } text ? QVJson.Deserialize<ActorData>(text) : null;
            known.Value[id] = actor ?? throw new ArgumentException($"Invalid actor id '{id}'");
        }
        return actor;
    }

    /// <summary>The template that shows the actor in that mood.</summary>
    public Template? GetEmotionPrefab(string emotionId) => GetEmotion(emotionId).viewTemplate;

    internal EmotionData GetEmotion(string emotionId) => Array.Find(emotions, emotion => emotion.id == emotionId)
        ?? throw new ArgumentException($"Invalid emotion id '{emotionId}' for actor '{id}'!");
}

public sealed class EmotionData
{
    [JsonProperty("viewTemplate")]
    private string viewPath = "";

    public string id = "";

    [JsonIgnore]
    public Template? viewTemplate => Templates.Load(viewPath);
}

/// <summary>Somebody else speaks now, and stands there in the world. Without a name nobody does.</summary>
public sealed class ActiveActorChanged(string? name, Vector2 position) : EventArgs
{
    public readonly string? name = name;
    public readonly Vector2 position = position;
}
