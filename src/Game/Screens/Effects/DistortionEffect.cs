namespace Quorvel.Pinegrove;

/// <summary>One pulse that bends what lies behind it. Then its object goes back to the pool. Nothing shows it yet.</summary>
public sealed class DistortionEffect : Behaviour
{
    public Distortion distortionSprite = null!;

    /// <summary>Seconds of a pulse.</summary>
    public float time = 0.5f;

    /// <summary>Strength over the pulse, from 0 to 1.</summary>
    public Curve curve = null!;

    private float currentTime;
    private bool charging;

    public void StartAnimation()
    {
        charging = true;
        distortionSprite.Strength = 0;
    }

    protected override void OnFrame()
    {
        if (!charging)
            return;
        currentTime += Time.DeltaTime;
        distortionSprite.Strength = curve.At(currentTime / time);
        if (currentTime <= time)
            return;
        charging = false;
        distortionSprite.Strength = 0;
        currentTime = 0;
        SceneObjectPool.Instance.PoolObject(SceneObject);
    }
}
