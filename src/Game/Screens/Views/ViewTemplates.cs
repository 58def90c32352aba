namespace Quorvel.Pinegrove;

/// <summary>
/// The scene objects of the board, each below its resource path. A drawing in the atlas of objects or tiles is all that a
/// new one needs.
/// </summary>
public static partial class ViewTemplates
{
    private const string ObjectFolder = "Prefabs/Objects/";
    private const string TileFolder = "Prefabs/Tiles/";

    public static void Register()
    {
        foreach (var name in Pictures("objects"))
            Templates.Register(ObjectFolder + name, picture => BuildObject(picture, name));
        foreach (var name in Pictures("tiles"))
            Templates.Register(TileFolder + name, ground => BuildGround(ground, name));
        Templates.Register(ObjectFolder + "BaseCampObject", BuildCampObject);
        Templates.Register(TileFolder + "CampTile", BuildCampTile);
        Templates.Register("Prefabs/PremiumLand", BuildPremiumLand);
        RecordView.Register("Prefabs/Lands/picture", static (land, product) =>
        {
            if (SpriteManager.GetSprite(product.info.image) is { } picture)
                Kit.Cover(land, picture, PremiumLandPopup.Window);
        });
        Templates.Register(TapCooldownContextUI.Path, TapCooldownContextUI.Build, inCanvas: true);
        Templates.Register(TapStockContextUI.Path, TapStockContextUI.Build, inCanvas: true);
        Templates.Register(GeneratorContextUI.Path, GeneratorContextUI.Build, inCanvas: true);
        Templates.Register(DefaultSelectedContextUI.Path, DefaultSelectedContextUI.Build, inCanvas: true);
        Templates.Register(TimedChestContextUI.Path, TimedChestContextUI.Build, inCanvas: true);
        Templates.Register(DupeContextUI.Path, DupeContextUI.Build, inCanvas: true);
        PackPictures.Register();
        RegisterEffects();
        DialogueTemplates.Register();
        StepTemplates.Register();
        EventTemplates.Register();
    }

    /// <summary>The names of all drawings in an atlas.</summary>
    public static IEnumerable<string> Pictures(string atlas) =>
        Resources.ListFiles($"Art/{atlas}", "*.svg").Select(static file => Path.GetFileNameWithoutExtension(file));

    private static SceneObject Part(SceneObject parent, string name, Vector2 place = default, bool active = true) =>
        new(name, parent, active) { Transform = { LocalPosition = place } };

    /// <param name="size">The side of a square that the sprite fills; without one it is as large as it was drawn.</param>
    private static SpriteRenderer Picture(
        SceneObject parent, string name, Sprite sprite, string layer, int order = 0, Vector2 place = default, float? size = null, bool active = true) =>
        Part(parent, name, place, active).Add<SpriteRenderer>(renderer =>
        {
            renderer.Size = size is { } width ? Vector2.One * width : null;
            renderer.Sprite = sprite;
            renderer.SortingLayer = layer;
            renderer.Order = order;
        });

    /// <summary>A place for texts and icons in the world, measured in the units of the drawings. It lets the fingers through.</summary>
    private static SceneObject Sign(SceneObject parent, string name, Vector2 place, Vector2 size, string layer, int order = 0, bool active = true)
    {
        var sign = SceneObject.InCanvas(name, parent, active);
        sign.Rect.SizeDelta = size;
        sign.Add<WorldCanvas>(canvas => (canvas.SortingLayer, canvas.Order) = (layer, order));
        sign.Transform.LocalPosition = place;
        return sign;
    }
}
