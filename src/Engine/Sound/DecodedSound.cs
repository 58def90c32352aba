namespace Hollowmarch.Engine;

/// <summary>A whole sound in memory, 16 bits a sample.</summary>
internal sealed record DecodedSound(short[] Samples, int Channels, int Rate)
{
    private const float FullScale = 32768;

    /// <summary>A sound with one channel comes from both sides, each with half its power: so it is as loud as it was made.</summary>
    private static readonly float BothSides = 1 / (FullScale * MathF.Sqrt(2));

    public float Length => (float)Samples.Length / Channels / Rate;

    public ISampleSource Open() => new Source(this);

    private sealed class Source(DecodedSound sound) : ISampleSource
    {
        private int position;

        public int Rate => sound.Rate;

        public int Read(Span<float> pairs)
        {
            var (samples, channels) = (sound.Samples, sound.Channels);
            var (second, unit) = channels > 1 ? (1, 1 / FullScale) : (0, BothSides);
            var count = Math.Min(pairs.Length / 2, samples.Length / channels - position);
            for (var i = 0; i < count; i++)
            {
                var place = (position + i) * channels;
                pairs[2 * i] = samples[place] * unit;
                pairs[2 * i + 1] = samples[place + second] * unit;
            }
            position += count;
            return count;
        }

        public void Rewind() => position = 0;

        public void Dispose() { }
    }
}
