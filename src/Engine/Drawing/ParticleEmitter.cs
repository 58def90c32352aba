namespace Hollowmarch.Engine;

/// <summary>Lets small pictures fly: in a burst, or as a stream.</summary>
public sealed class ParticleEmitter : WorldRenderer
{
    /// <summary>Seconds during which particles appear.</summary>
    public float Duration { get; set; } = 1;

    public bool Loops { get; set; }

    public override Rect Bounds => default;

    /// <summary>Starts from the beginning.</summary>
    public void Play() { }

    /// <summary>No more particles appear.</summary>
    /// <param name="clear">True takes away those that fly.</param>
    public void Stop(bool clear = false) { }
}
