namespace Quorvel.Pinegrove;

/// <summary>The icons that fly over the screens, by what they stand for.</summary>
public static class FlyingIcons
{
    private const string Folder = "FlyingIcons/";

    private static readonly (string id, string picture)[] Pictures =
    [
        ("xp", "xp_2"),
        ("energy_booster", "energy_4"),
        ("event_point", "event_spark"),
        (Constants.Currencies.GOLD, "coin_1"),
        (Constants.Currencies.GEM, "gem_2"),
        (Constants.Currencies.ENERGY, "energy_2"),
    ];

    /// <param name="screens">Every element below that swells when an icon arrives is a target.</param>
    public static void Build(SceneObject layer, SceneObject screens) => layer.Add<FloatingImageManager>(manager =>
    {
        manager.mainCanvas = screens.Rect;
        manager.targets = screens.GetAllInChildren<FloatingImageReachScaler>(includeInactive: true)
            .ConvertAll(static scaler => new FloatingImageTarget(scaler.targetId!, scaler.Rect));
        foreach (var (id, picture) in Pictures)
            manager.objects.Add(Kind(id, icon => Show(icon, picture)));
        manager.objects.Add(Kind("camp_object", ShowObject));
    });

    private static FloatingImageObject Kind(string id, Action<SceneObject> build)
    {
        Templates.Register(Folder + id, build, inCanvas: true);
        return new FloatingImageObject(id, Templates.Load(Folder + id)!);
    }

    /// <summary>The icon grows out of the air above its start, so that it does not hide what has just appeared there.</summary>
    private static void Show(SceneObject icon, string picture)
    {
        icon.Rect.SizeDelta = new Vector2(90, 90);
        Kit.Icon(icon, Kit.ObjectSprite(picture), 90, "Picture");
        icon.Add<AnimationPlayer>(static player =>
        {
            player.Add(new AnimationClip("Appear", 0.5f)
                .Scale("Picture", (0, 0), (0.1f, 0.5f), (0.3f, 1.1f), (0.4f, 1))
                .MoveY("Picture", (0, 100), (0.2f, 90), (0.5f, 0)));
            player.StartsWith = "Appear";
        });
    }

    private static void ShowObject(SceneObject icon)
    {
        var preview = icon.Add<ObjectPreview>();
        icon.Add<CampObjectFloatingImageView>(view => view.preview = preview);
    }
}
