/*
 * Plays clips by key on voices that belong to one persistent scene object: one voice for music, a
 * growing pool for one-shot effects, and one for each looping key. Start must run first: it reads
 * the stored mute flags, makes the voices, and takes clips, groups and intervals from the Context.
 * Play calls look up the clip, pick a voice and start it. Music and effects are muted separately,
 * and both settings are written to the store.
 */
namespace Quorvel.Framework;

/// <summary>
/// Plays sounds by key: one music, one-shot effects, effects that loop, and groups to choose from. Operations answer
/// false when nothing was played or changed.
/// </summary>
public interface IAudioService : IService
{
    /// <summary>Plays from the beginning, for ever, in place of what played before.</summary>
    bool PlayMusic(string i_clipKey, float i_volume, float i_pitch);

    bool StopMusic();

    bool PauseMusic();

    bool UnPauseMusic();

    /// <summary>Muted music runs on in silence.</summary>
    bool MuteMusic(bool i_isMuted);

    bool IsMusicMuted();

    bool IsMusicPlaying();

    /// <summary>The number of this play, or -1. A key loops once, until it has been stopped as often as played.</summary>
    int PlayLoopingEffect(string i_clipKey, float i_volume, float i_pitch);

    bool StopLoopingEffect(string i_clipKey, int soundNumber);

    /// <summary>Refused while effects are muted, and when the key was played less than its interval ago.</summary>
    bool PlayEffect(string i_clipKey, float i_volume = 1, float i_pitch = 1);

    bool PlayRandomEffectFromGroup(string i_groupKey, float i_volume, float i_pitch);

    /// <summary>
    /// False for an index outside the group.
    /// </summary>
    bool PlayEffectFromGroup(string i_groupKey, int i_clipIndex, float i_volume = 1, float i_pitch = 1);

    bool MuteEffects(bool i_isMuted);

    bool IsEffectsMuted();
}

public sealed class AudioService : AbstractService, IAudioService
{
    private const string ContextName = "AudioService";
    private const string MusicMutedKey = "music_muted";
    private const string EffectsMutedKey = "effects_muted";

    private readonly Dictionary<string, SoundClip> audioClips = [];
    /// <summary>
    /// When a key was last played. Clip keys and group keys share this table, as they share
    /// delayOffsets.
    /// </summary>
    private readonly Dictionary<string, double> effectTime = [];
    /// <summary>
    /// Start adds the first voice and FreeVoice the others; they stay for reuse.
    /// </summary>
    private readonly List<SoundVoice> effectAudioSources = [];
    /// <summary>
    /// An entry outlives its last stop, so the key's next play takes the same voice.
    /// </summary>
    private readonly Dictionary<string, LoopingAudio> loopingEffectAudioSources = [];

    [ServiceDependency(typeof(IPersistencyService))]
    internal IPersistencyService? persistenceService;

    /// <summary>
    /// Group key to clip keys, which PlayEffect looks up in audioClips.
    /// </summary>
    private IReadOnlyDictionary<string, List<string>> audioGroups = new Dictionary<string, List<string>>();
    /// <summary>
    /// The least time between two plays of a clip or group key, measured by Time.Now. A key without
    /// an entry is not limited.
    /// </summary>
    private IReadOnlyDictionary<string, float> delayOffsets = new Dictionary<string, float>();
    private SceneObject? audioPlayerGO;
    private SoundVoice? musicAudioSource;
    private bool isMusicMuted;
    private bool isEffectsMuted;
    /// <summary>
    /// Raised before it is returned, so the first play gets 1 and -1 is left to mean failure.
    /// </summary>
    private int audioId;

    public override void Start()
    {
        // Without the store no voice is made and no clip registered. FindClip then refuses each
        // key, so the play methods do not get as far as the missing voices.
        if (!HasStore(nameof(Start)))
            return;
        isMusicMuted = persistenceService!.GetBool(MusicMutedKey, false);
        isEffectsMuted = persistenceService.GetBool(EffectsMutedKey, false);
        audioPlayerGO = new SceneObject("Audio Player", App.PersistentObject);
        musicAudioSource = audioPlayerGO.Add<SoundVoice>();
        effectAudioSources.Add(audioPlayerGO.Add<SoundVoice>());
        ReadContext();
    }

    public bool PlayMusic(string i_clipKey, float i_volume, float i_pitch)
    {
        if (FindClip(i_clipKey, nameof(PlayMusic)) is not { } clip)
            return false;
        Loop(musicAudioSource!, clip, i_volume, i_pitch, isMusicMuted);
        return true;
    }

