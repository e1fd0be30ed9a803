namespace Brambello.ContentBuilder.Sounds;

/// <summary>Turns a score into samples.</summary>
internal static class Synth
{
    /// <summary>The loudest tenth of a second of every sound, before its own volume.</summary>
    private const double Loudness = 0.15;
    private const double Peak = 0.9, Silence = 0.001, Tail = 4;

    public static short[] Render(Score score)
    {
        int rate = score.Rate;
        double end = Math.Max(score.Length, score.Notes.Max(note => note.Start + (double.IsFinite(note.Length) ? note.Length : 0)));
        var left = new double[(int)((end + Tail) * rate)];
        var right = new double[left.Length];
        for (int i = 0; i < score.Notes.Count; i++) Strike(score.Notes[i], (uint)i + 1, rate, left, right);
        foreach (double[] side in new[] { left, right })
        {
            if (score.Echo.Volume > 0) Room.Echo(side, (int)(score.Echo.Seconds * rate), score.Echo.Volume);
            if (score.Room > 0) Room.Ring(side, rate, score.Room, side == left ? 0 : 0.0007);
        }
        double[][] channels = score.Stereo ? [left, right] : [[.. left.Zip(right, (l, r) => (l + r) / 2)]];
        for (int i = 0; i < channels.Length; i++)
            channels[i] = score.Loop ? Wrap(channels[i], (int)Math.Round(score.Length * rate)) : channels[i];
        Level(channels, rate, score.Volume);
        int frames = score.Loop ? channels[0].Length : FadeEnd(channels, rate);
        var samples = new short[frames * channels.Length];
        for (int i = 0; i < samples.Length; i++) samples[i] = (short)Math.Round(channels[i % channels.Length][i / channels.Length] * short.MaxValue);
        return samples;
    }

    private static void Strike(Note note, uint seed, int rate, double[] left, double[] right)
    {
        var instrument = note.Instrument;
        // High tones ring shorter than low ones.
        double ringing = Math.Clamp(Math.Pow(523.25 / note.From, 0.4), 0.4, 2);
        double longest = instrument.Held ? double.PositiveInfinity : Math.Max(instrument.Partials.Select(p => p.Ring * ringing).DefaultIfEmpty().Max(), instrument.NoiseRing * 1.5);
        int first = (int)Math.Round(note.Start * rate);
        int count = Math.Min((int)(Math.Min(longest, note.Length + instrument.Release) * rate), left.Length - first);
        var sound = new double[count];
        double[] heights = Heights(note, rate, count);
        foreach (var partial in instrument.Partials)
            if (Math.Max(note.From, note.To) * partial.Ratio < rate * 0.45)
                AddWave(partial, instrument.Held ? 1 : Fade(partial.Ring * ringing, rate), rate, heights, sound);
        if (instrument.Noise > 0) AddNoise(instrument, seed, rate, heights, sound);

        double toLeft = Math.Sqrt((1 - note.Pan) / 2), toRight = Math.Sqrt((1 + note.Pan) / 2);
        for (int i = 0; i < count; i++)
        {
            double time = i / (double)rate;
            double attack = Math.Min(1, time / instrument.Attack);
            double release = Math.Clamp(1 - (time - note.Length) / instrument.Release, 0, 1);
            double last = Math.Min(1, (count - i) / (0.005 * rate));
            double value = sound[i] * note.Volume * attack * release * release * last;
            left[first + i] += value * toLeft;
            right[first + i] += value * toRight;
        }
    }

    /// <summary>The tone's height in Hz at each sample.</summary>
    private static double[] Heights(Note note, int rate, int count)
    {
        var heights = new double[count];
        double slide = double.IsFinite(note.Length) ? note.Length : 0.25;
        for (int i = 0; i < count; i++)
        {
            double time = i / (double)rate;
            double hz = note.From == note.To ? note.From : note.From * Math.Pow(note.To / note.From, Math.Min(1, time / slide));
            if (note.Instrument.Drop != 1) hz *= 1 + (note.Instrument.Drop - 1) * Math.Exp(-time / 0.025);
            if (note.Instrument.Vibrato > 0) hz *= 1 + note.Instrument.Vibrato * Math.Min(1, time / 0.4) * Math.Sin(Math.Tau * 5.3 * time);
            heights[i] = hz;
        }
        return heights;
    }

