namespace Quorvel.Pinegrove;

/// <summary>The icons that fly over the screens, by what they stand for.</summary>
public static class FlyingIcons
{
    private const string Folder = "FlyingIcons/";

    private static readonly (string id, string picture)[] Pictures =
    [
        ("xp", "xp_2"),
        ("energy_booster", "energy_wind"),
        ("event_point", "event_spark"),
        (Constants.Currencies.GOLD, "coin_1"),
        (Constants.Currencies.GEM, "gem_2"),
        (Constants.Currencies.ENERGY, "energy_2"),
    ];

    /// <param name="screens">Every element below that swells when an icon arrives is a target.</param>
    public static void Build(SceneObject layer, SceneObject screens) => layer.Add<FloatingImageManager>(manager =>
    {
        layer.Add<WideWindowScale>();
        manager.mainCanvas = layer.Rect;
        manager.targets = screens.GetAllInChildren<FloatingImageReachScaler>(includeInactive: true)
            .ConvertAll(static scaler => new FloatingImageTarget(scaler.targetId!, scaler.Rect));
        foreach (var (id, picture) in Pictures)
            manager.objects.Add(Kind(id, icon => icon.Add<FlyingIcon>(flying => flying.picture = picture)));
        manager.objects.Add(Kind("camp_object", ShowObject));
    });

    private static FloatingImageObject Kind(string id, Action<SceneObject> build)
    {
        Templates.Register(Folder + id, build, inCanvas: true);
        return new FloatingImageObject(id, Templates.Load(Folder + id)!);
    }

    private static void ShowObject(SceneObject icon)
    {
        var picture = Kit.Icon(icon, Kit.ObjectSprite("coin_1"), 0);
        icon.Add<CampObjectFloatingImageView>(view => view.picture = picture);
    }
}
