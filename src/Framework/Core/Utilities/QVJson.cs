using Hollowmarch.Engine;
using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>The one JSON reader and writer. Texts that look like dates stay texts, and a file never names the type to build.</summary>
public static class QVJson
{
    public static readonly JsonSerializerSettings Settings = new() { DateParseHandling = DateParseHandling.None };

    public static string Serialize(object? value) => JsonConvert.SerializeObject(value, Settings);

    public static T? Deserialize<T>(string text) => JsonConvert.DeserializeObject<T>(text, Settings);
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