    /// <summary>The wave is a point going round a circle, whose step changes only with the height.</summary>
    private static void AddWave(Partial partial, double fade, int rate, double[] heights, double[] sound)
    {
        double x = partial.Volume, y = 0, height = 0, stepX = 1, stepY = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            sound[i] += y;
            if (heights[i] != height)
            {
                height = heights[i];
                (stepY, stepX) = Math.SinCos(Math.Tau * partial.Ratio * height / rate);
                (stepX, stepY) = (stepX * fade, stepY * fade);
            }
            (x, y) = (x * stepX - y * stepY, x * stepY + y * stepX);
        }
    }

    /// <summary>White noise through a band filter that follows the tone.</summary>
    private static void AddNoise(Instrument instrument, uint seed, int rate, double[] heights, double[] sound)
    {
        double fade = instrument.Held ? 1 : Fade(instrument.NoiseRing * 1.5, rate), volume = instrument.Noise;
        uint random = seed * 2654435769;
        double low = 0, band = 0;
        for (int i = 0; i < sound.Length; i++, volume *= fade)
        {
            random ^= random << 13;
            random ^= random >> 17;
            random ^= random << 5;
            double white = random / (double)uint.MaxValue * 2 - 1;
            double hz = Math.Min(heights[i], rate * 0.42);
            double bend = Math.Tan(Math.PI * hz / rate), damp = instrument.Spread;
            double high = (white - (damp + bend) * band - low) / (1 + damp * bend + bend * bend);
            double middle = bend * high + band;
            band = bend * high + middle;
            low += 2 * bend * middle;
            // A narrow band lets less through.
            sound[i] += volume * middle * damp * 0.5 * Math.Sqrt(rate / (Math.PI * hz * damp));
        }
    }

    /// <summary>The factor of each sample that brings a sound down by 60 dB in the given time.</summary>
    private static double Fade(double seconds, int rate) => Math.Exp(-6.9 / (seconds * rate));

    /// <summary>Lays what rings beyond the end over the beginning, where it is heard in the next round.</summary>
    private static double[] Wrap(double[] sound, int frames)
    {
        var round = new double[frames];
        for (int i = 0; i < sound.Length; i++) round[i % frames] += sound[i];
        return round;
    }

    private static void Level(double[][] channels, int rate, double volume)
    {
        double peak = channels.Max(channel => channel.Max(Math.Abs));
        double factor = Math.Min(volume * Loudness / channels.Max(channel => Loudest(channel, rate)), Peak / peak);
        foreach (double[] channel in channels)
            for (int i = 0; i < channel.Length; i++)
                channel[i] *= factor;
    }

    /// <summary>The mean strength of the loudest tenth of a second. Low tones count less, as they do for the ear.</summary>
    private static double Loudest(double[] channel, int rate)
    {
        int window = rate / 10;
        var squares = new double[channel.Length + window];
        double low = 0, sum = 0, most = 1e-12, share = 1 - Math.Exp(-Math.Tau * 250 / rate);
        for (int i = 0; i < channel.Length; i++)
        {
            low += (channel[i] - low) * share;
            double heard = channel[i] - low;
            squares[i + window] = heard * heard;
            sum += squares[i + window] - squares[i];
            most = Math.Max(most, sum);
        }
        return Math.Sqrt(most / window);
    }

    /// <summary>Cuts off the silence and answers how many frames are left.</summary>
    private static int FadeEnd(double[][] channels, int rate)
    {
        int frames = 1 + channels.Max(channel => Array.FindLastIndex(channel, sample => Math.Abs(sample) > Silence));
        int fade = Math.Min(frames, rate / 25);
        foreach (double[] channel in channels)
            for (int i = 1; i <= fade; i++)
                channel[frames - i] *= (i - 1) / (double)fade;
        return frames;
    }
}
