namespace Quorvel.Pinegrove;

/// <summary>Lets a villager breathe and blink, and lean in when a line begins. Whoever listens is calmer.</summary>
public sealed class LivingBody : Behaviour
{
    private const float BreathTime = 3.4f;
    private const float SpeakerBreath = 0.011f;
    private const float ListenerBreath = 0.006f;
    private const float LeanTime = 0.7f;
    private const float LeanAngle = 1.8f;
    private const float LeanGrowth = 0.02f;
    private const float BlinkTime = 0.13f;

    private float breath;
    private float lean = 1;
    private float untilBlink = 1.5f;

    /// <summary>Whoever stands on the left leans to the right.</summary>
    private float direction;

    public bool IsSpeaking { get; set; }

    /// <summary>Lies over the open eyes of the present face.</summary>
    public SceneObject? Lids { get; set; }

    public void LeanIn(bool isRight) => (lean, direction) = (0, isRight ? 1 : -1);

    protected override void OnFrame()
    {
        Blink();
        breath = (breath + Time.DeltaTime / BreathTime) % 1;
        var isLeaning = lean < 1;
        lean = MathF.Min(1, lean + Time.DeltaTime / LeanTime);
        if (!isLeaning && !Time.IsCalmStep)
            return;
        var height = (IsSpeaking ? SpeakerBreath : ListenerBreath) * (1 - MathF.Cos(breath * MathF.Tau)) / 2;
        var nod = MathF.Sin(lean * MathF.PI);
        Transform.LocalScale = new Vector3(1 + nod * LeanGrowth, 1 + nod * LeanGrowth + height, 1);
        Transform.Rotation = direction * nod * LeanAngle;
    }

    private void Blink()
    {
        untilBlink -= Time.DeltaTime;
        Lids?.SetActive(untilBlink < 0);
        if (untilBlink < -BlinkTime)
            untilBlink = 2.2f + Random.Shared.NextSingle() * 3;
    }
}
