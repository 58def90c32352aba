namespace Quorvel.Pinegrove;

/// <summary>Base of the bubbles that float over board objects.</summary>
public class ContextUIObject : Behaviour
{
    protected RectTransform contextParent = null!;
    protected GameEntity gameEntity = null!;
    protected RectTransform rectTransform = null!;

    public void Show(RectTransform parent, GameEntity entity)
    {
        contextParent = parent;
        gameEntity = entity;
        rectTransform = (RectTransform)Transform;
        OnShow();
    }

    public void Hide() => OnHide();

    /// <summary>Places the bubble; the point runs from (0, 0) at the lower left of the screen to (1, 1).</summary>
    public virtual void RePosition(Vector2 viewportPoint)
    {
        var size = contextParent.Size;
        rectTransform.AnchoredPosition = new Vector2((viewportPoint.x - 0.5f) * size.x, (viewportPoint.y - 0.5f) * size.y);
    }

    protected virtual void OnShow() { }

    protected virtual void OnHide() { }
}
