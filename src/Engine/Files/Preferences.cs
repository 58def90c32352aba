using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Hollowmarch.Engine;

/// <summary>
/// Small values kept between runs, by name. A name holds one value; asking for it as another kind gives the default.
/// Kept values reach the disk with <see cref="Save"/>, which also runs when the program pauses or ends.
/// </summary>
public static class Preferences
{
    private static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,
        WriteIndented = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    private static Values? values;
    private static bool changed;
    private static bool isForgotten;

    public static int GetInt(string name, int defaultValue = 0) => Current.Ints.GetValueOrDefault(name, defaultValue);

    public static float GetFloat(string name, float defaultValue = 0) => Current.Floats.GetValueOrDefault(name, defaultValue);

    public static string GetString(string name, string defaultValue = "") => Current.Texts.GetValueOrDefault(name, defaultValue);

    public static void SetInt(string name, int value) => Set(Current.Ints, name, value);

    public static void SetFloat(string name, float value) => Set(Current.Floats, name, value);

    public static void SetString(string name, string value) => Set(Current.Texts, name, value);

    public static bool Has(string name) =>
        Current.Ints.ContainsKey(name) || Current.Floats.ContainsKey(name) || Current.Texts.ContainsKey(name);

    public static void Delete(string name)
    {
        if (Current.Ints.Remove(name) || Current.Floats.Remove(name) || Current.Texts.Remove(name))
            changed = true;
    }

    public static void DeleteAll()
    {
        values = new Values();
        changed = true;
    }

    /// <summary>Forgets all values, and deletes them. For the rest of the run new ones are not written.</summary>
    public static void Forget()
    {
        DeleteAll();
        isForgotten = true;
        File.Delete(FilePath);
    }

    /// <summary>Writes what has changed. A disk that refuses is logged; the next call tries again.</summary>
    public static void Save()
    {
        if (!changed || isForgotten)
            return;
        try
        {
            AtomicFile.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(values, Format));
            changed = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Preferences are not saved: {exception.Message}");
        }
    }

    internal static void Reset()
    {
        values = null;
        changed = isForgotten = false;
    }

    private static string FilePath => Path.Combine(App.PersistentDataPath, "preferences.json");

    private static Values Current => values ??= Read();

    private static void Set<T>(Dictionary<string, T> kind, string name, T value)
    {
        if (kind.TryGetValue(name, out var old) && EqualityComparer<T>.Default.Equals(old, value))
            return;
        Delete(name);
        kind[name] = value;
        changed = true;
    }

    private static Values Read()
    {
        var path = FilePath;
        var read = new Values();
        var faults = new List<string>();
        try
        {
            if (!File.Exists(path))
                return read;
            using var file = JsonDocument.Parse(HeldFile.Read(path));
            foreach (var kind in file.RootElement.EnumerateObject())
            {
                foreach (var entry in kind.Value.EnumerateObject())
                {
                    if (!TryRead(read, kind.Name, entry))
                        faults.Add($"{kind.Name}: {entry.Name}");
                }
            }
        }
        catch (Exception exception) when (HeldFile.IsCause(exception))
        {
            // The next save would destroy them.
            throw new HostException($"The game cannot read your settings:\n{path}\n\n{exception.Message}");
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            faults.Add(exception.Message);
        }
        if (faults.Count > 0)
        {
            AtomicFile.SetAside(path, $"Lost are {string.Join(", ", faults)}");
            changed = true;
        }
        return read;
    }

    /// <summary>By hand, because the window waits for it, and the serializer takes many times as long to begin.</summary>
    private static bool TryRead(Values read, string kind, JsonProperty entry)
    {
        var isText = entry.Value.ValueKind == JsonValueKind.String;
        switch (kind)
        {
            case nameof(Values.Ints):
                return entry.Value.ValueKind == JsonValueKind.Number && entry.Value.TryGetInt32(out var number) && read.Ints.TryAdd(entry.Name, number);
            case nameof(Values.Floats):
                // What is no finite number stands there as a text.
                var value = 0f;
                return (isText ? float.TryParse(entry.Value.GetString(), CultureInfo.InvariantCulture, out value)
                    : entry.Value.ValueKind == JsonValueKind.Number && entry.Value.TryGetSingle(out value)) && read.Floats.TryAdd(entry.Name, value);
            case nameof(Values.Texts):
                return isText && read.Texts.TryAdd(entry.Name, entry.Value.GetString()!);
            default:
                return true;
        }
    }

    private sealed class Values
    {
        public Dictionary<string, int> Ints = [];
        public Dictionary<string, float> Floats = [];
        public Dictionary<string, string> Texts = [];
    }
}
