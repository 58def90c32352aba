namespace Quorvel.Pinegrove;

/// <summary>What talks show by their paths: each face that a villager can make, and the places where talks are held.</summary>
public static class DialogueTemplates
{
    /// <summary>The part of a face that closes its eyes. One that laughs with closed eyes has none.</summary>
    public const string Lids = "Lids";

    /// <summary>The ground of most talks. What stands there, and the light, tells at whose place it is.</summary>
    private const string Glade = "talk-glade";

    private const string ActorFolder = "Prefabs/Actors/";
    private const string BackgroundFolder = "Prefabs/Backgrounds/";

    public static void Register()
    {
        var lids = ViewTemplates.Pictures("lids").ToHashSet();
        foreach (var name in ViewTemplates.Pictures("actors"))
            Templates.Register(ActorFolder + name, face => BuildFace(face, name, lids.Contains(name)), inCanvas: true);
        foreach (var name in ViewTemplates.Pictures("scenes"))
            Templates.Register(BackgroundFolder + name, place => BuildPlace(place, $"scenes@{name}"), inCanvas: true);
        foreach (var name in ViewTemplates.Pictures("places"))
            Templates.Register(BackgroundFolder + name, place => BuildPlace(place, $"scenes@{Glade}", $"places@{name}"), inCanvas: true);
    }

    /// <summary>What stands before the villagers at a place: that of the glade, unless it has its own.</summary>
    public static Sprite FrontOf(string background)
    {
        var name = Path.GetFileName(background);
        return Resources.LoadSprite($"fronts@{(ViewTemplates.Pictures("fronts").Contains(name) ? name : Glade)}")!;
    }

    private static void BuildFace(SceneObject face, string name, bool hasLids)
    {
        Show(face, $"actors@{name}").PreserveAspect = true;
        if (hasLids)
        {
            var lids = Kit.Box(face, Lids);
            Show(lids, $"lids@{name}").PreserveAspect = true;
            lids.SetActive(false);
        }
    }

    /// <summary>A painted place that fills the window, with lights that float about.</summary>
    public static void BuildPlace(SceneObject place, string ground, string? things = null)
    {
        place.Add<CanvasGroup>();
        Show(place, ground).Covers = true;
        if (things != null)
            Show(Kit.Box(place, "Things"), things).Covers = true;
        place.Add<DriftingLights>();
    }

    private static Image Show(SceneObject root, string sprite)
    {
        root.Rect.Stretch();
        return root.Add<Image>(image => (image.Sprite, image.RaycastTarget) = (Resources.LoadSprite(sprite), false));
    }
}
