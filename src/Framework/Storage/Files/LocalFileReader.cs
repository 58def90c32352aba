namespace Quorvel.Framework;

/// <summary>Reads a text file line by line. A missing file is made, empty.</summary>
public class LocalFileReader(string i_fileName) : IDisposable
{
    private readonly StreamReader m_reader = new(new FileStream(i_fileName, LocalFiles.ForUser(FileMode.OpenOrCreate, FileAccess.Read)));

    /// <summary>Null at the end of the file, and after <see cref="Close"/>.</summary>
    public virtual string? ReadLine() => IsOpen ? m_reader.ReadLine() : null;

    /// <summary>What is left of the file, as it stands there; null at its end.</summary>
    public virtual string? ReadToEnd() => IsOpen && !m_reader.EndOfStream ? m_reader.ReadToEnd() : null;

    public void Close() => m_reader.Dispose();

    public void Dispose()
    {
        Close();
        GC.SuppressFinalize(this);
    }

    private bool IsOpen => m_reader.BaseStream is { CanRead: true };
}

/// <summary>Reads a file of an <see cref="EncryptedLocalWriter"/>. Lines that another key has written are an error, or nonsense.</summary>
public sealed class EncryptedLocalReader(string i_fileName, Crypter _crypter) : LocalFileReader(i_fileName)
{
    public EncryptedLocalReader(string i_fileName, string i_key, byte[] i_iv) : this(i_fileName, new Crypter(i_key, i_iv)) { }

    public override string? ReadLine() => base.ReadLine() is { } line ? _crypter.decrypt(line) : null;
}
