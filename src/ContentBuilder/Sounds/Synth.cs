namespace Brambello.ContentBuilder.Sounds;

/// <summary>Turns a score into samples.</summary>
internal static class Synth
{
    /// <summary>The loudness of every sound before its own volume, and the seconds over which it is measured: few for effects, more for music.</summary>
    private const double Loudness = 0.15, AtOnce = 0.1, ByAndBy = 3;
    private const double Peak = 0.9, Silence = 0.001, Tail = 4;

    public static short[] Render(Score score)
    {
        int rate = score.Rate;
        double end = Math.Max(score.Length, score.Notes.Max(note => note.Start + (double.IsFinite(note.Length) ? note.Length : 0)));
        double[] left = new double[(int)((end + Tail) * rate)];
        double[] right = new double[left.Length];
        var tones = new Tones(rate);
        for (int i = 0; i < score.Notes.Count; i++)
            foreach (var note in Players(score.Notes[i]))
                Mix(tones.Play(note, i), note, (int)Math.Round(note.Start * rate), left, right);
        foreach (double[] side in new[] { left, right })
        {
            if (score.Echo.Volume > 0)
                Room.Echo(side, (int)(score.Echo.Seconds * rate), score.Echo.Volume);
            if (score.Room > 0)
                Room.Ring(side, rate, score.Room, side == left ? 0 : 0.0007);
        }

        double[][] channels = score.Stereo ? [left, right] : [[.. left.Zip(right, (l, r) => (l + r) / 2)]];
        for (int i = 0; i < channels.Length; i++)
            channels[i] = score.Loop ? Wrap(channels[i], (int)Math.Round(score.Length * rate)) : channels[i];
        Level(channels, (int)((score.Length > 0 ? ByAndBy : AtOnce) * rate), rate, score.Volume);
        int frames = score.Loop ? channels[0].Length : FadeEnd(channels, rate);
        short[] samples = new short[frames * channels.Length];
        for (int i = 0; i < samples.Length; i++)
            samples[i] = (short)Math.Round(channels[i % channels.Length][i / channels.Length] * short.MaxValue);
        return samples;
    }

    /// <summary>Several players differ a little in pitch, and sit side by side.</summary>
    private static IEnumerable<Note> Players(Note note)
    {
        double apart = note.Instrument.Ensemble;
        if (apart == 0)
            return [note];

        Note Player(double side) => note with
        {
            From = note.From * (1 + side * apart),
            To = note.To * (1 + side * apart),
            Volume = note.Volume * 0.6,
            Pan = Math.Clamp(note.Pan + side * 0.8, -1, 1),
        };
        return [Player(-1), Player(0.15), Player(0.9)];
    }

    private static void Mix(float[] sound, Note note, int first, double[] left, double[] right)
    {
        double toLeft = Math.Sqrt((1 - note.Pan) / 2) * note.Volume, toRight = Math.Sqrt((1 + note.Pan) / 2) * note.Volume;
        for (int i = 0; i < Math.Min(sound.Length, left.Length - first); i++)
        {
            left[first + i] += sound[i] * toLeft;
            right[first + i] += sound[i] * toRight;
        }
    }

    /// <summary>Lays what rings beyond the end over the beginning, where it is heard in the next round.</summary>
    private static double[] Wrap(double[] sound, int frames)
    {
        double[] round = new double[frames];
        for (int i = 0; i < sound.Length; i++)
            round[i % frames] += sound[i];
        return round;
    }

    private static void Level(double[][] channels, int window, int rate, double volume)
    {
        double peak = channels.Max(channel => channel.Max(Math.Abs));
        double factor = Math.Min(volume * Loudness / channels.Max(channel => Loudest(channel, window, rate)), Peak / peak);
        foreach (double[] channel in channels)
            for (int i = 0; i < channel.Length; i++)
                channel[i] *= factor;
    }

    /// <summary>The mean strength where it is loudest. Low tones count less, as they do for the ear.</summary>
    private static double Loudest(double[] channel, int window, int rate)
    {
        double[] squares = new double[channel.Length + window];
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

    /// <summary>Cuts off the silence and returns how many frames are left.</summary>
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
