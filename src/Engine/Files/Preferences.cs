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
        try
        {
            if (!File.Exists(path))
                return new Values();
            using var file = JsonDocument.Parse(HeldFile.Read(path));
            return Read(file.RootElement);
        }
        catch (Exception exception) when (HeldFile.IsCause(exception))
        {
            // The next save would destroy them.
            throw new HostException($"The game cannot read your settings:\n{path}\n\n{exception.Message}");
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or FormatException or IOException or UnauthorizedAccessException)
        {
            AtomicFile.SetAside(path, exception.Message);
        }
        return new Values();
    }

    /// <summary>By hand, because the window waits for it, and the serializer takes many times as long to begin.</summary>
    private static Values Read(JsonElement file)
    {
        var read = new Values();
        foreach (var kind in file.EnumerateObject())
        {
            foreach (var entry in kind.Value.EnumerateObject())
            {
                switch (kind.Name)
                {
                    case nameof(Values.Ints):
                        read.Ints[entry.Name] = entry.Value.GetInt32();
                        break;
                    case nameof(Values.Floats):
                        // What is no finite number stands there as a text.
                        read.Floats[entry.Name] = entry.Value.ValueKind == JsonValueKind.String
                            ? float.Parse(entry.Value.GetString()!, CultureInfo.InvariantCulture)
                            : entry.Value.GetSingle();
                        break;
                    case nameof(Values.Texts):
                        read.Texts[entry.Name] = entry.Value.GetString()!;
                        break;
                }
            }
        }
        return read;
    }

    private sealed class Values
    {
        public Dictionary<string, int> Ints = [];
        public Dictionary<string, float> Floats = [];
        public Dictionary<string, string> Texts = [];
    }
}
