using Hollowmarch.Engine;

namespace Hollowmarch.Game.Tests;

/// <summary>The pictures that tests leave behind, to be looked at.</summary>
internal static class GalleryFolder
{
    /// <summary>Where the picture of that name belongs.</summary>
    public static string File(string name)
    {
        var folder = Directory.CreateDirectory(Path.Combine(App.ContentPath, "..", "artifacts", "gallery"));
        return Path.Combine(folder.FullName, $"{name}.png");
    }
}
