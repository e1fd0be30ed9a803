namespace Brambello.Engine.Sound;

/// <summary>The device's side of one stretch of sound: moves through the clip and fades where it would click.</summary>
internal sealed class Voice
{
    private const float RampSeconds = 0.004f;

    /// <summary>The most that the volume changes from one frame to the next.</summary>
    private const float Ramp = 1 / (RampSeconds * Mixer.Rate);

    private int number;
    private Clip? clip;
    private double frame;
    private float volume;

    public void Mix(Span<float> stereo, int wanted, in Order order)
    {
        if (wanted != number)
        {
            stereo = stereo[FadeOut(stereo)..];
            if (clip is not null) return;
            (number, clip, frame, volume) = (wanted, order.Clip, order.From * (order.Clip?.Rate ?? 0), 0);
        }
        for (int i = 0; i < stereo.Length && clip is not null; i += 2) Add(stereo[i..], order.Volume, order.Pitch, order.Loop);
    }

    /// <summary>Ends what still sounds and answers how many samples that took.</summary>
    private int FadeOut(Span<float> stereo)
    {
        int i = 0;
        for (; i < stereo.Length && clip is not null; i += 2)
        {
            Add(stereo[i..], 0, 1, false);
            if (volume == 0) clip = null;
        }
        return i;
    }

    private void Add(Span<float> stereo, float target, float pitch, bool loop)
    {
        if (frame >= clip!.Frames)
        {
            if (!loop)
            {
                clip = null;
                return;
            }
            frame %= clip.Frames;
        }
        if (!loop && frame > clip.Frames - RampSeconds * clip.Rate * pitch) target = 0;
        volume += Math.Clamp(target - volume, -Ramp, Ramp);
        var (left, right) = clip.At(frame);
        stereo[0] += left * volume;
        stereo[1] += right * volume;
        frame += clip.Rate * pitch / (double)Mixer.Rate;
    }
}
