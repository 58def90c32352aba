namespace Quorvel.Pinegrove;

/// Frames the selected object and those of its kind.
public sealed class HighlightViewController : Behaviour, IEntityListener, IHighlightListener, IHighlightRemovedListener
{
    public SceneObject highlightContainer = null!;
    public SpriteRenderer normalHighlight = null!;
    public SpriteRenderer interactableHighlight = null!;

    /// For the last of a chain.
    public SpriteRenderer blockedHighlight = null!;
    public SceneObject objectContainer = null!;

    private GameEntity? gameEntity;

    public void RegisterListeners(GameEntity entity)
    {
        gameEntity = entity;
        entity.AddHighlightListener(this);
        entity.AddHighlightRemovedListener(this);
        highlightContainer.SetActive(false);
        highlightContainer.Transform.LocalScale = Vector3.One;
    }

    public void UnregisterListeners(GameEntity entity)
    {
        gameEntity?.RemoveHighlightListener(this);
        gameEntity?.RemoveHighlightRemovedListener(this);
    }

    public void OnHighlight(GameEntity entity, HighlightType type)
    {
        highlightContainer.SetActive(true);
        var isLast = ConfigManager.GetConfigEntity(entity) is not { hasMergeConfig: true, mergeConfig.next.Length: > 0 };
        var ground = Footprint.Of(entity);
        Show(blockedHighlight, isLast, ground);
        Show(interactableHighlight, !isLast && type == HighlightType.Interactable, ground);
        Show(normalHighlight, !isLast && type == HighlightType.Normal, ground);
        highlightContainer.SetParent(entity.isPickUp ? objectContainer : SceneObject);
        highlightContainer.Transform.LocalScale = Vector3.One;
    }

    public void OnHighlightRemoved(GameEntity entity) => highlightContainer.SetActive(false);

    private static void Show(SpriteRenderer highlight, bool isShown, Rect ground)
    {
        highlight.SceneObject.SetActive(isShown);
        highlight.Transform.LocalPosition = ground.Center;
        highlight.Size = ground.Size;
    }
}
