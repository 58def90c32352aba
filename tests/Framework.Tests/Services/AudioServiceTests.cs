using Hollowmarch.Engine;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class AudioServiceTests : IDisposable
{
    private readonly TemporaryFolder content = new();
    private readonly HeadlessHost host;
    private readonly AudioService audio;

    public AudioServiceTests()
    {
        foreach (var name in new[] { "Tap", "Merge" })
            File.WriteAllBytes(Path.Combine(content.Path, name + ".wav"), OneSecondOfSilence());
        host = new HeadlessHost(options: new AppOptions("audio") { ContentPath = content.Path });
        ContextBuilder.Create().BeginContext("AudioService")
            .PutData("audio_data_list", new Dictionary<string, string> { ["tap"] = "Tap", ["merge"] = "Merge", ["lost"] = "Lost" })
            .PutData("audio_group_list", new Dictionary<string, List<string>> { ["merges"] = ["tap", "merge"] })
            .PutData("audio_delay_offset_dictionary", new Dictionary<string, float> { ["merge"] = 1, ["merges"] = 0.5f });
        audio = Start();
    }

    public void Dispose()
    {
        host.Dispose();
        QVApp.Reset();
        content.Dispose();
    }

    [Fact]
    public void Sounds_share_a_voice_only_at_its_own_pitch()
    {
        Assert.True(audio.PlayEffect("tap", 1, 1));
        Assert.True(audio.PlayEffect("tap", 1, 1));
        Assert.Single(EffectVoices());

        audio.PlayEffect("tap", 1, 1.2f);
        audio.PlayEffect("tap", 1, 1.2f);
        Assert.Equal([1, 1.2f], EffectVoices().Select(static voice => voice.Pitch));

        host.Run(5);
        audio.PlayEffect("tap", 1, 1.5f);
        Assert.Equal([1.5f, 1.2f], EffectVoices().Select(static voice => voice.Pitch));
    }

    [Fact]
    public void A_key_and_its_group_wait_out_their_own_intervals()
    {
        Assert.True(audio.PlayEffect("merge", 1, 1));
        Assert.False(audio.PlayEffect("merge", 1, 1));
        Assert.True(audio.PlayEffectFromGroup("merges", 1, 1, 1));
        Assert.False(audio.PlayEffectFromGroup("merges", 0, 1, 1));
        host.Run(0.6f);
        Assert.False(audio.PlayEffectFromGroup("merges", 2, 1, 1));
        Assert.True(audio.PlayEffectFromGroup("merges", 0, 1, 1));
        host.Run(0.6f);
        Assert.True(audio.PlayEffect("merge", 1, 1));
    }

    [Fact]
    public void Muted_plays_leave_no_trace_and_switches_survive_a_restart()
    {
        audio.PlayMusic("tap", 0.5f, 1);
        audio.MuteMusic(true);
        audio.MuteEffects(true);
        Assert.False(audio.PlayEffect("merge", 1, 1));
        Assert.True(audio.IsMusicPlaying());

        var next = Start();
        Assert.True(next.IsMusicMuted() && next.IsEffectsMuted());
        next.MuteEffects(false);
        Assert.True(next.PlayEffect("merge", 1, 1));
    }

    [Fact]
    public void A_loop_ends_when_it_was_stopped_as_often_as_started()
    {
        audio.PlayLoopingEffect("tap", 1, 1);
        Assert.Equal(2, audio.PlayLoopingEffect("tap", 1, 1));
        var voice = Voices().Last();

        audio.StopLoopingEffect("tap", 1);
        Assert.True(voice.IsPlaying);
        audio.StopLoopingEffect("tap", 2);
        Assert.False(voice.IsPlaying);
    }

    [Fact]
    public void Unknown_and_missing_sounds_are_reported_and_refused()
    {
        Assert.False(audio.PlayEffect("lost", 1, 1));
        Assert.False(audio.PlayRandomEffectFromGroup("nobody", 1, 1));
        Assert.Equal(-1, audio.PlayLoopingEffect("nothing", 1, 1));
        Assert.Equal(3, Directory.GetFiles(Path.Combine(App.PersistentDataPath, "CrashReports")).Length);
    }

    /// <summary>Starts the service as a new run of the program would.</summary>
    private static AudioService Start()
    {
        ServiceLocator.Reset();
        var service = new AudioService();
        ServiceLocator.Instance.LoadServices(new()
        {
            [typeof(IPersistencyService)] = new PersistencyService(new PreferencesAdapter()),
            [typeof(IAudioService)] = service,
        });
        return service;
    }

    /// <summary>The first voice is the music's.</summary>
    private static List<SoundVoice> Voices() => App.PersistentObject.Children.Last().Behaviours.OfType<SoundVoice>().ToList();

    private static IEnumerable<SoundVoice> EffectVoices() => Voices().Skip(1);

    private static byte[] OneSecondOfSilence()
    {
        const int rate = 8000;
        var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write("RIFF"u8);
        writer.Write(36 + rate * 2);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)1);
        writer.Write(rate);
        writer.Write(rate * 2);
        writer.Write((short)2);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(rate * 2);
        writer.Write(new byte[rate * 2]);
        return file.ToArray();
    }
}
