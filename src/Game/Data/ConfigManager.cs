using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// The records of the configuration files: reads them, and finds them by id or by what they carry.
public static class ConfigManager
{
    private static ConfigContext Context => Contexts.sharedInstance.config;

    /// Reads one file: record ids with their components. Gives the records that are new, in the order of the file.
    /// A component that cannot be read ends the reading; with onFault it is told there, left out, and the reading goes on.
    public static List<ConfigEntity> LoadJSON(string data, Action<Exception>? onFault = null)
    {
        if (!Context.hasConfig)
            Context.SetConfig([]);
        var created = new List<ConfigEntity>();
        foreach (var (id, components) in QVJson.Parse(data))
        {
            if (!Context.config.entities.TryGetValue(id, out var record))
            {
                record = Context.CreateEntity();
                record.AddId(id);
                Context.config.entities.Add(id, record);
                created.Add(record);
            }
            foreach (var (name, value) in components as JObject ?? throw new JsonException($"The record {id} is no object."))
                AddComponent(record, name, value!, onFault);
        }
        return created;
    }

    public static bool ConfigEntityExists(string id) => Context.config.entities.ContainsKey(id);

    /// Finds a record; a missing one is not reported.
    public static bool TryGetConfigEntity(string id, [NotNullWhen(true)] out ConfigEntity? entity) =>
        Context.config.entities.TryGetValue(id, out entity);

    /// Finds a record, and reports a missing one.
    public static ConfigEntity? GetConfigEntity(string? id)
    {
        if (!string.IsNullOrEmpty(id) && TryGetConfigEntity(id, out var entity))
            return entity;
        ErrorReporting.RecordException("Invalid config entity id", $"Cannot find config entity for '{id}'");
        return null;
    }

    /// The record that an entity was made from.
    public static ConfigEntity? GetConfigEntity(IIdEntity entity) => GetConfigEntity(entity.id.value);

    /// All records that a matcher accepts, in the order of the files. For reading only.
    public static ConfigEntity[] GetConfigEntities(Matcher<ConfigEntity> matcher) => Context.GetGroup(matcher).GetEntities();

    private static void AddComponent(ConfigEntity record, string name, JToken value, Action<Exception>? onFault)
    {
        var index = Context.GetComponentIndex(name);
        if (index < 0)
            return;
        try
        {
            if (Context.DeserializeComponent(index, value) is not { } component)
                return;
            if (record.HasComponent(index))
                Log.Error($"{name} component is already added to {record.id.value} config!");
            else
                record.AddComponent(index, component);
        }
        catch (Exception error)
        {
            var fault = new JsonException($"{name} of the record {record.id.value} cannot be read: {error.GetBaseException().Message}", error);
            (onFault ?? throw fault)(fault);
        }
    }
}
