using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quorvel.Framework;

/// <summary>The one JSON reader and writer. Texts that look like dates stay texts, and "$type" or "$id" are names like any other.</summary>
public static class QVJson
{
    public static readonly JsonSerializerSettings Settings = new()
    {
        DateParseHandling = DateParseHandling.None,
        MetadataPropertyHandling = MetadataPropertyHandling.Ignore,
    };

    public static string Serialize(object? value) => JsonConvert.SerializeObject(value, Settings);

    public static T? Deserialize<T>(string text) => JsonConvert.DeserializeObject<T>(text, Settings);

    /// <summary>The object as it is written, its values unread. Much quicker at the start than reading into a map.</summary>
    public static JObject Parse(string text)
    {
        using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
        return JObject.Load(reader);
    }
}

/// <summary>JSON for callers that can do without the result: a failure is logged and gives nothing.</summary>
public static class JSONHelpers
{
    public static string? Serialize<T>(T value) => Try(() => QVJson.Serialize(value), value?.GetType() ?? typeof(T));

    public static T? Deserialize<T>(string text) => Try(() => QVJson.Deserialize<T>(text), typeof(string));

    private static T? Try<T>(Func<T?> convert, Type given)
    {
        try
        {
            return convert();
        }
        catch (Exception exception)
        {
            Log.Error($"Not able to serialize object type {given.FullName}: {exception}");
            return default;
        }
    }
}
