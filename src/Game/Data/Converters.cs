using Newtonsoft.Json;

namespace Quorvel.Pinegrove;

/// Writes one type in a form that the reader understands without help.
public abstract class WriteOnlyConverter<T> : JsonConverter
{
    public override bool CanRead => false;

    public override bool CanConvert(Type objectType) => objectType == typeof(T);

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
        throw new NotImplementedException("Unnecessary because CanRead is false. The type will skip the converter.");

    public sealed override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        writer.WriteStartObject();
        WriteMembers(writer, (T)value!);
        writer.WriteEndObject();
    }

    protected abstract void WriteMembers(JsonWriter writer, T value);
}

public sealed class Vector3Converter : WriteOnlyConverter<Vector3>
{
    protected override void WriteMembers(JsonWriter writer, Vector3 value)
    {
        writer.WritePropertyName("x");
        writer.WriteValue(value.x);
        writer.WritePropertyName("y");
        writer.WriteValue(value.y);
        writer.WritePropertyName("z");
        writer.WriteValue(value.z);
    }
}

public sealed class Vector2Converter : WriteOnlyConverter<Vector2>
{
    protected override void WriteMembers(JsonWriter writer, Vector2 value)
    {
        writer.WritePropertyName("x");
        writer.WriteValue(value.x);
        writer.WritePropertyName("y");
        writer.WriteValue(value.y);
    }
}

public sealed class Vector2IntConverter : WriteOnlyConverter<Vector2Int>
{
    protected override void WriteMembers(JsonWriter writer, Vector2Int value)
    {
        writer.WritePropertyName("x");
        writer.WriteValue(value.x);
        writer.WritePropertyName("y");
        writer.WriteValue(value.y);
    }
}

/// Writes a reference to an entity by its number, without what the entity holds.
public sealed class EntityConverter<T> : WriteOnlyConverter<T> where T : Entity
{
    protected override void WriteMembers(JsonWriter writer, T value)
    {
        writer.WritePropertyName("index");
        writer.WriteValue(value.CreationIndex);
    }
}
