using System.Globalization;
using System.Text;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>A part of what a developer wants to know of a running game.</summary>
public interface ISnapshot
{
    byte[] Take();
}

/// <summary>
/// Bundles the state of the running game into one file for whoever is to help. The file holds JSON: Base64 by the name of
/// each part; parts and file are packed as <see cref="StringUtils.Pack"/> does it.
/// </summary>
public sealed class Snapshot
{
    private const string FilePrefix = "Snapshot";
    private const string LastPathKey = "last_snapshot_path";

    private static readonly PerRun<Snapshot> instance = new(static () => new Snapshot());
    private readonly List<ISnapshot> snapshots = [];

    public static Snapshot Instance => instance.Value;

    public void AddSnapshot(ISnapshot provider) => snapshots.Add(provider);

    /// <summary>Writes the file in place of the last one. A part that fails is left out. Nothing outlives the deletion of the player's data.</summary>
    public void Take()
    {
        if (GameServices.Data.DisablePersistency)
            return;
        var parts = new OrderedDictionary<string, byte[]>();
        foreach (var snapshot in snapshots)
        {
            try
            {
                parts.Add(snapshot.GetType().Name + FileTime(), StringUtils.Pack(snapshot.Take()));
            }
            catch (Exception exception)
            {
                Log.Exception(exception, $"{snapshot.GetType().Name} is left out of the snapshot");
            }
        }
        var path = Path.Combine(App.PersistentDataPath, FilePrefix + FileTime());
        AtomicFile.Write(path, StringUtils.Pack(Encoding.UTF8.GetBytes(QVJson.Serialize(parts))));
        Replace(Preferences.GetString(LastPathKey), path);
        FileSharing.Share(path, "Support-Snapshot", Time.UtcNow.ToString("MM/dd/yyyy HH:mm:ss", CultureInfo.InvariantCulture));
    }

    /// <summary>Text for a snapshot, which goes to other people: without the keys and tokens of this installation.</summary>
    internal static byte[] Encode(string text) => Encoding.UTF8.GetBytes(Backend.Current.Secrets.Hide(text));

    private static string FileTime() => Time.UtcNow.ToFileTimeUtc().ToString(CultureInfo.InvariantCulture);

    /// <summary>The old file goes last, and only if it is a snapshot: anybody may have written into the preferences.</summary>
    private static void Replace(string old, string path)
    {
        Preferences.SetString(LastPathKey, path);
        Preferences.Save();
        if (old != path && Path.GetDirectoryName(old) == App.PersistentDataPath && Path.GetFileName(old).StartsWith(FilePrefix, StringComparison.Ordinal))
            File.Delete(old);
    }
}

/// <summary>What stands in for the share sheet of a telephone: the file's folder opens, and its path can be pasted.</summary>
internal static class FileSharing
{
    public static void Share(string path, string subject, string text)
    {
        Terminal.Logger.Log($"{subject} {text}\n{path}");
        App.Copy(path);
        App.ShowFile(path);
    }
}
