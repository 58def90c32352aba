namespace Quorvel.Pinegrove;

/// <summary>Lets a picture bob up and down.</summary>
public sealed class IdleAnimation : Behaviour, ICampObjectView
{
    /// <summary>One for many pictures, in place of their own values.</summary>
    public IdleAnimationPreset? preset;
    public float amplitude = 0.06f;

    /// <summary>Half turns in a second.</summary>
    public float speed = 0.5f;

    private GameEntity? e;
    private float t;

    public void Show(GameEntity entity)
    {
        e = entity;
        if (preset != null)
        {
            amplitude = preset.amplitude;
            speed = preset.speed;
        }
    }

    public void Destroy(GameEntity entity) => e = null;

    protected override void OnFrame()
    {
        if (e == null)
            return;
        t += Time.DeltaTime;
        Transform.LocalPosition = new Vector3(0, MathF.Sin(t * MathF.PI * speed) * amplitude);
    }
}

public sealed record IdleAnimationPreset(float amplitude = 0.06f, float speed = 0.5f);
