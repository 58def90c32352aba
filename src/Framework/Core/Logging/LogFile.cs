using System.Globalization;
using Hollowmarch.Engine;

namespace Quorvel.Framework;

/// <summary>
/// Where the log goes: a file in the data folder that only this user can read. A full file becomes the "previous" one,
/// so there are never more than two. Whoever plays from a console sees errors alone.
/// </summary>
public sealed class LogFile : IDisposable
{
    private readonly Lock gate = new();
    private readonly string folder;
    private readonly long limit;
    private StreamWriter? writer;

    private LogFile(string folder, long limit)
    {
        this.folder = folder;
        this.limit = limit;
    }

    /// <summary>The log of the running program, if it keeps one.</summary>
    public static LogFile? Current { get; private set; }

    public string Path => System.IO.Path.Combine(folder, "log.txt");

    private string PreviousPath => System.IO.Path.Combine(folder, "log-previous.txt");

    /// <summary>Begins to keep the log of this program.</summary>
    /// <param name="limit">Bytes that a file may hold.</param>
    public static LogFile Open(string folder, long limit = 1 << 20)
    {
        Current = new LogFile(folder, limit);
        Log.Written += Current.Write;
        return Current;
    }

    /// <summary>Deletes what has been written so far; the log goes on with a new file.</summary>
    public void Clear()
    {
        lock (gate)
        {
            Close();
            File.Delete(Path);
            File.Delete(PreviousPath);
        }
    }

    public void Dispose()
    {
        Log.Written -= Write;
        Current = null;
        lock (gate)
            Close();
    }

    private void Write(LogEntry entry)
    {
        var time = DateTime.Now.ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture);
        var line = $"{time} {entry.Kind,-9} {entry.Text}" + (entry.Exception == null ? "" : $"\n{entry.Exception}");
        lock (gate)
        {
            if (entry.Kind >= LogKind.Error)
                Console.Error.WriteLine(line);
            try
            {
                writer ??= Open();
                writer.WriteLine(line);
                if (writer.BaseStream.Length > limit)
                    Roll();
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // A log that cannot be written must not disturb the program.
                Close();
            }
        }
    }

    private StreamWriter Open()
    {
        var options = new FileStreamOptions { Mode = FileMode.Append, Access = FileAccess.Write, Share = FileShare.Read | FileShare.Delete };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new StreamWriter(Path, options) { AutoFlush = true };
    }

    private void Roll()
    {
        Close();
        File.Move(Path, PreviousPath, overwrite: true);
    }

    private void Close()
    {
        var closing = writer;
        writer = null;
        try
        {
            closing?.Dispose();
        }
        catch (IOException)
        {
            // It still wanted to write its rest, and the disk is full.
        }
    }
}
