/*
 * Turns the JSON files that the game loads into the records of a Content and tests whether their
 * values fit the classes of the game. Load goes through the files, joins the components of each id
 * into one record and gives each component to CheckShape, which notes its class in record.Shapes
 * and tries the conversion. Action, quest and tuning data come after the components, because their
 * class or content depends on fields of these. Rules that read Records or Shapes can run only
 * after Load.
 */
using System.Reflection;
using Hollowmarch.Ecs;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>Reads the configuration files into records. Every value has to fit the component class that it becomes.</summary>
internal static class RecordFiles
{
    /// <summary>
    /// Keyed by the name that the files use, as NameOf gives it. Two classes with the same short
    /// name in one context would make ToDictionary throw.
    /// </summary>
    private static readonly Dictionary<string, Type> Components = InContext<ConfigAttribute>();
    private static readonly Dictionary<string, Type> Actions = InContext<ActionAttribute>();
    private static readonly Dictionary<string, Type> Quests = InContext<QuestAttribute>();

    /// <summary>
    /// By default the serializer ignores a field that the class does not have; with Error a
    /// misspelt name is reported.
    /// </summary>
    private static readonly JsonSerializer Strict = new() { MissingMemberHandling = MissingMemberHandling.Error };

    /// <returns>False when a whole file is missing: all its records would seem to be.</returns>
    public static bool Load(Content content)
    {
        var files = Constants.ResourceKey.DATA_FILES.Select(file => $"{file.path}.json").ToArray();
        // A file on the disk that the list lacks is reported but not read.
        foreach (var stray in content.Files.In("Data/GameData").Except(files))
            content.Report(stray, "whole file", "", "is not a file that the game loads");
        var isWhole = true;
        foreach (var file in files)
        {
            // A file that cannot be read and one whose root is no object both end as null here.
            var records = content.ReadJson(file) as JObject;
            // Once false it stays false, but the other files are still read, so their mistakes are
            // found in the same run.
            isWhole &= records != null;
            foreach (var record in records?.Properties() ?? [])
                Load(content, file, record);
        }
        return isWhole;
    }

    private static void Load(Content content, string file, JProperty source)
    {
        if (source.Value is not JObject components)
        {
            content.Report(file, source.Name, "", "should be an object");
            return;
        }
        // One id may stand in several files; its components are joined in one record.
        if (!content.Records.TryGetValue(source.Name, out var record))
            content.Records.Add(source.Name, record = new Record(source.Name));
        foreach (var component in components.Properties())
        {
            // Asked before Add, because afterwards the component would be found under this very
            // file. The second one is reported and still added.
            if (record.FileOf(component.Name) is { } other)
                content.Report(file, record.Id, component.Name, $"stands in {other} as well");
            record.Add(component.Name, component.Value, file);
            CheckShape(content, record, component.Name, Components, component.Name);
        }
        // Waits until all components of this entry are added, since actionType chooses the class
        // that actionData has to fit.
        if (record.Has("ActionConfig"))
            CheckShape(content, record, "ActionConfig.actionData", Actions, record.Text("ActionConfig.actionType"));
        if (record.Has("QuestConfig"))
            CheckShape(content, record, "QuestConfig.data", Quests, record.Text("QuestConfig.type"));
        if (record.Has("GeneralVariablesConfig"))
            CheckTuning(content, record);
    }

    /// <summary>The tuning record is written as two lists; each key has to be a field of the tuning data.</summary>
    private static void CheckTuning(Content content, Record record)
    {
        var keys = record.Names("GeneralVariablesConfig.keys");
        var values = record["GeneralVariablesConfig.values"] as JArray ?? [];
        // The lengths have to agree for values[i] to exist, and keys may not repeat, because a
        // JObject throws on a second property of the same name.
        if (keys.Length != values.Count || keys.Distinct().Count() != keys.Length)
            content.Report(record, "GeneralVariablesConfig", "keys and values do not pair up");
        else
            record.Add("Tuning", new JObject(keys.Select((key, i) => new JProperty(key, values[i]))), record.FileOf("GeneralVariablesConfig")!);
        // Shapes gets its entry for Tuning even when the lists did not pair up; the value is
        // absent then, and CheckShape reports nothing more.
        CheckShape(content, record, "Tuning", new() { ["Tuning"] = typeof(GeneralVariablesConfig.Data) }, "Tuning");
    }

    private static void CheckShape(Content content, Record record, string path, Dictionary<string, Type> types, string name)
    {
        if (!types.TryGetValue(name, out var type))
        {
            // Without a class there is no entry in Shapes, so the reference rules do not look into
            // this path.
            content.Report(record, path, $"there is no '{name}'");
            return;
        }
        // Noted before the conversion, so that references are checked even in a value that fails
        // it.
        record.Shapes[path] = type;
        try
        {
            // The converted object is thrown away; only whether it can be made counts. An explicit
            // JSON null is there but converts to null and is reported as empty, while an absent
            // path is no mistake.
            if (record[path]?.ToObject(type, Strict) is null && record[path] is not null)
                content.Report(record, path, "is empty");
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException or ArgumentException or InvalidCastException or IndexOutOfRangeException or TargetInvocationException)
        {
            // The innermost error says which value was wrong; the wrapper around a constructor
            // that throws only says that a call failed.
            content.Report(record, path, error.GetBaseException().Message);
        }
    }

    /// <summary>
    /// Searches only the assembly in which the attribute itself is declared, so marked classes have
    /// to live there.
    /// </summary>
    private static Dictionary<string, Type> InContext<TContext>() where TContext : ContextAttribute =>
        typeof(TContext).Assembly.GetTypes().Where(type => type.IsDefined(typeof(TContext)))
            .ToDictionary(NameOf);

    /// <summary>What a component's class is called in the files.</summary>
    public static string NameOf(Type component) =>
        component.Name.EndsWith("Component", StringComparison.Ordinal) ? component.Name[..^"Component".Length] : component.Name;
}
