using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The records of the configuration files: reads them, and finds them by id or by what they carry.</summary>
public static class ConfigManager
{
    private static ConfigContext Context => Contexts.sharedInstance.config;

    /// <summary>
    /// Reads one file: record ids with their components. Gives the records that are new, in the order of the file.
    /// A component that cannot be read ends the reading; with onFault it is told there, left out, and the reading goes on.
    /// </summary>
    public static List<ConfigEntity> LoadJSON(string data, Action<Exception>? onFault = null) => Add(Read(data, Context), onFault);

    /// <summary>The same for a text of the content, such as "Data/GameData/Actions". Nothing uses it yet.</summary>
    public static List<ConfigEntity> LoadFile(string path, Action<Exception>? onFault = null) =>
        LoadJSON(Resources.LoadText(path) ?? throw new FileNotFoundException($"There is no {path}"), onFault);

    /// <summary>The work of reading a file, which any thread can do: the game's entities are left alone.</summary>
    internal static List<ConfigRecord> Read(string data, ConfigContext context) =>
        [.. QVJson.Parse(data).Properties().Select(record => new ConfigRecord(record.Name, record.Value switch
        {
            JObject components => [.. components.Properties().Select(component => ReadComponent(context, record.Name, component))],
            { Type: JTokenType.Null } => [(-1, null, new JsonException($"The record {record.Name} is null."))],
            _ => throw new JsonException($"The record {record.Name} is no object."),
        }))];

    /// <summary>Makes entities of the records.</summary>
    internal static List<ConfigEntity> Add(List<ConfigRecord> records, Action<Exception>? onFault)
    {
        if (!Context.hasConfig)
            Context.SetConfig([]);
        var created = new List<ConfigEntity>();
        foreach (var (id, components) in records)
        {
            if (!Context.config.entities.TryGetValue(id, out var record))
            {
                record = Context.CreateEntity();
                record.AddId(id);
                Context.config.entities.Add(id, record);
                created.Add(record);
            }
            foreach (var (index, component, fault) in components)
            {
                if (fault != null)
                    (onFault ?? throw fault)(fault);
                else if (component == null)
                    continue;
                else if (record.HasComponent(index))
                    Log.Error($"{Context.ComponentNames[index]} component is already added to {id} config!");
                else
                    record.AddComponent(index, component);
            }
        }
        return created;
    }

    public static bool ConfigEntityExists(string id) => Context.config.entities.ContainsKey(id);

    /// <summary>Finds a record; a missing one is not reported.</summary>
    public static bool TryGetConfigEntity(string id, [NotNullWhen(true)] out ConfigEntity? entity) =>
        Context.config.entities.TryGetValue(id, out entity);

    /// <summary>Finds a record, and reports a missing one.</summary>
    public static ConfigEntity? GetConfigEntity(string? id)
    {
        if (!string.IsNullOrEmpty(id) && TryGetConfigEntity(id, out var entity))
            return entity;
        ErrorReporting.RecordException("Invalid config entity id", $"Cannot find config entity for '{id}'");
        return null;
    }

    /// <summary>The record that an entity was made from.</summary>
    public static ConfigEntity? GetConfigEntity(IIdEntity entity) => GetConfigEntity(entity.id.value);

    /// <summary>All records that a matcher accepts, in the order of the files. For reading only.</summary>
    public static ConfigEntity[] GetConfigEntities(Matcher<ConfigEntity> matcher) => Context.GetGroup(matcher).GetEntities();

    /// <summary>Nothing for a name that is no component, and for a text that holds nothing.</summary>
    private static (int, IComponent?, Exception?) ReadComponent(ConfigContext context, string id, JProperty component)
    {
        var index = context.GetComponentIndex(component.Name);
        if (index < 0)
            return default;
        try
        {
            return (index, context.DeserializeComponent(index, component.Value), null);
        }
        catch (Exception error)
        {
            return (index, null, new JsonException($"{component.Name} of the record {id} cannot be read: {error.GetBaseException().Message}", error));
        }
    }
}

/// <summary>A record of a configuration file with its components by index, or with what is wrong with them.</summary>
internal sealed record ConfigRecord(string Id, List<(int Index, IComponent? Component, Exception? Fault)> Components);
