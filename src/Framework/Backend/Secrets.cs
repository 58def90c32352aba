using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>
/// The keys and tokens that no source code may hold. Each is made at its first need and kept in a file that only the user
/// can read. With real servers, theirs are written into that file by hand.
/// </summary>
public sealed class Secrets(string folder)
{
    public const string FileName = "secrets.json";

    /// <summary>The compliance server and the game sign with it.</summary>
    public const string Compliance = "compliance";

    /// <summary>The game signs with it what it asks the risk server.</summary>
    public const string Risk = "risk";

    /// <summary>Begins the names of those that encipher the player's files.</summary>
    public const string Analytics = "analytics ";

    public const string LowerCase = "abcdefghijklmnopqrstuvwxyz0123456789";
    public const string MixedCase = LowerCase + "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    public const string Hexadecimal = "0123456789abcdef";

    private readonly string path = Path.Combine(folder, FileName);
    private readonly Lock turn = new();
    private Dictionary<string, string>? values;
    private bool canWrite = true;

    /// <param name="characters">What a new one consists of.</param>
    public string Get(string name, int length = 32, string characters = MixedCase)
    {
        lock (turn)
        {
            values ??= Load();
            if (values.TryGetValue(name, out var value))
                return value;
            value = values[name] = RandomNumberGenerator.GetString(characters, length);
            Save(values);
            return value;
        }
    }

    /// <summary>The text with stars in place of every secret, for files that leave this computer.</summary>
    public string Hide(string text)
    {
        lock (turn)
            return (values ??= Load()).Values.Where(static value => value != "").Aggregate(text, static (rest, value) => rest.Replace(value, "***"));
    }

    /// <summary>Deletes them; for the rest of the run new ones are not written.</summary>
    /// <param name="keepsShared">Only those go that nobody else knows.</param>
    public void Forget(bool keepsShared)
    {
        lock (turn)
        {
            values ??= Load();
            if (!keepsShared)
                File.Delete(path);
            else if (canWrite)
                Save(values.Where(static secret => !secret.Key.StartsWith(Analytics, StringComparison.Ordinal)).ToDictionary());
            canWrite = false;
        }
    }

    private void Save(Dictionary<string, string> secrets)
    {
        if (!canWrite)
            return;
        try
        {
            AtomicFile.Write(path, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(secrets, Formatting.Indented)));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{FileName} cannot be written, so its secrets hold for this run only: {exception.Message}");
        }
    }

    private Dictionary<string, string> Load()
    {
        try
        {
            return File.Exists(path) ? QVJson.Deserialize<Dictionary<string, string>>(File.ReadAllText(path)) ?? [] : [];
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            // Somebody has written their own into it, and would lose them.
            canWrite = false;
            Log.Error($"{path} cannot be read and is left as it is; until it is mended or deleted, each run has new secrets: {exception.Message}");
            return [];
        }
    }
}
