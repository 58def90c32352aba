using static Quorvel.Pinegrove.BoardParts;

namespace Quorvel.Pinegrove;

/// <summary>What chests and bubbles show of what is inside them, and of their locks.</summary>
internal static class ContainerViews
{
    /// <summary>A chest stands open once something has been taken out of it, and shows what is left.</summary>
    public static void AddOpening(SceneObject root, Sprite closed, Sprite open, string? action)
    {
        var picture = root.Need<ObjectPicture>();
        var inside = Part(picture.body.SceneObject, "Inside", new Vector2(0, 0.26f), active: false);
        if (action != null)
            AddContent(inside, action);
        root.Add<ChestTapObjectView>(view =>
        {
            view.beforeTapped = () => Open(false);
            view.afterTapped = () => Open(true);
        });

        void Open(bool isOpen)
        {
            picture.Redraw(isOpen ? open : closed);
            inside.SetActive(isOpen);
        }
    }

    /// <summary>A few of the things that an action may give, one less for each of the last that have been taken.</summary>
    private static void AddContent(SceneObject inside, string action)
    {
        const int most = 3;
        const float size = 0.42f;
        var images = ActionExtensions.GetActionContent(action).Keys
            .Select(static id => ConfigManager.GetConfigEntity(id) is { hasInfo: true } record ? record.info.image : null)
            .OfType<string>().Distinct().Take(most).ToList();
        var things = images.Select((image, i) =>
        {
            var place = new Vector2((i - (images.Count - 1) / 2f) * size * 0.75f, 0);
            return Picture(inside, "Thing", SpriteManager.GetSprite(image)!, SortingLayers.Objects, order: 1, place, size).SceneObject;
        });
        inside.Add<NestViewController>(nest => nest.objects = [.. things]);
    }

    /// <summary>A tick when the chest can be opened, and a glimmer while nobody works at its lock.</summary>
    public static void AddLock(SceneObject root) => root.Add<TimedChestViewController>(view =>
    {
        var corner = new Vector2(0.38f, 0.38f);
        view.checkmark = Picture(root, "Unlocked", Kit.UiSprite("icon-tick"), SortingLayers.Effects, place: corner, size: 0.5f, active: false).SceneObject;
        view.particle = Glimmer(root, SortingLayers.Effects, 1.2f, new Vector2(0.8f, 0.6f), new Spread(0.18f, 0.3f), new Spread(0.6f, 0.9f)).SceneObject;
    });

    /// <summary>A bubble drifts a little, and shows what is inside.</summary>
    public static void AddBubble(SceneObject root, SpriteRenderer skin)
    {
        root.Add<IdleAnimation>(static idle =>
        {
            idle.amplitude = 0.03f;
            idle.speed = 0.8f;
        });
        skin.Order = 1;
        root.Add<DuplicateObjectContainerViewController>(view =>
        {
            view.bubble = skin.SceneObject;
            view.placeholderBubble = Picture(skin.SceneObject, "Unknown", Kit.UiSprite("icon-unknown"), SortingLayers.Objects, size: 0.6f).SceneObject;
        });
    }
}
