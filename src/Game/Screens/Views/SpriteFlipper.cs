namespace Quorvel.Pinegrove;

/// <summary>Shows the front or the back of a thing, depending on whether it faces the camera. Nothing shows it yet.</summary>
public sealed class SpriteFlipper : Behaviour, IPositionListener, IRotationListener
{
    public SpriteRenderer spriteRenderer = null!;
    public Sprite front = null!;
    public Sprite back = null!;

    private GameEntity entity = null!;
    private GameEntity cameraEntity = null!;

    public void RegisterListeners(GameEntity shown)
    {
        entity = shown;
        cameraEntity = shown.Context.cameraEntity!;
        entity.AddListeners(this);
        cameraEntity.AddListeners(this);
    }

    public void UnregisterListeners(GameEntity shown)
    {
        shown.RemoveListeners(this);
        cameraEntity.RemoveListeners(this);
    }

    public void OnPosition(GameEntity moved, Vector3 value)
    {
        if (moved.hasCamera && entity.hasRotation)
            OnRotation(entity, entity.rotation.angle);
    }

    public void OnRotation(GameEntity turned, float angle)
    {
        if (turned != entity)
            return;
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        SetDirection(new Vector2(cos, sin));
    }

    /// <summary>Seen exactly from the side, it shows its back.</summary>
    public void SetDirection(Vector2 direction)
    {
        Vector2 toCamera = cameraEntity.position.value - entity.position.value;
        spriteRenderer.Sprite = Vector2.Dot(direction.Normalized(), toCamera.Normalized()) > 0 ? front : back;
    }
}
