namespace Brambello.Engine.Sound;

/// <summary>Plays one sound on the device's thread: moves through the clip and fades where it would click.</summary>
internal sealed class Voice
{
    private const float RampSeconds = 0.004f;

    /// <summary>The most that the volume changes from one frame to the next.</summary>
    private const float Ramp = 1 / (RampSeconds * Mixer.Rate);

    private int number;
    private Order order;
    private Clip? clip;
    private double frame;
    private float volume;

    public void Mix(Span<float> stereo, int wanted, in Order next)
    {
        if (wanted != number)
        {
            stereo = stereo[FadeOut(stereo)..];
            if (clip is not null)
                return;

            number = wanted;
            clip = next.Clip;
            frame = next.From * (next.Clip?.Rate ?? 0);
            volume = 0;
        }

        order = next;
        for (int i = 0; i < stereo.Length && clip is not null; i += 2)
            Add(stereo[i..], order.Volume, Ramp);
    }

    /// <summary>Ends what still sounds and returns how many samples that took.</summary>
    private int FadeOut(Span<float> stereo)
    {
        float fall = order.FadeOut > RampSeconds ? Math.Max(order.Volume, 0.01f) / (order.FadeOut * Mixer.Rate) : Ramp;
        int i = 0;
        for (; i < stereo.Length && clip is not null; i += 2)
        {
            Add(stereo[i..], target: 0, fall);
            if (volume == 0)
                clip = null;
        }

        return i;
    }

    private void Add(Span<float> stereo, float target, float ramp)
    {
        if (frame >= clip!.Frames)
        {
            if (!order.Loop)
            {
                clip = null;
                return;
            }

            frame %= clip.Frames;
        }

        if (!order.Loop && frame > clip.Frames - RampSeconds * clip.Rate * order.Pitch)
            (target, ramp) = (0, Ramp);
        volume += Math.Clamp(target - volume, -ramp, ramp);
        var (left, right) = clip.At(frame);
        stereo[0] += left * volume;
        stereo[1] += right * volume;
        frame += clip.Rate * order.Pitch / (double)Mixer.Rate;
    }
}
