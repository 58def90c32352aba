namespace Quorvel.Pinegrove;

/// <summary>A tapped object is squashed for a moment.</summary>
public sealed class TapAnimation : Behaviour, IEntityListener, ITappedListener
{
    public SceneObject objectContainer = null!;

    /// <summary>In seconds.</summary>
    public float animationDuration = 0.2f;
    public float animationScale = 0.2f;

    private Routine? animation;

    public void RegisterListeners(GameEntity entity)
    {
        objectContainer.Transform.LocalScale = Vector3.One;
        entity.AddListeners(this);
    }

    public void OnTapped(GameEntity entity)
    {
        animation?.Stop();
        animation = StartRoutine(Squash());
    }

    private IEnumerator<Wait?> Squash()
    {
        for (var timer = 0f; timer <= animationDuration; timer += Time.DeltaTime)
        {
            var strength = MathF.Sin(MathF.PI * timer / animationDuration) * animationScale;
            objectContainer.Transform.LocalScale = new Vector3(1 + strength, 1 - strength, 1);
            yield return null;
        }
        objectContainer.Transform.LocalScale = Vector3.One;
    }
}
