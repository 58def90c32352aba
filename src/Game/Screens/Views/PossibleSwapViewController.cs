/*
 * Slides objectContainer down to the left after OnPossibleSwap and holds it there until
 * OnPossibleSwapRemoved sets it back at once. OnFrame moves it only while the flag shared by these
 * methods is set.
 */
namespace Quorvel.Pinegrove;

/// <summary>An object makes way for the one that is held over it.</summary>
public sealed class PossibleSwapViewController : Behaviour, IEntityListener, IPossibleSwapListener, IPossibleSwapRemovedListener
{
    private const float AnimationTime = 0.4f;

    private static readonly Vector3 Aside = new(-0.45f, -0.15f);

    public SceneObject objectContainer = null!;

    private float currentDuration;
    private bool isPossibleSwap;

    public void RegisterListeners(GameEntity entity)
    {
        isPossibleSwap = false;
        entity.AddListeners(this);
    }

    public void OnPossibleSwap(GameEntity entity)
    {
        currentDuration = 0;
        isPossibleSwap = true;
    }

    public void OnPossibleSwapRemoved(GameEntity entity)
    {
        isPossibleSwap = false;
        objectContainer.Transform.LocalPosition = Vector3.Zero;
    }

    protected override void OnFrame()
    {
        if (!isPossibleSwap)
            return;
        currentDuration += Time.DeltaTime;
        // Past 0.4 seconds nothing more is written, so the container rests where the last frame
        // within that time left it, at Aside or just short of it.
        if (currentDuration <= AnimationTime)
            objectContainer.Transform.LocalPosition =
                Easing.Vector3Tween(Vector3.Zero, Aside, currentDuration, AnimationTime, Easing.Functions.SineEaseIn);
    }
}
