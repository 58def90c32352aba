/*
 * Assembles a board object under the given root from the drawings that carry its name and from its
 * config record. Build first makes what each object gets: the picture with its shadow, a sorting
 * group and a top anchor. The parts that follow depend on an "_open" drawing or on what the record
 * holds.
 */
using static Quorvel.Pinegrove.BoardParts;

namespace Quorvel.Pinegrove;

/// <summary>The drawn picture of one kind of object, with what its record makes it do.</summary>
internal static class ObjectTemplate
{
    public static void Build(SceneObject root, string name)
    {
        var sprite = Resources.LoadSprite($"objects@{name}");
        var picture = root.Add<ObjectPicture>(picture =>
        {
            picture.shadow = Picture(root, "Shadow", sprite.Shadow, SortingLayers.Shadows, active: false);
            picture.body = Picture(root, "Body", sprite, SortingLayers.Objects);
        });
        // Starts disabled, so the parts keep their own layers until the group is enabled for
        // dragging.
        root.Add<SortingGroup>(static group => (group.SortingLayer, group.Enabled) = (SortingLayers.Dragging, false));
        Part(root, "Top", new Vector2(0, sprite.Size.y / 2 - 0.09f)).Add<TopAnchor>();
        // Without a loaded config or a matching record this stays null, and the object gets no
        // behaviour parts, though an opening can still be added.
        var record = Contexts.sharedInstance.config.hasConfig && ConfigManager.TryGetConfigEntity(name, out var found) ? found : null;
        if (Resources.FindFile($"Art/objects/{name}_open.svg") != null)
            ContainerViews.AddOpening(root, sprite, Resources.LoadSprite($"objects@{name}_open"), record is { hasTapActionConfig: true } ? record.tapActionConfig.tapAction : null);
        if (record != null)
        {
            if (record.HasTag("Fire"))
                BuildEmbers(root);
            if (record.hasDuplicateObjectContainerConfig)
                ContainerViews.AddBubble(root, picture.body);
            if (record.hasTapActionConfig)
                TapViews.Add(root, record.tapActionConfig);
            if (record.hasTimedChestConfig)
                ContainerViews.AddLock(root);
            // Only the houses listed in FormerHouses get this, and their level comes from
            // objectConfig, which their records must therefore have.
            if (RenovationTemplate.FormerHouses.TryGetValue(name, out var former))
                RenovationTemplate.Add(root, former, record.objectConfig.level);
        }
    }

    private static void BuildEmbers(SceneObject root) => Part(root, "Embers", new Vector2(0, 0.05f)).Add<ParticleEmitter>(embers =>
    {
        embers.Sprites = [Kit.UiSprite("spark")];
        embers.Loops = true;
        embers.Rate = 3;
        embers.Glows = true;
        embers.Area = new Vector2(0.5f, 0.1f);
        embers.Size = new Spread(0.12f, 0.22f);
        embers.Lifetime = new Spread(0.8f, 1.4f);
        embers.Speed = new Spread(0.4f, 0.8f);
        embers.Direction = new Spread(70, 110);
    });
}
