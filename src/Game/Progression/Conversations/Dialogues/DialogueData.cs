using Newtonsoft.Json;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>A talk as it is written: its lines, by id, and where it begins.</summary>
public sealed class DialogueData
{
    /// <summary>Template behind all lines that name no other one.</summary>
    public string? background;

    [JsonProperty("starting_statement")]
    public string startingStatement = "";

    public OrderedDictionary<string, StatementData> statements = [];

    /// <summary>Reads a talk and everybody in it, so that what is wrong shows before anything of it does.</summary>
    public static DialogueData Load(string path)
    {
        var text = Resources.LoadText(path) ?? throw new FileNotFoundException($"There is no dialogue '{path}'");
        var dialogue = QVJson.Deserialize<DialogueData>(text) ?? throw new JsonException($"The dialogue '{path}' is empty");
        if (!dialogue.statements.ContainsKey(dialogue.startingStatement))
            throw new JsonException($"The dialogue '{path}' begins with '{dialogue.startingStatement}', which it does not have");
        foreach (var (id, statement) in dialogue.statements)
        {
            if (statement.actors == null)
                throw new JsonException($"The dialogue '{path}' names no actors in '{id}'");
        }
        foreach (var look in dialogue.statements.Values.SelectMany(static statement => statement.actors).GroupBy(static actor => actor.actorId))
        {
            var actor = ActorData.GetActorData(look.Key);
            foreach (var emotion in look.Select(static entry => entry.emotion).Distinct())
                actor.GetEmotion(emotion);
        }
        return dialogue;
    }
}

/// <summary>One line, who stands there while it is said, and what may follow.</summary>
public sealed class StatementData
{
    public string? background;
    public List<StatementActorData> actors = null!;
    public string? text;

    /// <summary>Holds over the answers.</summary>
    [JsonProperty("next_statement")]
    public string? nextStatement;

    public List<StatementChoiceData>? choices;

    [JsonProperty("text_box_position")]
    public string textBoxPosition = "center";
}

/// <summary>Somebody who is there during a line. Whoever is active says it.</summary>
public sealed class StatementActorData
{
    [JsonProperty("actor_id")]
    public string actorId = "";

    public string emotion = "";

    /// <summary>"left" or "right".</summary>
    public string position = "";
    public bool active;

    /// <summary>Template that plays on the actor.</summary>
    public string? effect;
}

/// <summary>An answer of the player.</summary>
public sealed class StatementChoiceData
{
    public string text = "";

    [JsonProperty("next_statement")]
    public string nextStatement = "";
}
