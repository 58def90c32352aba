namespace Hollowmarch.Engine;

/// <summary>
/// Plays sounds: its own clip, and any number of single shots layered over it. Volume, pitch and mute belong to the
/// voice and so bend everything that sounds on it. It falls silent with its object.
/// </summary>
public sealed class SoundVoice : Behaviour
{
    private readonly List<Track> tracks = [];
    private bool paused;

    public SoundClip? Clip { get; set; }

    public float Volume { get; set; } = 1;

    /// <summary>1 is normal; 2 plays twice as fast and an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>Starts <see cref="Clip"/> anew at its end.</summary>
    public bool Loop { get; set; }

    /// <summary>Nothing is heard, but time goes on.</summary>
    public bool Mute { get; set; }

    /// <summary>True while the clip or any single shot sounds, muted or not; false when paused.</summary>
    public bool IsPlaying
    {
        get
        {
            lock (Mixer.Gate)
                return !paused && tracks.Exists(static track => !track.IsStopping);
        }
    }

    /// <summary>Plays <see cref="Clip"/> from its beginning.</summary>
    public void Play()
    {
        lock (Mixer.Gate)
        {
            foreach (var track in tracks)
                track.IsStopping |= track.IsMain;
            paused = false;
            if (Clip != null)
                Start(new Track(Clip, isMain: true, volume: 1));
        }
    }

    /// <summary>
    /// Plays a clip once over whatever sounds already. Many things that happen at once sound like one: copies on top of
    /// each other are no fuller, only so loud that they crackle.
    /// </summary>
    public void PlayOneShot(SoundClip clip, float volume = 1)
    {
        lock (Mixer.Gate)
        {
            if (!tracks.Exists(track => track.HasJustBegun(clip)))
                Start(new Track(clip, isMain: false, volume));
        }
    }

    /// <summary>Ends the clip and all single shots.</summary>
    public void Stop()
    {
        lock (Mixer.Gate)
        {
            paused = false;
            foreach (var track in tracks)
                track.IsStopping = true;
        }
    }

    public void Pause()
    {
        lock (Mixer.Gate)
            paused = true;
    }

    public void Resume()
    {
        lock (Mixer.Gate)
            paused = false;
    }

    protected override void OnDisabled() => Stop();

    /// <summary>Adds this voice to the sum. False when nothing sounds any more.</summary>
    internal bool Mix(Span<float> pairs)
    {
        var gain = Mute || paused ? 0 : Volume;
        for (var i = tracks.Count - 1; i >= 0; i--)
        {
            if (!tracks[i].Mix(pairs, gain, Pitch, Loop, paused))
                End(i);
        }
        return tracks.Count > 0;
    }

    /// <summary>Lets time pass without a device that would ask for samples.</summary>
    internal bool Skip(float seconds)
    {
        for (var i = tracks.Count - 1; i >= 0 && !paused; i--)
        {
            if (!tracks[i].Skip(seconds * Pitch, Loop))
                End(i);
        }
        return tracks.Count > 0;
    }

    private void End(int index)
    {
        tracks[index].Dispose();
        tracks.RemoveAt(index);
    }

    private void Start(Track track)
    {
        tracks.Add(track);
        Mixer.Join(this);
    }
}
