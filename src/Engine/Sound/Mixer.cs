namespace Brambello.Engine.Sound;

/// <summary>What a voice is to play: a clip, from a position in seconds on, and how long it fades when it is stopped. No clip means silence.</summary>
internal readonly record struct Order(Clip? Clip, double From, bool Loop, float Volume, float Pitch, float FadeOut);

/// <summary>One stretch of sound on one voice. It is void once the voice plays something else.</summary>
internal readonly record struct Ticket(int Voice, int Number);

/// <summary>
/// Mixes all sources. The game's thread gives orders and sets the time; a device's thread asks for the
/// samples and never waits for the game: while orders are being written it goes on with the ones it has.
/// </summary>
public sealed class Mixer
{
    public const int Rate = 44100;
    private const int Voices = 48;
    private const float Knee = 0.75f;

    private readonly Lock writing = new();
    private readonly (int Number, Order Order)[] orders = new (int, Order)[Voices], heard = new (int, Order)[Voices];
    private readonly double[] ends = new double[Voices];
    private readonly Voice[] voices = [.. Enumerable.Range(0, Voices).Select(_ => new Voice())];
    private volatile bool isHeard;

    /// <summary>
    /// Seconds of real time since the start. The world sets it once a frame, with a device or without:
    /// positions and ends of all sources follow it.
    /// </summary>
    public double Time { get; set; }

    /// <summary>Writes the next samples, left and right in turn, at <see cref="Rate"/> a second.</summary>
    public void Fill(Span<float> stereo)
    {
        isHeard = true;
        if (writing.TryEnter())
        {
            try
            {
                orders.CopyTo(heard, 0);
            }
            finally
            {
                writing.Exit();
            }
        }

        stereo.Clear();
        for (int i = 0; i < Voices; i++)
            voices[i].Mix(stereo, heard[i].Number, heard[i].Order);
        foreach (ref float sample in stereo)
            sample = Soften(sample);
    }

    /// <summary>Takes the voice that has been silent the longest or, when all sound, ends first.</summary>
    internal Ticket Start(in Order order)
    {
        int voice = 0;
        for (int i = 1; i < Voices; i++)
            if (ends[i] < ends[voice])
                voice = i;
        Write(voice, orders[voice].Number + 1, order);
        return new Ticket(voice, orders[voice].Number);
    }

    internal void Change(Ticket ticket, in Order order)
    {
        if (orders[ticket.Voice].Number == ticket.Number)
            Write(ticket.Voice, ticket.Number, order);
    }

    internal void Stop(Ticket ticket)
    {
        if (orders[ticket.Voice].Number == ticket.Number)
            Write(ticket.Voice, ticket.Number + 1, default);
    }

    private void Write(int voice, int number, in Order order)
    {
        // The device's thread has no time to unpack a clip.
        if (isHeard)
            order.Clip?.Unpack();
        ends[voice] = order.Clip is null ? Time
            : order.Loop ? double.PositiveInfinity
            : Time + (order.Clip.Length - order.From) / order.Pitch;
        lock (writing)
            orders[voice] = (number, order);
    }

    /// <summary>Leaves quiet samples alone and bends loud ones, so that none goes beyond 1.</summary>
    private static float Soften(float sample)
    {
        float size = Math.Abs(sample);
        return size <= Knee ? sample : MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh((size - Knee) / (1 - Knee)), sample);
    }
}
