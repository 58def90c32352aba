namespace Quorvel.Pinegrove;

/// <summary>A handful of bright bits that fly up over a screen and sink, once for each throw.</summary>
public sealed class Confetti : Behaviour
{
    private const int Number = 44;
    private const float Lifetime = 2.6f;
    private const float Gravity = 1500;

    /// <summary>Paper soon falls no faster.</summary>
    private const float Drag = 1.6f;

    private static readonly string[] Pictures = ["petal-bit", "leaf-bit", "star-bit", "chip-bit"];

    private readonly Bit[] bits = new Bit[Number];
    private float age = Lifetime;

    public void Throw()
    {
        age = 0;
        foreach (ref var bit in bits.AsSpan())
        {
            // A fan that opens upwards.
            var (angle, speed) = (float.DegreesToRadians(Between(35, 145)), Between(700, 2300));
            (bit.Place, bit.Speed, bit.Spin) = (Vector2.Zero, new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * speed, Between(-420, 420));
            bit.Picture.SceneObject.SetActive(true);
        }
        Draw();
    }

    public override void Build()
    {
        for (var i = 0; i < Number; i++)
        {
            bits[i].Picture = Kit.Icon(SceneObject, Pictures[i % Pictures.Length], Between(34, 58));
            bits[i].Picture.SceneObject.SetActive(false);
        }
    }

    /// <summary>None of them comes back with the screen.</summary>
    protected override void OnDisabled()
    {
        age = Lifetime;
        foreach (ref var bit in bits.AsSpan())
            bit.Picture.SceneObject.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (age >= Lifetime)
            return;
        age += Time.DeltaTime;
        foreach (ref var bit in bits.AsSpan())
        {
            bit.Speed += new Vector2(-bit.Speed.x * Drag, -bit.Speed.y * Drag - Gravity) * Time.DeltaTime;
            bit.Place += bit.Speed * Time.DeltaTime;
            bit.Picture.Transform.Rotation += bit.Spin * Time.DeltaTime;
            if (age >= Lifetime)
                bit.Picture.SceneObject.SetActive(false);
        }
        Draw();
    }

    private static float Between(float from, float to) => from + (to - from) * Random.Shared.NextSingle();

    private void Draw()
    {
        foreach (ref var bit in bits.AsSpan())
        {
            bit.Picture.Rect.AnchoredPosition = bit.Place;
            bit.Picture.Alpha = Math.Clamp((Lifetime - age) * 2, 0, 1);
        }
    }

    private struct Bit
    {
        public Image Picture;
        public Vector2 Place;
        public Vector2 Speed;
        public float Spin;
    }
}
