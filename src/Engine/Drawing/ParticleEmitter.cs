using System.Numerics;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>A range from which each particle draws its own value.</summary>
public readonly record struct Spread(float From, float To)
{
    public static implicit operator Spread(float value) => new(value, value);

    internal float Draw() => From + (To - From) * Random.Shared.NextSingle();
}

/// <summary>
/// Lets small pictures fly: all at once, or one after the other. Starts when its object becomes active, and leaves the
/// game's own random numbers alone.
/// </summary>
public sealed class ParticleEmitter : WorldRenderer
{
    private Particle[] particles = [];
    private int count;
    private float elapsed;
    private float owed;
    private float waited;

    /// <summary>Each particle takes one of them.</summary>
    public Sprite[] Sprites { get; set; } = [];

    /// <summary>Particles that appear together at the start, and again with each loop.</summary>
    public int Burst { get; set; }

    /// <summary>Particles that appear in each second.</summary>
    public float Rate { get; set; }

    /// <summary>Seconds during which particles appear.</summary>
    public float Duration { get; set; } = 1;

    public bool Loops { get; set; }

    /// <summary>Seconds that a particle is seen.</summary>
    public Spread Lifetime { get; set; } = new(0.5f, 0.8f);

    /// <summary>Direction in degrees: 0 is right, 90 is up.</summary>
    public Spread Direction { get; set; } = new(0, 360);

    /// <summary>Particles fly away from the middle of their area, whatever the direction.</summary>
    public bool Scatters { get; set; }

    /// <summary>World units in a second.</summary>
    public Spread Speed { get; set; } = new(1, 2);

    /// <summary>Pull downwards in units per second squared; smoke rises with a negative one.</summary>
    public float Gravity { get; set; }

    /// <summary>Part of the speed that is lost in each second.</summary>
    public float Drag { get; set; }

    /// <summary>Width of a particle in world units.</summary>
    public Spread Size { get; set; } = 0.25f;

    /// <summary>Degrees in a second.</summary>
    public Spread Spin { get; set; }

    /// <summary>Particles start anywhere in an ellipse of this width and height.</summary>
    public Vector2 Area { get; set; }

    /// <summary>The size as a factor over the life, from 0 to the curve's end.</summary>
    public Curve? Growth { get; set; }

    /// <summary>Adds light, as sparks do, in place of covering.</summary>
    public bool Glows { get; set; }

    /// <summary>True while particles appear or fly.</summary>
    public bool IsPlaying { get; private set; }

    public override Rect? Bounds => null;

    /// <summary>Starts from the beginning.</summary>
    public void Play()
    {
        count = 0;
        elapsed = 0;
        owed = 0;
        waited = 0;
        IsPlaying = true;
        Appear(Burst);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Play();
    }

    protected override void OnLateFrame()
    {
        if (!IsPlaying)
            return;
        var seconds = waited + Time.DeltaTime;
        waited = Loops && !Time.IsCalmStep ? seconds : 0;
        if (waited > 0)
            return;
        for (var i = count - 1; i >= 0; i--)
            Move(ref particles[i], seconds);
        if (elapsed < Duration)
            Emit(seconds);
        IsPlaying = count > 0 || elapsed < Duration;
    }

    internal override void Draw(WorldPainter painter)
    {
        for (var i = 0; i < count; i++)
        {
            ref var particle = ref particles[i];
            var age = particle.Age / particle.Life;
            var opacity = MathF.Min(1, (1 - age) * 3); // the last third fades
            var size = particle.Size * (Growth?.At(age * Growth.Duration) ?? 1);
            var sprite = particle.Sprite;
            var area = Engine.Rect.FromCenter(Vector2.Zero, new Vector2(size, size * sprite.Size.y / sprite.Size.x));
            var place = Matrix3x2.CreateRotation(particle.Angle * MathF.PI / 180) * Matrix3x2.CreateTranslation(particle.Place);
            if (painter.Sees(area, place))
                painter.Draw(sprite, area, place, Color.White.WithAlpha(opacity), Look.Normal, 0, Glows ? SKBlendMode.Plus : SKBlendMode.SrcOver);
        }
    }

    private void Emit(float seconds)
    {
        var before = elapsed;
        elapsed += seconds;
        owed += Rate * (MathF.Min(elapsed, Duration) - before);
        if (Loops && elapsed >= Duration)
        {
            elapsed = Duration > 0 ? elapsed % Duration : 0;
            owed += Rate * elapsed + Burst;
        }
        var due = (int)owed;
        owed -= due;
        Appear(due);
    }

    private void Appear(int number)
    {
        if (Sprites.Length == 0)
            return;
        if (count + number > particles.Length)
            Array.Resize(ref particles, Math.Max(count + number, particles.Length * 2));
        var scale = Transform.RootMatrix.M11;
        for (; number > 0; number--)
        {
            var (aside, along) = MathF.SinCos(Random.Shared.NextSingle() * 2 * MathF.PI);
            var (sin, cos) = Scatters ? (aside, along) : MathF.SinCos(Direction.Draw() * MathF.PI / 180);
            var reach = MathF.Sqrt(Random.Shared.NextSingle()) / 2;
            particles[count++] = new Particle
            {
                Sprite = Sprites[Random.Shared.Next(Sprites.Length)],
                Place = Transform.LocalToRoot(new Vector2(along, aside) * reach * Area),
                Speed = new Vector2(cos, sin) * Speed.Draw() * scale,
                Size = Size.Draw() * scale,
                Angle = Spin == default ? 0 : Random.Shared.Next(360),
                Spin = Spin.Draw(),
                Life = MathF.Max(0.01f, Lifetime.Draw()),
            };
        }
    }

    private void Move(ref Particle particle, float seconds)
    {
        particle.Age += seconds;
        if (particle.Age >= particle.Life)
        {
            particle = particles[--count];
            return;
        }
        particle.Speed = particle.Speed * MathF.Max(0, 1 - Drag * seconds) - new Vector2(0, Gravity * seconds);
        particle.Place += particle.Speed * seconds;
        particle.Angle += particle.Spin * seconds;
    }

    private struct Particle
    {
        public Sprite Sprite;
        public Vector2 Place;
        public Vector2 Speed;
        public float Size;
        public float Angle;
        public float Spin;
        public float Age;
        public float Life;
    }
}
