namespace Quorvel.Pinegrove;

/// <summary>Draws an object that is picked up quickly to the finger, which may have touched it anywhere.</summary>
public sealed class GrabAnimation : Behaviour, IEntityListener, IDraggingListener, IDraggingRemovedListener
{
    private const float ReachTime = 0.09f;

    /// <summary>Holds the picture and its frame. The object itself is at the finger at once.</summary>
    public SceneObject middle = null!;

    private Vector2 rest;
    private Vector2 way;
    private float time;
    private bool isHeld;

    public void RegisterListeners(GameEntity entity)
    {
        entity.AddListeners(this);
        rest = Footprint.Of(entity).Center;
        isHeld = Enabled = false;
    }

    public void OnDragging(GameEntity entity, Vector2 screenPosition)
    {
        if (isHeld)
            return;
        isHeld = Enabled = true;
        time = 0;
        way = entity.MergePosition() - entity.position.value;
        Reach();
    }

    /// <summary>The way is finished also when the finger has let go at once.</summary>
    public void OnDraggingRemoved(GameEntity entity) => isHeld = false;

    protected override void OnFrame()
    {
        time += Time.DeltaTime;
        Reach();
    }

    private void Reach()
    {
        middle.Transform.LocalPosition = rest + way * (1 - Easing.Sinusoidal.Out(MathF.Min(1, time / ReachTime)));
        Enabled = time < ReachTime;
    }
}
