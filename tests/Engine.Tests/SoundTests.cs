using System.Buffers.Binary;
using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class SoundTests : IDisposable
{
    private readonly HeadlessHost host = new(90, 195);

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData(0f, 0.25f)] // fourteen tiles clear in one frame
    [InlineData(0.1f, 0.5f)]
    public void The_same_sound_at_the_same_moment_is_heard_once(float secondsBetween, float loudness)
    {
        var voice = new SceneObject("Voice").Add<SoundVoice>();
        var clip = new SoundClip("tone", Wave(seconds: 1, sample: 0.25f));
        host.Step();

        voice.PlayOneShot(clip);
        host.Run(secondsBetween);
        voice.PlayOneShot(clip);
        _ = clip.Length; // waits for the decoder
        var pairs = new float[64];
        Mixer.Mix(pairs);

        Assert.Equal(loudness, pairs[^1], 0.01f);
    }

    /// A steady 16-bit sound at the mixer's own rate.
    private static byte[] Wave(int seconds, float sample)
    {
        var file = new byte[44 + Mixer.Rate * 2 * seconds];
        "RIFF"u8.CopyTo(file);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(4), file.Length - 8);
        "WAVEfmt "u8.CopyTo(file.AsSpan(8));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(16), 16);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(20), 1);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(22), 1);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(24), Mixer.Rate);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(28), Mixer.Rate * 2);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(32), 2);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(34), 16);
        "data"u8.CopyTo(file.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(40), file.Length - 44);
        for (var at = 44; at < file.Length; at += 2)
            BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(at), (short)(sample * short.MaxValue));
        return file;
    }
}
