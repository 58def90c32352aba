using System.Globalization;
using Newtonsoft.Json;

namespace Quorvel.Pinegrove;

/// <summary>A number that content writes as one ("30") or as a range ("30,60"). A range gives a new number at each use.</summary>
[JsonConverter(typeof(Converter))]
public readonly struct MinMaxValue
{
    private const float Unused = -1;

    private readonly bool isSingle;
    private readonly float value;
    private readonly float min;
    private readonly float max;

    public MinMaxValue(float value)
    {
        isSingle = true;
        this.value = value;
        min = Unused;
        max = Unused;
    }

    public MinMaxValue(float min, float max)
    {
        isSingle = false;
        value = Unused;
        this.min = min;
        this.max = max;
    }

    public MinMaxValue(string text)
    {
        var parts = text.Split(',');
        this = parts.Length == 1 ? new MinMaxValue(Parse(parts[0])) : new MinMaxValue(Parse(parts[0]), Parse(parts[1]));
    }

    public static implicit operator float(MinMaxValue value) => value.GetValue();

    /// <summary>The upper bound of a range is never drawn.</summary>
    public static explicit operator int(MinMaxValue value) =>
        value.isSingle ? (int)value.value : RandomGenerator.Global.Range((int)value.min, (int)value.max);

    public float GetValue() => isSingle ? value : RandomGenerator.Global.Range(min, max);

    public override string ToString() => isSingle
        ? string.Create(CultureInfo.InvariantCulture, $"{value}")
        : string.Create(CultureInfo.InvariantCulture, $"min: {min} max: {max}");

    private static float Parse(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private sealed class Converter : JsonConverter<MinMaxValue>
    {
        public override MinMaxValue ReadJson(
            JsonReader reader, Type objectType, MinMaxValue existingValue, bool hasExistingValue, JsonSerializer serializer) =>
            new(Convert.ToString(reader.Value, CultureInfo.InvariantCulture) ?? "");

        public override void WriteJson(JsonWriter writer, MinMaxValue value, JsonSerializer serializer) =>
            writer.WriteValue(value.isSingle
                ? string.Create(CultureInfo.InvariantCulture, $"{value.value}")
                : string.Create(CultureInfo.InvariantCulture, $"{value.min},{value.max}"));
    }
}
