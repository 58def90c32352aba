namespace Quorvel.Pinegrove;

/// <summary>Lets a glint run over a part of a screen now and then.</summary>
public sealed class UIShineEffect : Behaviour
{
    private const float FirstCooldown = 0.1f;

    private float shineEffectCooldown;
    private Routine? shine;

    /// <summary>Cuts the strip of light.</summary>
    public Mask mask = null!;
    public RectTransform effect = null!;

    /// <summary>Canvas units a second.</summary>
    public float speed = 1000;

    /// <summary>Seconds between glints; none glints once.</summary>
    public float cooldown;

    /// <summary>Lets something swell when the glint has passed.</summary>
    public bool pulseAfterShine;
    public SceneObject pulseTarget = null!;
    public float pulseDuration;
    public float pulseScale;

    private float TargetX => mask.Rect.Rect.Width + effect.Rect.Width;

    protected override void OnEnabled()
    {
        shineEffectCooldown = FirstCooldown;
        shine?.Stop();
        shine = null;
        Light(false);
        if (pulseAfterShine)
            pulseTarget.Transform.LocalScale = Vector3.One;
    }

    protected override void OnFrame()
    {
        if (shineEffectCooldown <= 0 || shine is { IsRunning: true })
            return;
        shineEffectCooldown -= Time.DeltaTime;
        if (shineEffectCooldown <= 0)
            shine = StartRoutine(Shine());
    }

    private IEnumerator<Wait?> Shine()
    {
        effect.AnchoredPosition = new Vector2(0, effect.AnchoredPosition.y);
        Light(true);
        while (effect.AnchoredPosition.x < TargetX)
        {
            effect.AnchoredPosition += new Vector2(speed * Time.DeltaTime, 0);
            yield return null;
        }
        if (pulseAfterShine)
        {
            for (var pulseTimer = 0f; pulseTimer < pulseDuration;)
            {
                pulseTimer += Time.DeltaTime;
                var swelling = 1 - MathF.Abs(1 - 2 * MathF.Min(1, pulseTimer / pulseDuration));
                pulseTarget.Transform.LocalScale = Vector3.One * (1 + swelling * pulseScale);
                yield return null;
            }
            pulseTarget.Transform.LocalScale = Vector3.One;
        }
        Light(false);
        shineEffectCooldown = cooldown;
    }

    private void Light(bool on)
    {
        mask.Enabled = on;
        if (mask.SceneObject.Get<Graphic>() is { } graphic)
            graphic.Enabled = on;
        effect.SceneObject.SetActive(on);
    }
}
