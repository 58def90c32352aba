using Newtonsoft.Json.Linq;

namespace Hollowmarch.Game.Tests;

/// <summary>Actors and the talks that they hold.</summary>
internal static class DialogueRules
{
    private const int NameRoom = 12;
    private const int StatementRoom = 110;
    private const int AnswerRoom = 28;
    private const int ActorsOnASide = 2;

    public static void Check(Content content)
    {
        var emotions = content.Files.In("Actors").ToDictionary(path => Path.GetFileNameWithoutExtension(path), path => CheckActor(content, path));
        var played = new HashSet<string>();
        foreach (var talk in content.With("ConversationConfig"))
        {
            if (!emotions.ContainsKey(talk.Text("ConversationConfig.actorId")))
                content.Report(talk, "ConversationConfig.actorId", $"there is no actor '{talk.Text("ConversationConfig.actorId")}'");
            var path = $"{talk.Text("ConversationConfig.dialogueAsset")}.json";
            played.Add(path);
            if (!content.Files.Exists(path))
                content.Report(talk, "ConversationConfig.dialogueAsset", $"there is no '{path}'");
            else if (content.ReadJson(path) is JObject dialogue)
                CheckDialogue(content, path, dialogue, emotions);
        }
        foreach (var path in content.Files.In("Dialogues").Except(played))
            content.Report(path, "whole file", "", "no talk plays it");
    }

    /// <summary>Gives the emotions that the actor can show.</summary>
    private static HashSet<string> CheckActor(Content content, string path)
    {
        var actor = content.ReadJson(path) as JObject ?? [];
        var id = (string?)actor["id"] ?? "";
        if (id != Path.GetFileNameWithoutExtension(path))
            content.Report(path, id, "id", "should be the name of the file");
        TextRules.Check(content, path, id, "name", (string?)actor["name"] ?? "", NameRoom);
        if (!content.HasPicture((string?)actor["sprite"] ?? ""))
            content.Report(path, id, "sprite", $"there is no picture '{actor["sprite"]}'");
        foreach (var emotion in actor["emotions"] ?? new JArray())
        {
            var view = ((string?)emotion["viewTemplate"] ?? "").Split('/')[^1];
            if (!content.HasPicture($"actors@{view}"))
                content.Report(path, id, "emotions", $"there is no picture 'actors@{view}'");
        }
        return [.. (actor["emotions"] ?? new JArray()).Select(emotion => (string)emotion["id"]!)];
    }

    private static void CheckDialogue(Content content, string path, JObject dialogue, Dictionary<string, HashSet<string>> emotions)
    {
        var statements = dialogue["statements"] as JObject ?? [];
        foreach (var place in statements.PropertyValues().Append(dialogue).Select(part => (string?)part["background"]).Where(place => !string.IsNullOrEmpty(place)))
        {
            var name = place!.Split('/')[^1];
            if (Array.Find(["scenes", "places"], folder => content.HasPicture($"{folder}@{name}")) is not { } folder)
                content.Report(path, "background", "", $"there is no '{place}'");
            else if (!content.Files.Text($"Art/{folder}/{name}.svg").Contains("viewBox=\"0 0 2166 1218\""))
                content.Report(path, "background", "", $"'{place}' should be 2166 x 1218, or a wide window shows only a strip of it");
        }
        foreach (var (id, statement) in statements)
            CheckStatement(content, path, id, (JObject)statement!, emotions);

        var start = (string?)dialogue["starting_statement"] ?? "";
        var heard = Ways.Reach(start, Next);
        foreach (var id in heard.Append(start).Except(Ids()))
            content.Report(path, id, "", "is asked for but not there");
        foreach (var id in Ids().Except(heard.Append(start)))
            content.Report(path, id, "", "is never reached");

        IEnumerable<string> Ids() => statements.Properties().Select(property => property.Name);

        IEnumerable<string> Next(string id) => statements[id] is not { } statement ? []
            : (statement["choices"]?.Select(answer => (string?)answer["next_statement"]) ?? []).Append((string?)statement["next_statement"]).OfType<string>();
    }

    private static void CheckStatement(Content content, string path, string id, JObject statement, Dictionary<string, HashSet<string>> emotions)
    {
        TextRules.Check(content, path, id, "text", (string?)statement["text"] ?? "", StatementRoom);
        PromiseRules.CheckTrade(content, path, id, "text", (string?)statement["text"] ?? "");
        if (statement["actors"] is not JArray actors)
        {
            content.Report(path, id, "actors", "is missing");
            return;
        }
        foreach (var actor in actors)
        {
            var (who, emotion) = ((string?)actor["actor_id"] ?? "", (string?)actor["emotion"] ?? "");
            if (!emotions.TryGetValue(who, out var known))
                content.Report(path, id, "actors", $"there is no actor '{who}'");
            else if (!known.Contains(emotion))
                content.Report(path, id, "actors", $"'{who}' cannot look '{emotion}'");
        }
        foreach (var side in actors.GroupBy(actor => (string?)actor["position"]).Where(side => side.Key is not ("left" or "right") || side.Count() > ActorsOnASide))
            content.Report(path, id, "actors", $"{side.Count()} stand on the side '{side.Key}'");
        if (statement["choices"] is { } choices && (!choices.Any() || statement.ContainsKey("next_statement")))
            content.Report(path, id, "choices", "answers lead on, so the statement itself does not");
        foreach (var answer in statement["choices"] ?? new JArray())
            TextRules.Check(content, path, id, "choices", (string?)answer["text"] ?? "", AnswerRoom);
    }
}
