using System.Text;

namespace Quorvel.Framework;

/// <summary>Begins a text file anew and writes it line by line; each line is in the file at once.</summary>
public class LocalFileWriter(string i_fileName) : IDisposable
{
    private readonly StreamWriter m_writer =
        new(new FileStream(i_fileName, LocalFiles.ForUser(FileMode.Create, FileAccess.Write)), new UTF8Encoding(false)) { AutoFlush = true };

    public virtual void WriteLine(string i_line) => m_writer.WriteLine(i_line);

    public void Close() => m_writer.Dispose();

    public void Dispose()
    {
        Close();
        GC.SuppressFinalize(this);
    }
}

/// <summary>Writes each line enciphered, on its own.</summary>
public sealed class EncryptedLocalWriter(string i_fileName, Crypter _crypter) : LocalFileWriter(i_fileName)
{
    public EncryptedLocalWriter(string i_fileName, string i_key, byte[] i_iv) : this(i_fileName, new Crypter(i_key, i_iv)) { }

    public override void WriteLine(string i_line) => base.WriteLine(_crypter.encrypt(i_line));
}

internal static class LocalFiles
{
    /// <summary>A new file can be read by the user alone; on Windows the folder sees to that.</summary>
    public static FileStreamOptions ForUser(FileMode mode, FileAccess access)
    {
        var options = new FileStreamOptions { Mode = mode, Access = access, Share = FileShare.ReadWrite | FileShare.Delete };
        if (!OperatingSystem.IsWindows() && mode != FileMode.Open)
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return options;
    }
}
