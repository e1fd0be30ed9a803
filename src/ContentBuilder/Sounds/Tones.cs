using System.Runtime.Intrinsics;

namespace Brambello.ContentBuilder.Sounds;

/// <summary>Plays single notes at a volume of 1. Their samples are kept, since most notes come again in a piece.</summary>
internal sealed class Tones(int rate)
{
    /// <summary>The samples after which the frequency of a sliding tone is worked out again.</summary>
    private const int Stretch = 32;

    /// <summary>The number of different samples that are made of a note with noise. After so many nobody remembers the first.</summary>
    private const int Takes = 5;

    private readonly Dictionary<(Instrument, double Length, double From, double To, int Take), float[]> played = [];

    public float[] Play(Note note, int number)
    {
        int take = note.Instrument.Noise > 0 ? number % Takes : 0;
        var key = (note.Instrument, note.Length, note.From, note.To, take);
        if (!played.TryGetValue(key, out float[]? sound))
            played[key] = sound = Play(note.Instrument, note, (uint)take + 1);
        return sound;
    }

    private float[] Play(Instrument instrument, Note note, uint seed)
    {
        // High tones ring shorter than low ones.
        double ringing = Math.Clamp(Math.Pow(523.25 / note.From, 0.4), 0.4, 2);
        double longest = instrument.Held
            ? double.PositiveInfinity
            : Math.Max(instrument.Partials.Select(p => p.Ring * ringing).DefaultIfEmpty().Max(), instrument.NoiseRing * 1.5);
        float[] sound = new float[(int)(Math.Min(longest, note.Length + instrument.Release) * rate)];
        double highest = rate * 0.45 / Math.Max(note.From, note.To);
        foreach (var four in instrument.Partials.Where(partial => partial.Ratio < highest).Chunk(4))
            AddWaves(four, ringing, note, sound);
        if (instrument.Noise > 0)
            AddNoise(note, seed, sound);
        Shape(instrument, note.Length, sound);
        return sound;
    }

    /// <summary>Each wave is a point going round a circle, four at a time.</summary>
    private void AddWaves(Partial[] partials, double ringing, Note note, float[] sound)
    {
        Vector256<double> Each(Func<Partial, double> value) =>
            Vector256.Create([.. partials.Select(value), .. Enumerable.Repeat(0.0, 4 - partials.Length)]);

        var fade = Each(partial => note.Instrument.Held ? 1 : Fade(partial.Ring * ringing));
        var turn = Each(partial => Math.Tau * partial.Ratio / rate);
        Vector256<double> x = Each(partial => partial.Volume), y = default;

        for (int first = 0; first < sound.Length; first += Stretch)
        {
            var (sin, cos) = SinCos(turn * Hz(note, first));
            (sin, cos) = (sin * fade, cos * fade);

            foreach (ref float sample in sound.AsSpan(first, Math.Min(Stretch, sound.Length - first)))
            {
                sample += (float)Vector256.Sum(y);
                (x, y) = (x * cos - y * sin, x * sin + y * cos);
            }
        }
    }

    /// <summary>The function for whole vectors may differ in the last bit from one run to the next.</summary>
    private static (Vector256<double> Sin, Vector256<double> Cos) SinCos(Vector256<double> angles)
    {
        var (a, b, c, d) = (Math.SinCos(angles[0]), Math.SinCos(angles[1]), Math.SinCos(angles[2]), Math.SinCos(angles[3]));
        return (Vector256.Create(a.Sin, b.Sin, c.Sin, d.Sin), Vector256.Create(a.Cos, b.Cos, c.Cos, d.Cos));
    }

    /// <summary>White noise through a band filter that follows the tone.</summary>
    private void AddNoise(Note note, uint seed, float[] sound)
    {
        var instrument = note.Instrument;
        double fade = instrument.Held ? 1 : Fade(instrument.NoiseRing * 1.5), volume = instrument.Noise, damp = instrument.Spread;
        uint random = seed * 2654435769;
        double low = 0, band = 0;

        for (int first = 0; first < sound.Length; first += Stretch)
        {
            double hz = Math.Min(Hz(note, first), rate * 0.42), bend = Math.Tan(Math.PI * hz / rate);
            // A narrow band lets less through.
            double even = damp * 0.5 * Math.Sqrt(rate / (Math.PI * hz * damp));

            foreach (ref float sample in sound.AsSpan(first, Math.Min(Stretch, sound.Length - first)))
            {
                random ^= random << 13;
                random ^= random >> 17;
                random ^= random << 5;

                double white = random / (double)uint.MaxValue * 2 - 1;
                double high = (white - (damp + bend) * band - low) / (1 + damp * bend + bend * bend);
                double middle = bend * high + band;
                band = bend * high + middle;
                low += 2 * bend * middle;

                sample += (float)(volume * middle * even);
                volume *= fade;
            }
        }
    }

    /// <summary>The tone's frequency in Hz at a sample.</summary>
    private double Hz(Note note, int sample)
    {
        var instrument = note.Instrument;
        double time = sample / (double)rate, hz = note.From;
        if (note.To != note.From)
            hz *= Math.Pow(note.To / note.From, Math.Min(1, time / (double.IsFinite(note.Length) ? note.Length : 0.25)));
        if (instrument.Drop != 1)
            hz *= 1 + (instrument.Drop - 1) * Math.Exp(-time / 0.025);
        if (instrument.Vibrato > 0)
            hz *= 1 + instrument.Vibrato * Math.Clamp((time - 0.12) / 0.4, 0, 1) * Math.Sin(Math.Tau * 5.3 * time);
        return hz;
    }

    /// <summary>Lets the sound come and go without a click.</summary>
    private void Shape(Instrument instrument, double length, float[] sound)
    {
        for (int i = 0; i < sound.Length; i++)
        {
            double time = i / (double)rate;
            double attack = Math.Min(1, time / instrument.Attack), release = Math.Clamp(1 - (time - length) / instrument.Release, 0, 1);
            double last = Math.Min(1, (sound.Length - i) / (0.005 * rate));
            sound[i] *= (float)(attack * attack * (3 - 2 * attack) * release * release * last);
        }
    }

    /// <summary>The factor of each sample that brings a sound down by 60 dB in the given time.</summary>
    private double Fade(double seconds) => Math.Exp(-6.9 / (seconds * rate));
}
