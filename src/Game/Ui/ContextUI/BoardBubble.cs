namespace Quorvel.Pinegrove;

/// <summary>
/// A bubble that is as large as the board around it, whatever the zoom. It reaches over the object above its own, so whoever
/// pulls at it carries what lies below the finger.
/// </summary>
public abstract class BoardBubble : ContextUIObject, IDrag
{
    public override void RePosition(Vector2 viewportPoint)
    {
        base.RePosition(viewportPoint);
        var scale = Constants.Camera.CAMERA_DEFAULT_SIZE / WorldCamera.Main!.Size;
        rectTransform.LocalScale = new Vector3(scale, scale, 1);
    }

    public void OnDragStarted(PointerEvent pointer)
    {
        if (Contexts.sharedInstance.input is not { hasInputDraggableDisabled: false, isInputDisabled: false })
            return;
        var place = WorldCamera.Main!.ScreenToWorld(pointer.PressPosition);
        EntityPhysicsExtensions.EntityCircleOverlap<GameEntity>(place, radius: 0, condition: static entity => entity.isDraggable)?.PickUp();
    }

    /// <summary>What is in the hand follows the finger by itself.</summary>
    public void OnDrag(PointerEvent pointer) { }
}
