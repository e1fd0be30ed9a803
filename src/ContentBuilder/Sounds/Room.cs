namespace Brambello.ContentBuilder.Sounds;

/// <summary>The echo and the reverberation of a room.</summary>
internal static class Room
{
    private static readonly double[] Ways = [0.0297, 0.0371, 0.0411, 0.0437, 0.0267, 0.0333];
    private static readonly double[] Scatter = [0.0126, 0.0051, 0.0017];

    public static void Echo(double[] sound, int frames, double volume)
    {
        for (int i = frames; i < sound.Length; i++)
            sound[i] += sound[i - frames] * volume;
    }

    /// <summary>Adds reverberation. A little more way for one side makes the room wide.</summary>
    public static void Ring(double[] sound, int rate, double volume, double moreWay)
    {
        double[] ringing = new double[sound.Length];
        foreach (double way in Ways)
        {
            double[] line = new double[(int)((way + moreWay) * rate)];
            double soft = 0;
            for (int i = 0, at = 0; i < sound.Length; i++, at = (at + 1) % line.Length)
            {
                double back = line[at];
                soft += (back - soft) * 0.6;
                line[at] = sound[i] + soft * 0.8;
                ringing[i] += back / Ways.Length;
            }
        }

        foreach (double way in Scatter)
        {
            double[] line = new double[(int)((way + moreWay) * rate)];
            for (int i = 0, at = 0; i < sound.Length; i++, at = (at + 1) % line.Length)
            {
                double back = line[at], into = ringing[i] + back * 0.5;
                line[at] = into;
                ringing[i] = back - into * 0.5;
            }
        }

        double lowest = 0, share = 1 - Math.Exp(-Math.Tau * 220 / rate);
        for (int i = 0; i < sound.Length; i++)
        {
            lowest += (ringing[i] - lowest) * share;
            sound[i] += (ringing[i] - lowest) * volume;
        }
    }
}
