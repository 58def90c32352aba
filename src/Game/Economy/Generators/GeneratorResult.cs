namespace Quorvel.Pinegrove;

/// <summary>Pictures of all that a generator may make, side by side. Most make one thing.</summary>
public sealed class GeneratorResult : Behaviour
{
    private const float Gap = 12;

    private float size;

    public ObjectPreview objectPreview = null!;
    public Image imagePreview = null!;

    /// <summary>What comes beside the first thing, or in its place.</summary>
    public ListController others = null!;

    public static GeneratorResult Build(SceneObject parent, float size)
    {
        var row = Kit.Box(parent, "Things", new Vector2(0, size));
        row.Add<StackLayout>(static stack => stack.Spacing = Gap);
        var first = Kit.RecordSlot(row, Vector2.Zero, size);
        return row.Add<GeneratorResult>(result =>
        {
            result.size = size;
            (result.objectPreview, result.imagePreview) = first;
            result.others = row.Add<ListController>(list => list.elementTemplate = entry => UIChestObjectEntry.Build(entry, size));
        });
    }

    /// <returns>Its names: "Coin and Spark" when all of it comes, "Coin or Spark" when chance decides.</returns>
    public string Show(string action)
    {
        var things = ActionExtensions.GetActionContent(action).Keys.ToArray();
        var isChance = ActionExtensions.GetActionContent(action, seed: 0).Count < things.Length;
        RecordPicture.ShowContent(action, objectPreview, imagePreview);
        Rect.SizeDelta = new Vector2(things.Length * (size + Gap) - Gap, size);
        others.CreateList<UIChestObjectEntry>(Math.Max(0, things.Length - 1), (i, entry) => entry.Set(things[i + 1]));
        return string.Join(isChance ? " or " : " and ", things.Select(static id => ConfigManager.GetConfigEntity(id) is { hasInfo: true } record ? record.info.name : ""));
    }
}
