namespace Quorvel.Pinegrove;

/// <summary>
/// The scene objects of the board, each below its resource path. A drawing in the atlas of objects or tiles is all that a
/// new one needs.
/// </summary>
public static class ViewTemplates
{
    private const string ObjectFolder = "Prefabs/Objects/";
    private const string TileFolder = "Prefabs/Tiles/";

    public static void Register()
    {
        foreach (var name in Pictures("objects"))
            Templates.Register(ObjectFolder + name, picture => ObjectTemplate.Build(picture, name));
        foreach (var name in Pictures("tiles"))
            Templates.Register(TileFolder + name, ground => TileTemplates.BuildGround(ground, name));
        Templates.Register(ObjectFolder + "BaseCampObject", CampObjectTemplate.Build);
        Templates.Register(TileFolder + "CampTile", TileTemplates.BuildCell);
        Templates.Register("Prefabs/PremiumLand", TileTemplates.BuildPremiumLand);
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
        EffectTemplates.Register();
        DialogueTemplates.Register();
        StepTemplates.Register();
        EventTemplates.Register();
    }

    /// <summary>The names of all drawings in an atlas.</summary>
    public static IEnumerable<string> Pictures(string atlas) =>
        Resources.ListFiles($"Art/{atlas}", "*.svg").Select(static file => Path.GetFileNameWithoutExtension(file));
}
