namespace Quorvel.Pinegrove;

/// Lifts an object that is taken in the hand, and lets it land softly.
public sealed class HoldAnimation : Behaviour, IEntityListener, IDraggingListener, IDraggingRemovedListener
{
    private const float RiseTime = 0.09f;

    private static readonly Curve Width = new((0, 1), (0.07f, 1.12f), (0.15f, 0.95f), (0.24f, 1));
    private static readonly Curve Heights = new((0, 1), (0.07f, 0.88f), (0.15f, 1.06f), (0.24f, 1));

    /// The picture hangs below it.
    public SceneObject pictureParent = null!;

    private ObjectPicture? picture;
    private bool isHeld;
    private float height;
    private float landing;

    public void RegisterListeners(GameEntity entity)
    {
        entity.AddDraggingListener(this);
        entity.AddDraggingRemovedListener(this);
        Rest();
    }

    public void UnregisterListeners(GameEntity entity)
    {
        entity.RemoveDraggingListener(this);
        entity.RemoveDraggingRemovedListener(this);
    }

    public void OnDragging(GameEntity entity, Vector2 screenPosition)
    {
        if (isHeld)
            return;
        picture = pictureParent.GetInChildren<ObjectPicture>();
        isHeld = Enabled = true;
        Transform.LocalScale = Vector3.One;
    }

    public void OnDraggingRemoved(GameEntity entity) => isHeld = false;

    protected override void OnFrame()
    {
        if (height != (isHeld ? 1 : 0))
        {
            height = Math.Clamp(height + (isHeld ? 1 : -1) * Time.DeltaTime / RiseTime, 0, 1);
            landing = 0;
            picture?.Lift(height);
        }
        else if (!isHeld)
        {
            landing += Time.DeltaTime;
            Transform.LocalScale = new Vector3(Width.At(landing), Heights.At(landing), 1);
            if (landing >= Width.Duration)
                Rest();
        }
    }

    private void Rest()
    {
        isHeld = Enabled = false;
        height = landing = 0;
        picture = null;
        Transform.LocalScale = Vector3.One;
    }
}
