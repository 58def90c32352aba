namespace Quorvel.Framework;

/// <summary>
/// Lines without end, in a file that only this user can read. A full file becomes the "previous" one, so there are never
/// more than two. One thread at a time.
/// </summary>
/// <param name="limit">Bytes that a file may hold.</param>
public sealed class RollingFile(string path, long limit) : IDisposable
{
    private StreamWriter? writer;

    public string Path => path;

    private string PreviousPath => System.IO.Path.ChangeExtension(path, null) + "-previous" + System.IO.Path.GetExtension(path);

    /// <summary>The line is in the file when this returns.</summary>
    public void WriteLine(string line)
    {
        writer ??= Open();
        writer.WriteLine(line);
        if (writer.BaseStream.Length <= limit)
            return;
        Dispose();
        File.Move(path, PreviousPath, overwrite: true);
    }

    /// <summary>What the files hold, the oldest line first.</summary>
    public List<string> ReadLines()
    {
        Dispose();
        return [.. new[] { PreviousPath, path }.Where(File.Exists).SelectMany(File.ReadLines)];
    }

    /// <summary>The text at the end of the newest file.</summary>
    public string ReadEnd(int bytes)
    {
        Dispose();
        var newest = File.Exists(path) ? path : PreviousPath;
        if (!File.Exists(newest))
            return "";
        using var reader = new StreamReader(newest);
        reader.BaseStream.Position = Math.Max(0, reader.BaseStream.Length - bytes);
        return reader.ReadToEnd();
    }

    /// <summary>Deletes everything; the next line begins a new file.</summary>
    public void Clear()
    {
        Dispose();
        File.Delete(path);
        File.Delete(PreviousPath);
    }

    /// <summary>Lets the file go until the next line.</summary>
    public void Dispose()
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

    private StreamWriter Open() => new(path, LocalFiles.ForUser(FileMode.Append, FileAccess.Write)) { AutoFlush = true };
}
