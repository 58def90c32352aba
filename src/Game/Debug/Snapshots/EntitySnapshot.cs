using System.Globalization;
using Newtonsoft.Json;

namespace Quorvel.Pinegrove;

/// <summary>Everything that the game's worlds hold at this moment.</summary>
public sealed class EntitySnapshot : ISnapshot
{
    private const string Separator = "\n\n--------\n\n";

    private static readonly JsonSerializerSettings Format = new()
    {
        ReferenceLoopHandling = ReferenceLoopHandling.Ignore,
        Converters =
        [
            new EntityConverter<GameEntity>(), new EntityConverter<PlayerEntity>(), new EntityConverter<ActionEntity>(),
            new EntityConverter<InputEntity>(), new EntityConverter<QuestEntity>(), new EntityConverter<ConfigEntity>(),
            new SceneObjectConverter(), new Vector2IntConverter(), new Vector2Converter(), new Vector3Converter(),
        ],
    };

    public byte[] Take()
    {
        var contexts = Contexts.sharedInstance;
        return Snapshot.Encode("Player Data: \n" + Write(contexts.player.playerDataEntity!.ToDict()) + Separator
            + Section("Game", contexts.game.GetEntities()) + Section("Action", contexts.action.GetEntities())
            + Section("Input", contexts.input.GetEntities()) + Section("Quest", contexts.quest.GetEntities()));
    }

    private static string Section(string name, IEnumerable<Entity> entities)
    {
        var records = new OrderedDictionary<string, object>();
        foreach (var entity in entities)
            records.Add(entity.CreationIndex.ToString(CultureInfo.InvariantCulture), entity.ToDict());
        return $"{name} Data: \n{Write(records)}{Separator}";
    }

    private static string Write(object value) => JsonConvert.SerializeObject(value, Format);
}

/// <summary>
/// Names a thing in place of telling all that it holds: objects of the scene and whatever the game knows by an interface
/// only, such as views and listeners.
/// </summary>
public sealed class SceneObjectConverter : JsonConverter
{
    public override bool CanRead => false;

    public override bool CanConvert(Type objectType) =>
        objectType.IsInterface || objectType.IsSubclassOf(typeof(Delegate)) || objectType.IsSubclassOf(typeof(Behaviour))
        || objectType.IsClass && objectType.Assembly == typeof(SceneObject).Assembly
        || Array.Exists(objectType.GetInterfaces(), static known => known.Assembly == typeof(SceneObjectConverter).Assembly);

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
        throw new NotImplementedException("Unnecessary because CanRead is false. The type will skip the converter.");

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        writer.WriteStartObject();
        writer.WritePropertyName("value");
        writer.WriteValue(value!.ToString());
        writer.WriteEndObject();
    }
}
