namespace Quorvel.Pinegrove;

/// Finds the pictures that records name, like "ui@icon-gift".
public static class SpriteManager
{
    private const char SEPARATOR = '@';

    /// The picture as the screens show it, without its shadow on the ground; nothing and a line in the log when there is none.
    public static Sprite? GetSprite(string? path)
    {
        if (path?.Split(SEPARATOR) is not [_, _])
        {
            Log.Error($"Invalid sprite path! '{path}'");
            return null;
        }
        return Resources.LoadSprite(path) is { Exists: true } sprite ? sprite.Icon : null;
    }
}
