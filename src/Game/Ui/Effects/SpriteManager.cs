namespace Quorvel.Pinegrove;

/// <summary>Finds the pictures that records name, like "ui@icon-gift".</summary>
public static class SpriteManager
{
    private const string SPRITE_ATLASES_FOLDER = "SpriteAtlases/";
    private const char SEPARATOR = '@';

    /// <summary>The picture as the screens show it, without its shadow on the ground; nothing and a line in the log when there is none.</summary>
    public static Sprite? GetSprite(string? path)
    {
        if (path?.Split(SEPARATOR) is not [var atlas, _])
        {
            Log.Error($"Invalid sprite path! '{path}'");
            return null;
        }
        if (Resources.LoadSprite(path) is { Exists: true } sprite)
            return sprite.Icon;
        if (!ViewTemplates.Pictures(atlas).Any())
            Log.Error($"Cannot find sprite atlas {SPRITE_ATLASES_FOLDER}{atlas}");
        return null;
    }
}
