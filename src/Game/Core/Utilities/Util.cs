using System.Globalization;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Runs actions later, whatever becomes of the object that asked for it; helps with colours, folders, lines and tables. Nothing uses it yet.</summary>
public static class Util
{
    /// <summary>With no frames to wait the action runs at once.</summary>
    public static void CallFrameDelayed(int frames, Action action) =>
        SceneAttachment.AttachCoroutine(PerformAfterFrame(frames, action));

    /// <summary>After seconds of game time.</summary>
    public static void CallTimeDelayed(float seconds, Action action) =>
        SceneAttachment.AttachCoroutine(WaitOnAction(seconds, action));

    /// <summary>After seconds of real time; the handle can stop it.</summary>
    public static Routine CallRealTimeDelayed(float seconds, Action action) =>
        SceneAttachment.AttachCoroutine(WaitRealTimeOnAction(seconds, action));

    public static IEnumerator<Wait?> PerformAfterFrame(int count, Action action)
    {
        for (; count > 0; count--)
            yield return null;
        action();
    }

    public static IEnumerator<Wait?> WaitOnAction(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }

    public static IEnumerator<Wait?> WaitRealTimeOnAction(float seconds, Action action)
    {
        yield return Wait.RealSeconds(seconds);
        action();
    }

    /// <summary>Reads "5E78BD"; what follows the first six digits is not read.</summary>
    public static Color HexToColor(string hex) => Color.FromHex(hex[..6]);

    /// <summary>For colour tags in texts.</summary>
    public static string ColorToHex(Color color) => color.WithAlpha(1).ToString()[1..7].ToUpperInvariant();

    public static string GetSystemRootDirectoryPath() => Path.GetPathRoot(Environment.SystemDirectory) is { Length: > 0 } root ? root : "/";

    /// <summary>Where the system wants programs to keep their users' files.</summary>
    public static string GetSystemDataDirectoryPath() => Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData);

    /// <summary>What the player may still write to the disk that holds the folder.</summary>
    public static long GetAvailableBytes(string path) => new DriveInfo(path).AvailableFreeSpace;

    /// <summary>A smooth line through all points, with new ones between them as close as the segment size.</summary>
    public static List<Vector3> SmoothLine(IReadOnlyList<Vector3> points, float segmentSize)
    {
        var (x, y, z) = (Through(static point => point.x), Through(static point => point.y), Through(static point => point.z));
        var line = new List<Vector3>();
        for (var i = 0; i < points.Count; i++)
        {
            line.Add(points[i]);
            var count = i + 1 < points.Count ? (int)(Vector3.Distance(points[i], points[i + 1]) / segmentSize) : 0;
            for (var j = 1; j < count; j++)
            {
                var time = i + (float)j / count;
                line.Add(new Vector3(x.At(time), y.At(time), z.At(time)));
            }
        }
        return line;

        Curve Through(Func<Vector3, float> coordinate) => new([.. points.Select((point, i) => ((float)i, coordinate(point)))]);
    }

    /// <summary>Writes a table for a spreadsheet: a row for each element, a column for each value of the first.</summary>
    /// <param name="key">The file's name and the heading of the rows' names.</param>
    /// <param name="folderName">In the player's data folder.</param>
    /// <returns>The file.</returns>
    public static string SaveCsv(string key, string folderName, IReadOnlyDictionary<string, IReadOnlyDictionary<string, object?>> elements)
    {
        IEnumerable<string> columns = elements.Values.FirstOrDefault()?.Keys ?? [];
        var rows = elements.Select(element => columns.Select(column => element.Value.GetValueOrDefault(column)).Prepend(element.Key))
            .Prepend(columns.Prepend(key));
        var path = Path.Combine(App.PersistentDataPath, folderName, key + ".csv");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllLines(path, rows.Select(static row => string.Join(',', row.Select(Field))));
        return path;

        static string Field(object? value)
        {
            var text = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
            return text.AsSpan().IndexOfAny(",\"\r\n") < 0 ? text : $"\"{text.Replace("\"", "\"\"")}\"";
        }
    }
}

/// <summary>Keeps each number of a vector between two others. Nothing uses it yet.</summary>
public static class VectorExtensions
{
    public static Vector2 Clamp(this Vector2 vector, Vector2 min, Vector2 max) =>
        new(Math.Clamp(vector.x, min.x, max.x), Math.Clamp(vector.y, min.y, max.y));

    public static Vector3 Clamp(this Vector3 vector, Vector3 min, Vector3 max) =>
        new(Math.Clamp(vector.x, min.x, max.x), Math.Clamp(vector.y, min.y, max.y), Math.Clamp(vector.z, min.z, max.z));
}

/// <summary>Makes one path of several parts. Nothing uses it yet.</summary>
public static class PathExtension
{
    /// <summary>Joins the parts one by one; a part that begins at the root replaces those before it.</summary>
    public static string Combine(params string[] parts) => parts.Aggregate("", Path.Combine);
}
