namespace Quorvel.Pinegrove;

/// <summary>Frames the cells of the selected object and of those of its kind. An object in the hand takes its frame along.</summary>
public sealed class HighlightViewController : Behaviour, IEntityListener,
    IHighlightListener, IHighlightRemovedListener, IPickUpListener, IPickUpRemovedListener
{
    public SceneObject highlightContainer = null!;

    /// <summary>Holds the picture of the object, and its frame too while it is in the hand.</summary>
    public SceneObject objectContainer = null!;
    public SpriteRenderer normalHighlight = null!;
    public SpriteRenderer interactableHighlight = null!;

    /// <summary>For what merges no further.</summary>
    public SpriteRenderer blockedHighlight = null!;

    /// <summary>Marks the last of a chain.</summary>
    public SceneObject crown = null!;

    public void RegisterListeners(GameEntity entity)
    {
        entity.AddListeners(this);
        Hang(entity);
        highlightContainer.SetActive(false);
    }

    public void OnHighlight(GameEntity entity, HighlightType type)
    {
        var record = ConfigManager.GetConfigEntity(entity);
        var isLast = record?.FindNext() == null;
        crown.SetActive(record is { hasObjectChain: true });
        var ground = Footprint.Of(entity);
        Show(blockedHighlight, isLast, ground);
        Show(interactableHighlight, !isLast && type == HighlightType.Interactable, ground);
        Show(normalHighlight, !isLast && type == HighlightType.Normal, ground);
        Hang(entity);
        highlightContainer.SetActive(true);
    }

    public void OnHighlightRemoved(GameEntity entity) => highlightContainer.SetActive(false);

    public void OnPickUp(GameEntity entity) => Hang(entity);

    public void OnPickUpRemoved(GameEntity entity) => Hang(entity);

    private void Hang(GameEntity entity)
    {
        highlightContainer.SetParent(entity.isPickUp ? objectContainer : SceneObject);
        // The container already stands in the middle of the object's cells.
        highlightContainer.Transform.LocalPosition = entity.isPickUp ? -Footprint.Of(entity).Center : Vector2.Zero;
        highlightContainer.Transform.LocalScale = Vector3.One;
    }

    private static void Show(SpriteRenderer highlight, bool isShown, Rect ground)
    {
        highlight.SceneObject.SetActive(isShown);
        highlight.Transform.LocalPosition = ground.Center;
        highlight.Size = ground.Size;
    }
}
