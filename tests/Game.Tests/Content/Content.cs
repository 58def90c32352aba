using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Hollowmarch.Game.Tests;

/// <summary>Something that is wrong in the content, and where.</summary>
internal readonly record struct Fault(string File, string Record, string Component, string Text)
{
    public override string ToString() => $"{File}: {Record}{(Component == "" ? "" : $".{Component}")}: {Text}";
}

/// <summary>A record of the configuration files with the components of all files that name it.</summary>
internal sealed class Record(string id)
{
    private readonly JObject components = [];
    private readonly Dictionary<string, string> files = [];

    public string Id { get; } = id;

    /// <summary>The class that the value at a path becomes.</summary>
    public Dictionary<string, Type> Shapes { get; } = [];

    public bool Has(string component) => components.ContainsKey(component);

    /// <summary>The first file that names the record.</summary>
    public string File => files.Values.FirstOrDefault() ?? "Data/GameData";

    public string? FileOf(string component) => files.GetValueOrDefault(component);

    public void Add(string component, JToken value, string file)
    {
        components[component] = value;
        files[component] = file;
    }

    /// <summary>The value at a path that begins with the component's name.</summary>
    public JToken? this[string path] => path.Split('.').Aggregate((JToken?)components, static (token, name) => (token as JObject)?[name]);

    public string Text(string path) => (string?)this[path] ?? "";

    public double Number(string path) => (double?)this[path] ?? 0;

    /// <summary>Everything a value names: the pieces of a comma list, the items of a list or the keys of a map.</summary>
    public string[] Names(string path) => this[path] switch
    {
        JObject map => [.. map.Properties().Select(property => property.Name)],
        JArray list => [.. list.Select(item => (string?)item ?? "")],
        null => [],
        var value => (string?)value is { Length: > 0 } text ? text.Split(',', StringSplitOptions.TrimEntries) : [],
    };
}

/// <summary>All content, and what the checks found in it.</summary>
internal sealed class Content(ContentFiles files)
{
    public ContentFiles Files { get; } = files;

    public Dictionary<string, Record> Records { get; } = [];

    public List<Fault> Faults { get; } = [];

    /// <summary>Reads everything and looks for whatever the game could trip over.</summary>
    public static IReadOnlyList<Fault> Check(ContentFiles files)
    {
        var content = new Content(files);
        try
        {
            if (RecordFiles.Load(content))
            {
                CheckRecords(content);
                return content.Faults;
            }
        }
        catch (Exception) when (content.Faults.Count > 0)
        {
            // The checks rely on well-formed records, and one of them has met another.
        }
        content.Report("Data/GameData", "the rest", "", "was not looked at; mend these faults first");
        return content.Faults;
    }

    private static void CheckRecords(Content content)
    {
        ReferenceRules.Check(content);
        NumberRules.Check(content);
        TextRules.Check(content);
        PromiseRules.Check(content);
        ObjectRules.Check(content);
        ActionRules.Check(content);
        EconomyRules.Check(content);
        TuningRules.Check(content);
        TutorialRules.Check(content);
        DialogueRules.Check(content);
        var maps = content.With("StageConfig").ToDictionary(stage => stage.Id, stage => StageMap.Load(content, stage));
        StoryRules.Check(content, maps);
    }

    public IEnumerable<Record> With(string component) => Records.Values.Where(record => record.Has(component));

    public Record? Find(string id, string component) =>
        Records.TryGetValue(id, out var record) && record.Has(component) ? record : null;

    /// <summary>Reports a fault at a path that begins with a component's name.</summary>
    public void Report(Record record, string path, string text) =>
        Report(record.FileOf(path.Split('.')[0]) ?? record.File, record.Id, path, text);

    public void Report(string file, string record, string component, string text) =>
        Faults.Add(new Fault(file, record, component, text));

    public JToken? ReadJson(string path)
    {
        try
        {
            using var reader = new JsonTextReader(new StringReader(Files.Text(path)));
            return JToken.Load(reader, new JsonLoadSettings { DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error });
        }
        catch (Exception error) when (error is JsonException or IOException)
        {
            Report(path, "whole file", "", $"cannot be read: {error.Message}");
            return null;
        }
    }

    public bool HasPicture(string sprite) => sprite.Split('@') is [var atlas, var name] && Files.Exists($"Art/{atlas}/{name}.svg");
}

/// <summary>Walks over things that lead to others.</summary>
internal static class Ways
{
    /// <summary>The way from a thing back to itself, or null.</summary>
    public static string? Circle(string start, Func<string, IEnumerable<string>> next)
    {
        var way = new List<string>();
        var done = new HashSet<string>();
        return Walk(start) ? string.Join(" > ", way) : null;

        bool Walk(string id)
        {
            way.Add(id);
            if (way.Count > 1 && id == start)
                return true;
            if (done.Add(id) && next(id).Any(Walk))
                return true;
            way.RemoveAt(way.Count - 1);
            return false;
        }
    }

    /// <summary>Everything that can be reached, without the start unless a circle leads back to it.</summary>
    public static HashSet<string> Reach(string start, Func<string, IEnumerable<string>> next)
    {
        var reached = new HashSet<string>();
        var open = new Stack<string>([start]);
        while (open.TryPop(out var id))
        {
            foreach (var other in next(id).Where(reached.Add))
                open.Push(other);
        }
        return reached;
    }
}
