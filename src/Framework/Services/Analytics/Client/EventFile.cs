using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Quorvel.Framework.Analytics;

/// <summary>
/// The events that wait, oldest first, in memory and as enciphered lines of a file. Saving writes only what has changed: new
/// lines go to the file's end, and blanks cover those that are gone. Once they fill half of it the file is written anew, so
/// thousands of events cost no more each than a few.
/// </summary>
internal sealed class EventFile
{
    /// <summary>Not static: the worker would make it, and writers are made on the main thread.</summary>
    private readonly LogWriter logger = QVLogger.GetLogWriter<EventFile>();

    private readonly string path;

    /// <summary>Guards the rest. Nobody holds it while the file is written, so that the game never waits for the disk.</summary>
    private readonly Lock turn = new();

    private readonly Crypter cipher = AnalyticsFiles.CreateCipher();

    /// <summary>As they stand in the file, with their line ends, which takes a fraction of the memory of the events themselves.</summary>
    private readonly List<ReadOnlyMemory<byte>> lines = [];

    /// <summary>How many of the lines the file has.</summary>
    private int saved;

    /// <summary>Where the first line begins in the file.</summary>
    private int start;

    /// <summary>Up to here the file is blank.</summary>
    private int blank;

    /// <summary>Where the next line goes.</summary>
    private int end;

    /// <summary>The file does not fit what is told of it here, so it must be written anew.</summary>
    private bool isOutdated;

    public EventFile(string path)
    {
        this.path = path;
        try
        {
            Load();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            isOutdated = true;
            logger.Critical($"Failed to load from buffer: {exception}");
        }
    }

    public bool IsEmpty
    {
        get
        {
            lock (turn)
                return lines.Count == 0;
        }
    }

    public void Add(Event anEvent)
    {
        lock (turn)
            lines.Add(LineOf(anEvent));
    }

    /// <summary>The oldest event. One that cannot be read is left out; those behind it are not.</summary>
    public Event? First
    {
        get
        {
            lock (turn)
            {
                for (; lines.Count > 0; RemoveFirst())
                {
                    if (Read(lines[0]) is { } anEvent)
                        return anEvent;
                }
                return null;
            }
        }
    }

    public void ReplaceFirst(Event anEvent)
    {
        lock (turn)
        {
            lines[0] = LineOf(anEvent);
            isOutdated = true;
        }
    }

    public void RemoveFirst()
    {
        lock (turn)
        {
            start += lines[0].Length;
            // A line that never came to the file has no place there to be covered.
            isOutdated |= saved == 0;
            saved--;
            lines.RemoveAt(0);
        }
    }

    /// <summary>Only one thread at a time calls this. A file that is written anew replaces the old one when it is whole.</summary>
    public void Save()
    {
        bool isAnew;
        int from, to, position;
        List<ReadOnlyMemory<byte>> added;
        lock (turn)
        {
            isAnew = isOutdated || start > 0 && start >= end - start;
            if (isAnew)
                saved = start = blank = end = 0;
            from = blank;
            to = blank = start;
            position = end;
            added = lines[saved..];
            end += added.Sum(static line => line.Length);
            saved = lines.Count;
            isOutdated = false;
        }
        try
        {
            var target = isAnew ? path + AnalyticsFiles.Unfinished : path;
            using (var file = new FileStream(target, LocalFiles.ForUser(isAnew ? FileMode.Create : FileMode.Open, FileAccess.Write)))
            {
                file.Position = from;
                file.Write(Encoding.ASCII.GetBytes(new string(' ', to - from)));
                file.Position = position;
                foreach (var line in added)
                    file.Write(line.Span);
            }
            if (isAnew)
                File.Move(target, path, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            lock (turn)
                isOutdated = true;
            logger.Warning($"Events wait in memory only, as their file cannot be written: {exception.Message}");
        }
    }

    private void Load()
    {
        using var file = new FileStream(path, LocalFiles.ForUser(FileMode.OpenOrCreate, FileAccess.Read));
        var text = new byte[file.Length];
        file.ReadExactly(text);
        // The program ended while it wrote the last line.
        isOutdated = text is [.., not (byte)'\n'];
        if (isOutdated)
            text = [.. text, (byte)'\n'];
        start = blank = text.AsSpan().IndexOfAnyExcept((byte)' ') is var first and > 0 ? first : 0;
        for (end = start; end < text.Length; end += lines[^1].Length)
            lines.Add(text.AsMemory(end, text.AsSpan(end).IndexOf((byte)'\n') + 1));
        saved = lines.Count;
    }

    private ReadOnlyMemory<byte> LineOf(Event anEvent) => Encoding.ASCII.GetBytes(cipher.encrypt(QVJson.Serialize(anEvent)) + System.Environment.NewLine);

    private Event? Read(ReadOnlyMemory<byte> line)
    {
        try
        {
            return QVJson.Deserialize<Event>(cipher.decrypt(Encoding.ASCII.GetString(line.Span)));
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException or JsonException)
        {
            logger.Critical($"Failed to load from buffer: {exception}");
            return null;
        }
    }
}