    /// <summary>
    /// The result tells whether Start has made the voice, not whether music was sounding; pausing
    /// and resuming answer in the same way.
    /// </summary>
    public bool StopMusic()
    {
        musicAudioSource?.Stop();
        return musicAudioSource != null;
    }

    public bool PauseMusic()
    {
        musicAudioSource?.Pause();
        return musicAudioSource != null;
    }

    public bool UnPauseMusic()
    {
        musicAudioSource?.Resume();
        return musicAudioSource != null;
    }

    public bool MuteMusic(bool i_isMuted)
    {
        if (!HasStore(nameof(MuteMusic)))
            return false;
        isMusicMuted = i_isMuted;
        persistenceService!.SetBool(MusicMutedKey, i_isMuted, true);
        // Reaches the music that plays now; later music gets the flag through Loop.
        musicAudioSource!.Mute = i_isMuted;
        return true;
    }

    public bool IsMusicMuted() => isMusicMuted;

    public bool IsMusicPlaying() => musicAudioSource is { IsPlaying: true };

    /// <summary>
    /// Muted effects do not refuse a loop: it runs in silence and is counted, so that unmuting
    /// makes it heard. Playing a key again starts its one voice anew with the latest volume and
    /// pitch.
    /// </summary>
    public int PlayLoopingEffect(string i_clipKey, float i_volume, float i_pitch)
    {
        if (FindClip(i_clipKey, nameof(PlayLoopingEffect)) is not { } clip)
            return -1;
        if (!loopingEffectAudioSources.TryGetValue(i_clipKey, out var looping))
            loopingEffectAudioSources[i_clipKey] = looping = new LoopingAudio(audioPlayerGO!.Add<SoundVoice>());
        looping.count++;
        Loop(looping.source, clip, i_volume, i_pitch, isEffectsMuted);
        return ++audioId;
    }

    public bool StopLoopingEffect(string i_clipKey, int soundNumber)
    {
        if (!loopingEffectAudioSources.TryGetValue(i_clipKey, out var looping))
            return false;
        // Two plays bring the count to 2; the first stop leaves 1 and the loop sounds on, the
        // second reaches 0 and ends it.
        if (--looping.count <= 0)
            looping.source.Stop();
        return true;
    }

    public bool PlayEffect(string i_clipKey, float i_volume, float i_pitch)
    {
        // The mute flag is tested first, so an unknown key is not reported while effects are
        // muted. The time is recorded only for a play that happens, so refused calls do not
        // prolong the interval.
        if (isEffectsMuted || FindClip(i_clipKey, nameof(PlayEffect)) is not { } clip || IsTooSoon(i_clipKey))
            return false;
        var voice = FreeVoice(i_pitch);
        // Cannot bend a sound that is still running, as FreeVoice returns an idle voice, one with
        // this pitch, or a new one.
        voice.Pitch = i_pitch;
        voice.PlayOneShot(clip, i_volume);
        effectTime[i_clipKey] = Time.Now;
        return true;
    }

    /// <summary>
    /// Next excludes its upper bound, so the index fits the group. For an empty group it gives 0,
    /// which PlayEffectFromGroup refuses.
    /// </summary>
    public bool PlayRandomEffectFromGroup(string i_groupKey, float i_volume, float i_pitch) =>
        FindGroup(i_groupKey, nameof(PlayRandomEffectFromGroup)) is { } group
        && PlayEffectFromGroup(i_groupKey, Random.Shared.Next(group.Count), i_volume, i_pitch);

    /// <summary>
    /// Two intervals apply: the group's is tested here, the clip's inside PlayEffect. An index out
    /// of range is refused before any time is recorded, so it does not use up the group's turn.
    /// </summary>
    public bool PlayEffectFromGroup(string i_groupKey, int i_clipIndex, float i_volume, float i_pitch)
    {
        if (isEffectsMuted || FindGroup(i_groupKey, nameof(PlayEffectFromGroup)) is not { } group || IsTooSoon(i_groupKey))
            return false;
        if (i_clipIndex < 0 || i_clipIndex >= group.Count)
            return false;
        // The group has had its turn even when the clip's own interval keeps it silent.
        PlayEffect(group[i_clipIndex], i_volume, i_pitch);
        effectTime[i_groupKey] = Time.Now;
        return true;
    }

