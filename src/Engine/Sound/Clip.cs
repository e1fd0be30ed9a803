namespace Brambello.Engine.Sound;

/// <summary>A recorded sound: 16 bit samples of one or two channels, interleaved.</summary>
public sealed class Clip
{
    /// <summary>Frames repeated from the other end, so that a voice can read across the seam of a loop.</summary>
    private const int Before = 1, After = 2;

    private readonly Lazy<short[]> samples;

    public Clip(string name, int rate, int channels, ReadOnlySpan<short> samples)
    {
        if (rate <= 0 || channels is not (1 or 2) || samples.Length < channels || samples.Length % channels != 0)
            throw new ArgumentException($"{name}: no sound of {samples.Length} samples, {channels} channels and {rate} Hz.");

        Name = name;
        Rate = rate;
        Channels = channels;
        Frames = samples.Length / channels;
        this.samples = new(WithSeam(samples));
    }

    private Clip(string name, byte[] packed)
    {
        Name = name;
        (Rate, Channels, Frames) = Adpcm.Measure(packed);
        if (Rate <= 0)
            throw new InvalidDataException("no sample rate");
        samples = new(() => WithSeam(Adpcm.Unpack(packed).Samples));
    }

    public string Name { get; }
    public int Rate { get; }
    public int Channels { get; }
    public int Frames { get; }

    /// <summary>The length is in seconds.</summary>
    public double Length => Frames / (double)Rate;

    public ReadOnlySpan<short> Samples => samples.Value.AsSpan(Before * Channels, Frames * Channels);

    /// <summary>The samples are unpacked when they are first needed, which without a speaker is never.</summary>
    public static Clip Read(string name, byte[] packed)
    {
        try
        {
            return new Clip(name, packed);
        }
        catch (InvalidDataException e)
        {
            throw new InvalidDataException($"{name} is no sound: {e.Message}", e);
        }
    }

    internal void Unpack() => _ = samples.Value;

    /// <summary>The wave at a place between two frames, from -1 to 1.</summary>
    internal (float Left, float Right) At(double frame)
    {
        int whole = (int)frame;
        float part = (float)(frame - whole);
        if (Channels == 1)
        {
            var s = samples.Value.AsSpan(whole, 4);
            float both = Interpolate(s[0], s[1], s[2], s[3], part);
            return (both, both);
        }

        var pairs = samples.Value.AsSpan(whole * 2, 8);
        return (Interpolate(pairs[0], pairs[2], pairs[4], pairs[6], part), Interpolate(pairs[1], pairs[3], pairs[5], pairs[7], part));
    }

    private short[] WithSeam(ReadOnlySpan<short> wave)
    {
        short[] whole = new short[wave.Length + (Before + After) * Channels];
        wave.CopyTo(whole.AsSpan(Before * Channels));
        wave[^(Before * Channels)..].CopyTo(whole);
        for (int i = 0; i < After * Channels; i++)
            whole[^(After * Channels - i)] = wave[i % wave.Length];
        return whole;
    }

    /// <summary>A smooth curve from b to c.</summary>
    private static float Interpolate(float a, float b, float c, float d, float t)
    {
        float slope = (c - a) * 0.5f, bend = a - 2.5f * b + 2 * c - 0.5f * d, twist = (d - a) * 0.5f + 1.5f * (b - c);
        return (((twist * t + bend) * t + slope) * t + b) / 32768;
    }
}
