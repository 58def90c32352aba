namespace Quorvel.Pinegrove;

/// <summary>Lifts an object that is taken in the hand, lets it land softly, and lets what a merge has made spring up.</summary>
public sealed class HoldAnimation : Behaviour, IEntityListener, IDraggingListener, IDraggingRemovedListener
{
    private const float RiseTime = 0.09f;

    private static readonly (Curve Width, Curve Height) Landing = (
        new Curve((0, 1), (0.07f, 1.12f), (0.15f, 0.95f), (0.24f, 1)),
        new Curve((0, 1), (0.07f, 0.88f), (0.15f, 1.06f), (0.24f, 1)));

    /// <summary>After it has popped in.</summary>
    private static readonly (Curve Width, Curve Height) Springing = (
        new Curve((0, 1), (0.1f, 1), (0.17f, 1.12f), (0.25f, 0.97f), (0.32f, 1)),
        new Curve((0, 1), (0.1f, 1), (0.17f, 1.14f), (0.25f, 0.96f), (0.32f, 1)));

    /// <summary>The picture hangs below it.</summary>
    public SceneObject pictureParent = null!;

    private ObjectPicture? picture;
    private (Curve Width, Curve Height) bounce = Landing;
    private bool isHeld;
    private float height;
    private float bounceTime;

    public void RegisterListeners(GameEntity entity)
    {
        entity.AddListeners(this);
        Rest();
        if (entity.hasMergeResult)
            SpringUp();
    }

    public void SpringUp()
    {
        Rest();
        (bounce, Enabled) = (Springing, true);
    }

    public void OnDragging(GameEntity entity, Vector2 screenPosition)
    {
        if (isHeld)
            return;
        Rest();
        picture = pictureParent.GetInChildren<ObjectPicture>();
        isHeld = Enabled = true;
    }

    public void OnDraggingRemoved(GameEntity entity) => isHeld = false;

    protected override void OnLateFrame()
    {
        if (height != (isHeld ? 1 : 0))
            Lift();
        else if (!isHeld)
            Bounce();
    }

    private void Lift()
    {
        height = Math.Clamp(height + (isHeld ? 1 : -1) * Time.DeltaTime / RiseTime, 0, 1);
        picture?.Lift(height);
    }

    private void Bounce()
    {
        bounceTime += Time.DeltaTime;
        Transform.LocalScale = new Vector3(bounce.Width.At(bounceTime), bounce.Height.At(bounceTime), 1);
        if (bounceTime >= bounce.Width.Duration)
            Rest();
    }

    private void Rest()
    {
        isHeld = Enabled = false;
        height = bounceTime = 0;
        bounce = Landing;
        Transform.LocalScale = Vector3.One;
    }
}
