using System.Runtime.CompilerServices;

namespace Hollowmarch.Game.Tests;

/// <summary>The content folder. A test can put another text in the place of a file to see what the checks say about it.</summary>
/// <param name="folder">Another one than that of this repository.</param>
internal sealed class ContentFiles(string? folder = null)
{
    private readonly string root = folder ?? Path.GetFullPath(Path.Combine(Path.GetDirectoryName(ThisFile())!, "../../../content"));

    private readonly Dictionary<string, string> replaced = [];

    public bool Exists(string path) => replaced.ContainsKey(path) || File.Exists(Path.Combine(root, path));

    public string Text(string path) => replaced.GetValueOrDefault(path) ?? File.ReadAllText(Path.Combine(root, path));

    public Stream Open(string path) => File.OpenRead(Path.Combine(root, path));

    /// <summary>Paths of the files of a folder and its folders.</summary>
    public IEnumerable<string> In(string folder, string pattern = "*") =>
        Directory.EnumerateFiles(Path.Combine(root, folder), pattern, SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(root, file).Replace('\\', '/')).Order();

    /// <summary>The same folder with the first occurrence of a text replaced.</summary>
    public ContentFiles With(string path, string text, string replacement)
    {
        var before = Text(path);
        var at = before.IndexOf(text, StringComparison.Ordinal);
        if (at < 0)
            throw new ArgumentException($"{path} does not contain '{text}'");
        return new ContentFiles(root) { replaced = { [path] = before[..at] + replacement + before[(at + text.Length)..] } };
    }

    private static string ThisFile([CallerFilePath] string path = "") => path;
}
