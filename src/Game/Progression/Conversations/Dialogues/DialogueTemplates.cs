namespace Quorvel.Pinegrove;

/// <summary>What talks show by their paths: each face that a villager can make, and the places where talks are held.</summary>
public static class DialogueTemplates
{
    private const string ActorFolder = "Prefabs/Actors/";
    private const string BackgroundFolder = "Prefabs/Backgrounds/";

    public static void Register()
    {
        foreach (var name in ViewTemplates.Pictures("actors"))
            Templates.Register(ActorFolder + name, face => Show(face, $"actors@{name}").PreserveAspect = true, inCanvas: true);
        foreach (var name in ViewTemplates.Pictures("scenes"))
            Templates.Register(BackgroundFolder + name, place => Show(place, $"scenes@{name}").Covers = true, inCanvas: true);
    }

    private static Image Show(SceneObject root, string sprite)
    {
        root.Rect.Stretch();
        root.Add<CanvasGroup>();
        return root.Add<Image>(image => (image.Sprite, image.RaycastTarget) = (Resources.LoadSprite(sprite), false));
    }
}
