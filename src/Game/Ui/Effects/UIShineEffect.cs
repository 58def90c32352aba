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

    /// <summary>A glint runs over the face of a button now and then, which then swells a little.</summary>
    public static UIShineEffect Over(TextButton button)
    {
        var face = Kit.Box(button.Button.SceneObject, "Shine");
        face.Rect.Stretch(left: 12, bottom: 22, right: 12, top: 10);
        var strip = Kit.Box(face, "Strip", new Vector2(70, button.Image.Rect.SizeDelta.y * 1.6f));
        strip.Rect.AnchorMin = new Vector2(0, 0.5f);
        strip.Rect.AnchorMax = new Vector2(0, 0.5f);
        strip.Rect.Pivot = new Vector2(1, 0.5f);
        strip.Transform.Rotation = -18;
        strip.Add<Image>(static light => (light.Color, light.RaycastTarget) = (Color.White.WithAlpha(0.5f), false));
        return face.Add<UIShineEffect>(shine =>
        {
            shine.mask = face.Add<Mask>(static mask => mask.CornerRadius = 40);
            shine.effect = strip.Rect;
            shine.speed = 700;
            shine.cooldown = 2.5f;
            shine.pulseAfterShine = true;
            shine.pulseTarget = button.Label.SceneObject;
            shine.pulseDuration = 0.3f;
            shine.pulseScale = 0.08f;
        });
    }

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
