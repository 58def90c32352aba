namespace Quorvel.Pinegrove;

/// The root of an effect: says how long it plays, or that it plays until it is stopped.
public sealed class VFXView : Behaviour
{
    public bool isLooped;

    /// In seconds.
    public float duration;

    /// Reads both from the particles and clips of the finished effect.
    public void Measure()
    {
        foreach (var emitter in SceneObject.GetAllInChildren<ParticleEmitter>(includeInactive: true))
            Include(emitter.Loops, emitter.Duration + emitter.Lifetime.To);
        foreach (var player in SceneObject.GetAllInChildren<AnimationPlayer>(includeInactive: true))
        {
            foreach (var clip in player.Clips)
                Include(clip.Loops, clip.Length);
        }
    }

    private void Include(bool loops, float seconds)
    {
        isLooped |= loops;
        duration = MathF.Max(duration, seconds);
    }
}
