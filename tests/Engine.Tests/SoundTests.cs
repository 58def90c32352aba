using System.Buffers.Binary;
using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class SoundTests : IDisposable
{
    private readonly HeadlessHost host = new();
    private readonly SoundVoice voice = new SceneObject("voice").Add<SoundVoice>();

    public void Dispose()
    {
        Mixer.HasDevice = false;
        host.Dispose();
    }

    [Fact]
    public void Without_a_device_voices_keep_time()
    {
        voice.Clip = Tone(seconds: 1);
        voice.Play();
        host.Run(0.9f);
        Assert.True(voice.IsPlaying);
        host.Run(0.2f);
        Assert.False(voice.IsPlaying);

        (voice.Pitch, voice.Mute) = (2, true);
        voice.Play();
        host.Run(0.4f);
        Assert.True(voice.IsPlaying);
        voice.Pause();
        host.Run(1);
        Assert.False(voice.IsPlaying);
        voice.Resume();
        Assert.True(voice.IsPlaying);
        host.Run(0.2f);
        Assert.False(voice.IsPlaying);

        voice.Loop = true;
        voice.Play();
        host.Run(5);
        Assert.True(voice.IsPlaying);
        voice.SceneObject.SetActive(false);
        Assert.False(voice.IsPlaying);
    }

    [Fact]
    public void The_mix_adds_clip_and_shots_at_their_volumes()
    {
        voice.Clip = Tone(seconds: 1, level: 0.5f);
        voice.Volume = 0.5f;
        voice.Play();
        voice.PlayOneShot(Tone(seconds: 0.1f, level: 0.4f), volume: 0.5f);
        Assert.Equal(0.35f, Hear(0.05f), 3);
        Hear(0.1f);
        Assert.Equal(0.25f, Hear(0.05f), 3);
        voice.Mute = true;
        Hear(0.01f);
        Assert.Equal(0, Hear(0.5f));
        voice.Mute = false;
        Hear(0.01f);
        Assert.Equal(0.25f, Hear(0.05f), 3);
        voice.Stop();
        Hear(0.01f);
        Assert.Equal((0f, false), (Hear(0.01f), voice.IsPlaying));
    }

    [Fact]
    public void Pitch_shortens_and_loops_begin_softly_and_go_on_without_a_gap()
    {
        voice.Clip = Tone(seconds: 0.5f, level: 0.5f);
        voice.Pitch = 2;
        voice.Play();
        Hear(0.2f);
        Assert.True(voice.IsPlaying);
        Hear(0.1f);
        Assert.False(voice.IsPlaying);

        // It may begin in the middle of a note.
        voice.Loop = true;
        voice.Play();
        AssertSoft(from: 0, to: 0.5f);
        for (var i = 0; i < 100; i++)
            Assert.Equal(0.5f, Hear(0.01f), 3);
    }

    [Fact]
    public void Many_loud_sounds_stay_within_the_range()
    {
        var limiter = new Limiter();
        var heard = new float[Limiter.Ahead * 40];
        voice.PlayOneShot(Tone(seconds: 1, level: 0.2f));
        Mixer.Mix(heard);
        for (var i = 0; i < 20; i++)
            voice.PlayOneShot(Tone(seconds: 0.1f, level: 0.9f));
        Mixer.Mix(heard.AsSpan(heard.Length / 2));
        limiter.Run(heard);
        Assert.InRange(heard[heard.Length / 4], 0.3f, 0.5f);
        Assert.Equal(Limiter.Ceiling, heard.Max(), 3);
    }

    [Fact]
    public void The_window_goes_and_comes_back_without_a_click()
    {
        voice.PlayOneShot(Tone(seconds: 0.1f, level: 0.5f));
        Hear(0.02f);
        Mixer.IsQuiet = true;
        AssertSoft(from: 0.5f, to: 0);
        Assert.True(Mixer.IsSilent);
        Assert.Equal(0, Hear(1));
        Mixer.IsQuiet = false;
        AssertSoft(from: 0, to: 0.5f);
    }

    /// <summary>The power of both sides adds up.</summary>
    [Fact]
    public void A_sound_with_one_channel_is_as_loud_as_it_was_made()
    {
        voice.PlayOneShot(Tone(seconds: 0.1f, level: 0.5f, channels: 1));
        Assert.Equal(0.5f * 0.5f, 2 * MathF.Pow(Hear(0.05f), 2), 2);
    }

    [Theory]
    [InlineData(8)]
    [InlineData(32)]
    public void Other_sample_sizes_sound_the_same(int bits)
    {
        voice.PlayOneShot(Tone(seconds: 0.1f, level: 0.5f, bits));
        Assert.InRange(Hear(0.01f), 0.49f, 0.51f);
    }

    [Theory]
    [InlineData("")]
    [InlineData("no sound at all")]
    [InlineData("RIFF....WAVEdata\u0004\0\0\0abcd")]
    [InlineData("RIFF....WAVEfmt \u007f\u007f\u007f\u007f")]
    [InlineData("OggS")]
    public void A_damaged_sound_is_silent_and_logged(string file)
    {
        using var log = new LogCatcher();
        var clip = new SoundClip("broken", () => new MemoryStream(System.Text.Encoding.Latin1.GetBytes(file)));
        Assert.Equal(0, clip.Length);
        Assert.StartsWith("Sound \"broken\" cannot be read", Assert.Single(log.Entries).Text);
        voice.PlayOneShot(clip);
        Assert.Equal((0f, false), (Hear(0.1f), voice.IsPlaying));
    }

    /// <summary>Long sounds are decoded while they play, on the device's thread, where an exception would end the program.</summary>
    [Fact]
    public void A_damage_that_shows_only_while_playing_ends_the_sound()
    {
        using var log = new LogCatcher();
        var file = File.ReadAllBytes(Resources.FindFile("Sounds/Music/Background.ogg")!);
        voice.Clip = new SoundClip("damaged", () => new MemoryStream(file));
        Assert.InRange(voice.Clip.Length, 1, 1000);
        file.AsSpan().Clear();
        voice.Loop = true;
        voice.Play();
        Hear(0.1f);
        Assert.False(voice.IsPlaying);
        Assert.StartsWith("Sound \"damaged\" breaks off", Assert.Single(log.Entries).Text);
    }

    [Theory]
    [InlineData("Sounds/Camp/Objects/Object-Placed", 0.05f, 5)]
    [InlineData("Sounds/Music/Background", 30, 600)]
    public void The_games_ogg_files_are_heard(string path, float shortest, float longest)
    {
        var clip = Resources.LoadSound(path)!;
        Assert.InRange(clip.Length, shortest, longest);
        voice.PlayOneShot(clip);
        var loudest = Enumerable.Range(0, 100).Max(_ => MathF.Abs(Hear(0.01f)));
        Assert.InRange(loudest, 0.01f, 1);
    }

    [Fact]
    public void A_piece_of_music_begins_again_with_its_first_sample()
    {
        using var music = new VorbisSource(File.OpenRead(Resources.FindFile("Sounds/Music/Background-1.ogg")!));
        var length = (int)(Resources.LoadSound("Sounds/Music/Background-1")!.Length * music.Rate);
        var (first, again, rest) = (new float[4000], new float[4000], new float[60_000]);
        music.Read(first);
        var count = first.Length / 2;
        while (music.Read(rest) is > 0 and var read)
            count += read;
        music.Rewind();
        music.Read(again);
        Assert.Equal(first, again);
        Assert.InRange(count, length - 1, length + 1);
    }

    private static void AssertSoft(float from, float to)
    {
        var pairs = new float[(int)(0.02f * Mixer.Rate) * 2];
        Mixer.Mix(pairs);
        Assert.Equal(from, pairs[0], 0.01f);
        Assert.Equal(to, pairs[^1], 0.01f);
        Assert.True(Enumerable.Range(2, pairs.Length - 2).Max(i => MathF.Abs(pairs[i] - pairs[i - 2])) < 0.002f);
    }

    /// <summary>Lets the pretended device take so many seconds and gives the last sample.</summary>
    private static float Hear(float seconds)
    {
        Mixer.HasDevice = true;
        var pairs = new float[(int)(seconds * Mixer.Rate) * 2];
        Mixer.Mix(pairs);
        return pairs[^1];
    }

    private static SoundClip Tone(float seconds, float level = 0.5f, int bits = 16, int channels = 2)
    {
        var count = (int)(seconds * Mixer.Rate) * channels;
        var file = new byte[44 + count * bits / 8];
        "RIFF    WAVEfmt "u8.CopyTo(file);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(16), 16);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(20), (short)(bits == 32 ? 3 : 1));
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(22), (short)channels);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(24), Mixer.Rate);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(34), (short)bits);
        "data"u8.CopyTo(file.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(40), file.Length - 44);
        for (var at = 44; at < file.Length; at += bits / 8)
        {
            if (bits == 8)
                file[at] = (byte)(128 + level * 127);
            else if (bits == 16)
                BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(at), (short)(level * short.MaxValue));
            else
                BinaryPrimitives.WriteSingleLittleEndian(file.AsSpan(at), level);
        }
        var clip = new SoundClip("tone", () => new MemoryStream(file));
        Assert.Equal(seconds, clip.Length, 3);
        return clip;
    }
}
