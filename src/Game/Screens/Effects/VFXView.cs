namespace Quorvel.Pinegrove;

/// <summary>The root of an effect: says how long it plays, or that it plays until it is stopped.</summary>
public sealed class VFXView : Behaviour
{
    public bool isLooped;

    /// <summary>In seconds.</summary>
    public float duration;

    /// <summary>Reads both from the particles and clips of the finished effect.</summary>
    public void Measure()
    {
        foreach (var emitter in SceneObject.GetAllInChildren<ParticleEmitter>(includeInactive: true))
            Include(emitter.Loops, emitter.Duration);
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