    /// <summary>
    /// Silences one-shots that still sound and lets loops run on unheard, while PlayEffect refuses
    /// new one-shots by the flag.
    /// </summary>
    public bool MuteEffects(bool i_isMuted)
    {
        if (!HasStore(nameof(MuteEffects)))
            return false;
        isEffectsMuted = i_isMuted;
        persistenceService!.SetBool(EffectsMutedKey, i_isMuted, true);
        foreach (var voice in effectAudioSources)
            voice.Mute = i_isMuted;
        foreach (var looping in loopingEffectAudioSources.Values)
            looping.source.Mute = i_isMuted;
        return true;
    }

    public bool IsEffectsMuted() => isEffectsMuted;

    /// <summary>
    /// Voices are used again for other clips and settings, so each property is set anew before
    /// Play.
    /// </summary>
    private static void Loop(SoundVoice voice, SoundClip clip, float volume, float pitch, bool isMuted)
    {
        voice.Clip = clip;
        voice.Volume = volume;
        voice.Pitch = pitch;
        voice.Loop = true;
        voice.Mute = isMuted;
        voice.Play();
    }

    /// <summary>Pitch belongs to the voice and bends all that still sounds on it, so a busy one is shared only at its own pitch.</summary>
    private SoundVoice FreeVoice(float pitch)
    {
        // Example: with every voice busy at pitch 1, a call for 1.2 adds a voice, and a second
        // call for 1.2 during that sound shares it.
        foreach (var voice in effectAudioSources)
        {
            if (!voice.IsPlaying || voice.Pitch == pitch)
                return voice;
        }
        // Needs no Mute, since PlayEffect asks for a voice only while effects are not muted.
        var added = audioPlayerGO!.Add<SoundVoice>();
        effectAudioSources.Add(added);
        return added;
    }

    /// <summary>
    /// False when the key has no interval or has not been played. The bound itself is still too
    /// soon: with an interval of 0.5 and a play at 10.0, a call at 10.5 is refused and one at 10.6
    /// passes.
    /// </summary>
    private bool IsTooSoon(string key) =>
        delayOffsets.TryGetValue(key, out var interval)
        && effectTime.TryGetValue(key, out var last)
        && Time.Now - last <= interval;

    private SoundClip? FindClip(string key, string operation)
    {
        if (audioClips.TryGetValue(key, out var clip))
            return clip;
        ErrorReporting.RecordException("Audio Key", $"Audio Clips does not contain a clip with the key : {key} ({operation})");
        return null;
    }

    private List<string>? FindGroup(string key, string operation)
    {
        if (audioGroups.TryGetValue(key, out var group))
            return group;
        ErrorReporting.RecordException("Audio Key", $"Audio Groups does not contain a clip with the key : {key} ({operation})");
        return null;
    }

    private bool HasStore(string operation)
    {
        if (persistenceService != null)
            return true;
        ErrorReporting.RecordException("Service did not work", $"Service dependency did not work ({operation})");
        return false;
    }

    /// <summary>
    /// The three entries are independent: a missing one is reported by Read and leaves its table
    /// empty, and the others still work.
    /// </summary>
    private void ReadContext()
    {
        var clips = Read<IReadOnlyDictionary<string, string>>("audio_data_list", "audio data list");
        audioGroups = Read<IReadOnlyDictionary<string, List<string>>>("audio_group_list", "audio group list") ?? audioGroups;
        delayOffsets = Read<IReadOnlyDictionary<string, float>>("audio_delay_offset_dictionary", "delay offset dictionary") ?? delayOffsets;
        foreach (var (key, path) in clips ?? new Dictionary<string, string>())
        {
            // A path that yields no sound leaves its key out, and playing that key is later
            // reported as unknown.
            if (Resources.LoadSound(path) is { } clip)
                audioClips[key] = clip;
            logger.Info($"{key} {path}");
        }
        // Not awaited, so Start returns while the clips load; their keys are registered already.
        _ = Load([.. audioClips.Values]);
    }

    /// <summary>One after the other, because the start has work for the other cores.</summary>
    private static Task Load(SoundClip[] clips) => Task.Run(async () =>
    {
        foreach (var clip in clips)
            await clip.Load().ConfigureAwait(false);
    });

    /// <summary>
    /// A missing value is reported and gives null, whereas one of another type makes the cast
    /// throw.
    /// </summary>
    private static T? Read<T>(string key, string name) where T : class
    {
        var value = Context.GetInstance().GetData(ContextName, key);
        if (value == null)
            ErrorReporting.RecordException("Context error", $"Context has not been initialised with {name}");
        return (T?)value;
    }

    /// <summary>The voice of one looping key and how many plays of it run.</summary>
    private sealed class LoopingAudio(SoundVoice source)
    {
        public readonly SoundVoice source = source;
        public int count;
    }
}
