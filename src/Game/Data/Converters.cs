using Newtonsoft.Json;

namespace Quorvel.Pinegrove;

/// <summary>Writes one type with exactly these members. The reader needs no help with them.</summary>
public abstract class WriteOnlyConverter<T>(params (string name, Func<T, object> read)[] members) : JsonConverter
{
    public override bool CanRead => false;

    public override bool CanConvert(Type objectType) => objectType == typeof(T);

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
        throw new NotImplementedException("Unnecessary because CanRead is false. The type will skip the converter.");

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        writer.WriteStartObject();
        foreach (var (name, read) in members)
        {
            writer.WritePropertyName(name);
            writer.WriteValue(read((T)value!));
        }
        writer.WriteEndObject();
    }
}

public sealed class Vector2Converter() : WriteOnlyConverter<Vector2>(("x", v => v.x), ("y", v => v.y));

public sealed class Vector3Converter() : WriteOnlyConverter<Vector3>(("x", v => v.x), ("y", v => v.y), ("z", v => v.z));

public sealed class Vector2IntConverter() : WriteOnlyConverter<Vector2Int>(("x", v => v.x), ("y", v => v.y));

/// <summary>A reference to an entity is its number, without what the entity holds.</summary>
public sealed class EntityConverter<T>() : WriteOnlyConverter<T>(("index", entity => entity.CreationIndex)) where T : Entity;
