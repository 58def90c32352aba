namespace Quorvel.Pinegrove;

/// <summary>
/// A bubble that is as large as the board around it, whatever the zoom. It covers a part of its object, so whoever pulls at it
/// carries what lies below the finger.
/// </summary>
public abstract class BoardBubble : ContextUIObject, IDrag
{
    /// <summary>From the middle of its cell no sign reaches farther, so those of neighbours never touch.</summary>
    protected const float Reach = 89;

    /// <summary>So much a sign grows that breathes.</summary>
    private const float Breath = 1.1f;

    /// <summary>The place of a round sign in the upper right corner.</summary>
    protected static Vector2 Corner(float size) => Vector2.One * (Reach - Breath * size / 2);

    /// <summary>Lets a part of the bubble swell and shrink, apart from the bubble itself, whose size belongs to the zoom.</summary>
    protected static void Breathe(SceneObject sign)
    {
        Tween.CancelAll(sign);
        sign.Transform.LocalScale = Vector3.One;
        Tween.Scale(sign, Breath, 1).PingPong();
    }

    public override void RePosition(Vector2 viewportPoint)
    {
        base.RePosition(viewportPoint);
        var scale = Constants.Camera.CAMERA_DEFAULT_SIZE / WorldCamera.Main!.Size;
        rectTransform.LocalScale = new Vector3(scale, scale, 1);
    }

    public void OnDragStarted(PointerEvent pointer)
    {
        if (Contexts.sharedInstance is not { input: { hasInputDraggableDisabled: false, isInputDisabled: false }, game.isPickUp: false })
            return;
        var place = WorldCamera.Main!.ScreenToWorld(pointer.PressPosition);
        EntityPhysicsExtensions.EntityCircleOverlap<GameEntity>(place, radius: 0, condition: static entity => entity.isDraggable)?.PickUp();
    }

    /// <summary>What is in the hand follows the finger by itself.</summary>
    public void OnDrag(PointerEvent pointer) { }
}
