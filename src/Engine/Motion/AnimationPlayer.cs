namespace Hollowmarch.Engine;

/// <summary>
/// Plays clips on its object, one at a time. A clip that ends leaves its last pose, and one that was never added counts as
/// finished at once. Like a <see cref="Routine"/> a clip ends when its object is switched off, and waits while something above rests.
/// </summary>
public sealed class AnimationPlayer : Behaviour
{
    private readonly Dictionary<string, Part> parts = [];
    private readonly Queue<string> queue = [];
    private Part? current;
    private float fadeLeft;
    private float fadeTime;

    /// <summary>A clip that starts whenever the object becomes active.</summary>
    public string? StartsWith { get; set; }

    /// <summary>Runs on real time, whatever the time scale.</summary>
    public bool Unscaled { get; set; }

    public IEnumerable<AnimationClip> Clips => parts.Values.Select(static part => part.Clip);

    public bool IsPlaying() => current != null;

    public bool IsPlaying(string name) => current?.Name == name;

    /// <summary>The clip of that name, or nothing.</summary>
    public AnimationClip? Clip(string name) => parts.GetValueOrDefault(name)?.Clip;

    /// <summary>The clip's length in seconds; 0 for a missing clip.</summary>
    public float LengthOf(string name) => Clip(name)?.Length ?? 0;

    /// <param name="name">Another name than the clip's own to play it by.</param>
    public AnimationPlayer Add(AnimationClip clip, string? name = null)
    {
        parts[name ?? clip.Name] = new Part(name ?? clip.Name, clip, SceneObject);
        return this;
    }

    /// <summary>Starts a clip from its set time, at first its beginning. The clip that is playing already just goes on.</summary>
    /// <returns>False when nothing plays, because the clip is missing or the object is switched off.</returns>
    public bool Play(string name)
    {
        if (!Restart(name))
            return false;
        // A new player misses the end of its first frame, which would show everything as it was built.
        if (!Started)
            Sample();
        return true;
    }

    /// <summary>Plays a clip after the present one and those queued before.</summary>
    public void Queue(string name)
    {
        if (current == null)
            Begin(name);
        else
            queue.Enqueue(name);
    }

    /// <summary>Plays a clip from its beginning, gliding over from the present pose.</summary>
    public void CrossFade(string name, float seconds = 0.3f)
    {
        Rewind(name);
        if (!Restart(name) || seconds <= 0)
            return;
        fadeLeft = fadeTime = seconds;
        current!.RememberPose();
    }

    /// <summary>Ends playing where it stands; the next play starts at the beginning.</summary>
    public void Stop()
    {
        queue.Clear();
        current?.Time = 0;
        current = null;
    }

    /// <summary>Puts a clip back to its beginning without changing the pose.</summary>
    public void Rewind(string name) => SetTime(name, 0);

    public void SetTime(string name, float time)
    {
        if (parts.TryGetValue(name, out var part))
            part.Time = time;
    }

    /// <summary>Takes the pose of the present moment now, not only with the next frame.</summary>
    public void Sample() => current?.Pose(fadeLeft > 0 ? fadeLeft / fadeTime : 0);

    /// <summary>Takes one moment of a clip at once, also while the object rests. Nothing plays afterwards.</summary>
    public void Pose(string name, float time = 0)
    {
        Stop();
        if (!parts.TryGetValue(name, out var part))
            return;
        part.Time = time;
        part.Pose(0);
        part.Time = 0;
    }

    protected override void OnEnabled()
    {
        if (StartsWith != null)
            Play(StartsWith);
    }

    internal override void SwitchedOff() => Stop();

    protected override void OnLateFrame()
    {
        if (current == null)
            return;
        var seconds = Unscaled ? MathF.Min(Time.UnscaledDeltaTime, Time.LongestFrame) : Time.DeltaTime;
        current.Time += seconds;
        fadeLeft -= seconds;
        var length = current.Clip.Length;
        if (current.Time >= length && (!current.Clip.Loops || queue.Count > 0))
        {
            current.Time = length;
            Sample();
            current.Time = 0;
            current = null;
            if (queue.TryDequeue(out var next))
                Begin(next);
            return;
        }
        if (current.Time >= length)
            current.Time = length > 0 ? current.Time % length : 0;
        Sample();
    }

    private bool Restart(string name)
    {
        queue.Clear();
        fadeLeft = 0;
        return Begin(name);
    }

    private bool Begin(string name)
    {
        if (!SceneObject.ActiveSelf || !parts.TryGetValue(name, out var part))
            return false;
        if (current != part)
            current?.Time = 0;
        current = part;
        return true;
    }

    /// <summary>A clip tied to the objects that it moves.</summary>
    private sealed class Part(string name, AnimationClip clip, SceneObject root)
    {
        private SceneObject?[]? targets;
        private float[]? oldPose;

        public string Name => name;

        public AnimationClip Clip => clip;

        public float Time { get; set; }

        /// <param name="old">How much of the remembered pose still shows, from 1 to 0.</param>
        public void Pose(float old)
        {
            Bind();
            for (var i = 0; i < targets!.Length; i++)
            {
                if (!targets[i].Exists())
                    continue;
                var track = clip.Tracks[i];
                var value = track.ValueAt(Time);
                if (old > 0 && track.Blends)
                    value += (oldPose![i] - value) * old;
                track.Write(targets[i]!, value);
            }
        }

        public void RememberPose()
        {
            Bind();
            oldPose ??= new float[targets!.Length];
            for (var i = 0; i < oldPose.Length; i++)
                oldPose[i] = targets![i] is { } target ? clip.Tracks[i].Read(target) : 0;
        }

        /// <summary>Late, so that clips can be added before the objects below exist.</summary>
        private void Bind()
        {
            if (targets != null)
                return;
            targets = new SceneObject?[clip.Tracks.Count];
            for (var i = 0; i < targets.Length; i++)
            {
                var path = clip.Tracks[i].Path;
                targets[i] = path == "" ? root : root.Find(path);
                if (targets[i] == null)
                    Log.Warning($"{root.Path}: clip \"{name}\" finds no \"{path}\"");
            }
        }
    }
}
