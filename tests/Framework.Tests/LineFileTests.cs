using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class LineFileTests : IDisposable
{
    private const string Key = "00112233445566778899AABBccddeeff";

    private readonly TemporaryFolder folder = new();

    private string Path => System.IO.Path.Combine(folder.Path, "lines");

    public void Dispose() => folder.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Lines_come_back_as_they_were_and_a_new_writer_begins_anew(bool isEnciphered)
    {
        var iv = new byte[16];
        using (var old = new LocalFileWriter(Path))
            old.WriteLine("a much longer line of an earlier file");
        using (var writer = isEnciphered ? new EncryptedLocalWriter(Path, Key, iv) : new LocalFileWriter(Path))
        {
            foreach (var line in (string[])["schön", "", "b"])
                writer.WriteLine(line);
            // While the writer is open: what was written is there.
            Assert.Equal(!isEnciphered, File.ReadAllText(Path).Contains("schön"));
        }

        using var reader = isEnciphered ? new EncryptedLocalReader(Path, Key, iv) : new LocalFileReader(Path);
        Assert.Equal(["schön", "", "b", null], new[] { reader.ReadLine(), reader.ReadLine(), reader.ReadLine(), reader.ReadLine() });
        reader.Close();
        Assert.Null(reader.ReadLine());
    }

    [Fact]
    public void A_missing_file_is_made_and_empty()
    {
        using (var reader = new LocalFileReader(Path))
            Assert.Equal((null, null), (reader.ReadLine(), reader.ReadToEnd()));
        Assert.Equal("", File.ReadAllText(Path));
    }

    /// <summary>Made with another program, so that files of other versions stay readable.</summary>
    [Fact]
    public void The_fixed_format_reads_what_others_wrote() =>
        Assert.Equal("hollow", new Crypter(Key, new byte[16]).decrypt("UH5fGEsRXdod3c29EMWxMg=="));
}
