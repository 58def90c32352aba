namespace Quorvel.Pinegrove;

/// <summary>Moves the view with the finger that holds the ground, and lets it glide on after a swift pull.</summary>
public sealed class CameraDraggingSystem(Contexts contexts) : InputSystem<GameEntity>(contexts)
{
    public const float INTERPOLATION_SPEED = 12.5f;
    private const float InertiaDivisor = 1.1f;
    private const float InertiaThreshold = 0.05f;

    private bool isDragging, fingerMoved;
    private float floatSpeed;
    private Vector2 lastFingerWorldPosition;
    private Vector2 worldDelta;

    /// <summary>The view follows the finger softly instead of sticking to it.</summary>
    public static bool CameraInterpolation { get; set; }

    protected override bool Filter => gameContext.IsCameraFree();

    private static float Step => CameraInterpolation ? Time.DeltaTime * INTERPOLATION_SPEED : 1;

    protected override void AfterInitialize() => CameraInterpolation = false;

    protected override void OnDown(InputEntity input)
    {
        if (GetObject(input.finger.worldPosition, static entity => entity.isDraggable) != null)
            return;
        (worldDelta, floatSpeed, fingerMoved, isDragging) = (Vector2.Zero, 0, false, true);
        lastFingerWorldPosition = input.finger.worldPosition;
    }

    protected override void OnDrag(InputEntity input)
    {
        if (!isDragging)
            return;
        fingerMoved = false;
        worldDelta = (Vector2)input.finger.worldPosition - lastFingerWorldPosition;
        Move(worldDelta * Step);
    }

    protected override void OnUp(InputEntity input)
    {
        if (isDragging)
            (fingerMoved, floatSpeed) = (true, 1);
    }

    /// <summary>After a lost finger the view stays where it is.</summary>
    protected override void OnEnd() => isDragging = false;

    protected override void AfterExecute()
    {
        if (!Filter)
        {
            (worldDelta, fingerMoved, isDragging) = (Vector2.Zero, false, false);
        }
        else if (fingerMoved && MathF.Max(MathF.Abs(worldDelta.x), MathF.Abs(worldDelta.y)) > InertiaThreshold)
        {
            floatSpeed /= InertiaDivisor;
            Move(worldDelta * (floatSpeed * Step));
        }
    }

    private void Move(Vector2 way) => gameContext.cameraEntity!.MoveBy(-way, isFlex: true);
}
