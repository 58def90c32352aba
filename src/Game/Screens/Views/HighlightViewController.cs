namespace Quorvel.Pinegrove;

/// <summary>Frames the cells of the selected object and of those of its kind. An object in the hand has left its cell.</summary>
public sealed class HighlightViewController : Behaviour, IEntityListener,
    IHighlightListener, IHighlightRemovedListener, IPickUpListener, IPickUpRemovedListener
{
    public SceneObject highlightContainer = null!;
    public SpriteRenderer normalHighlight = null!;
    public SpriteRenderer interactableHighlight = null!;

    /// <summary>For the last of a chain.</summary>
    public SpriteRenderer blockedHighlight = null!;

    private GameEntity? gameEntity;

    public void RegisterListeners(GameEntity entity)
    {
        gameEntity = entity;
        entity.AddListeners(this);
        highlightContainer.SetActive(false);
    }

    public void OnHighlight(GameEntity entity, HighlightType type)
    {
        var isLast = ConfigManager.GetConfigEntity(entity) is not { hasMergeConfig: true, mergeConfig.next.Length: > 0 };
        var ground = Footprint.Of(entity);
        Show(blockedHighlight, isLast, ground);
        Show(interactableHighlight, !isLast && type == HighlightType.Interactable, ground);
        Show(normalHighlight, !isLast && type == HighlightType.Normal, ground);
        highlightContainer.SetActive(!entity.isPickUp);
    }

    public void OnHighlightRemoved(GameEntity entity) => highlightContainer.SetActive(false);

    public void OnPickUp(GameEntity entity) => highlightContainer.SetActive(false);

    public void OnPickUpRemoved(GameEntity entity) => highlightContainer.SetActive(entity.hasHighlight);

    private static void Show(SpriteRenderer highlight, bool isShown, Rect ground)
    {
        highlight.SceneObject.SetActive(isShown);
        highlight.Transform.LocalPosition = ground.Center;
        highlight.Size = ground.Size;
    }
}
