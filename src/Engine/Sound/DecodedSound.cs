namespace Hollowmarch.Engine;

/// <summary>A whole sound in memory, 16 bits a sample.</summary>
internal sealed record DecodedSound(short[] Samples, int Channels, int Rate)
{
    public float Length => (float)Samples.Length / Channels / Rate;

    public ISampleSource Open() => new Source(this);

    private sealed class Source(DecodedSound sound) : ISampleSource
    {
        private int position;

        public int Rate => sound.Rate;

        public int Read(Span<float> pairs)
        {
            var (samples, channels) = (sound.Samples, sound.Channels);
            var second = channels > 1 ? 1 : 0;
            var count = Math.Min(pairs.Length / 2, samples.Length / channels - position);
            for (var i = 0; i < count; i++)
            {
                var place = (position + i) * channels;
                pairs[2 * i] = samples[place] / 32768f;
                pairs[2 * i + 1] = samples[place + second] / 32768f;
            }
            position += count;
            return count;
        }

        public void Rewind() => position = 0;

        public void Dispose() { }
    }
}
