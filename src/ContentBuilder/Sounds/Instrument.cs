namespace Brambello.ContentBuilder.Sounds;

/// <summary>One of the waves that make up a tone: its height as a multiple of the tone's, and how it fades.</summary>
internal readonly record struct Partial(double Ratio, double Volume, double Ring);

/// <summary>How an instrument sounds. Times are seconds; a ring is the time until nothing is heard any more.</summary>
internal sealed record Instrument(params Partial[] Partials)
{
    public double Attack { get; init; } = 0.002;

    /// <summary>Fading after the note's end, when it is damped before it has rung out.</summary>
    public double Release { get; init; } = 0.12;

    /// <summary>In a part the next stroke ends this one; others ring on.</summary>
    public bool Damped { get; init; }

    /// <summary>Held instruments sound evenly to the note's end, struck ones fade by themselves.</summary>
    public bool Held { get; init; }

    public double Vibrato { get; init; }

    /// <summary>Noise around the tone's own height, and how far it spreads (1 = an octave or so).</summary>
    public double Noise { get; init; }
    public double NoiseRing { get; init; } = 0.03;
    public double Spread { get; init; } = 1;

    /// <summary>A struck skin begins higher by this factor and falls at once.</summary>
    public double Drop { get; init; } = 1;

    /// <summary>The height in Hz of an instrument without notes, such as a drum.</summary>
    public double Pitch { get; init; } = 523.25;

    public static readonly IReadOnlyDictionary<string, Instrument> All = new Dictionary<string, Instrument>
    {
        ["marimba"] = new(new(1, 1, 0.9), new(2, 0.06, 0.4), new(3.93, 0.42, 0.3), new(9.6, 0.16, 0.1)) { Noise = 0.12, NoiseRing = 0.012, Spread = 3 },
        ["kalimba"] = new(new(1, 1, 1.5), new(2, 0.25, 0.9), new(3, 0.12, 0.6), new(5.42, 0.2, 0.3), new(8.2, 0.1, 0.15)) { Noise = 0.12, NoiseRing = 0.015, Spread = 3 },
        ["bell"] = new(new(1, 1, 2.0), new(2.76, 0.35, 1.0), new(5.4, 0.16, 0.5), new(8.93, 0.05, 0.2)),
        ["music_box"] = new(new(1, 1, 1.5), new(2, 0.4, 1.1), new(3.01, 0.28, 0.7), new(5.04, 0.14, 0.4), new(6.2, 0.12, 0.25)),
        ["chime"] = new(new(1, 0.8, 2.4), new(2.005, 0.5, 1.8), new(4.02, 0.22, 0.9), new(5.98, 0.1, 0.5)) { Attack = 0.004 },
        ["ukulele"] = new(new(1, 1, 1.1), new(2, 0.8, 0.9), new(3, 0.55, 0.7), new(4, 0.4, 0.55), new(5, 0.28, 0.45), new(6, 0.2, 0.35), new(7, 0.14, 0.25), new(9, 0.08, 0.2)) { Noise = 0.1, NoiseRing = 0.01, Spread = 3, Damped = true },
        ["pizzicato"] = new(new(1, 1, 0.5), new(2, 0.6, 0.35), new(3, 0.4, 0.25), new(4, 0.25, 0.2), new(5, 0.15, 0.15), new(6, 0.08, 0.1)) { Attack = 0.003, Noise = 0.06, NoiseRing = 0.01, Spread = 3, Damped = true },
        ["bass"] = new(new(1, 1, 1.6), new(2, 0.45, 0.9), new(3, 0.15, 0.4), new(4, 0.05, 0.2)) { Attack = 0.006, Release = 0.06, Damped = true },
        ["pad"] = new(new(0.998, 0.5, 1), new(1.003, 0.5, 1), new(2.001, 0.22, 1), new(3, 0.08, 1), new(4.003, 0.04, 1)) { Held = true, Attack = 0.25, Release = 0.5 },
        ["strings"] = new(new(0.997, 0.5, 1), new(1.004, 0.5, 1), new(2.003, 0.4, 1), new(2.996, 0.25, 1), new(4.004, 0.15, 1), new(5, 0.08, 1)) { Held = true, Attack = 0.07, Release = 0.25, Vibrato = 0.003 },
        ["flute"] = new(new(1, 1, 1), new(2, 0.35, 1), new(3, 0.18, 1), new(4, 0.06, 1)) { Held = true, Attack = 0.045, Release = 0.1, Vibrato = 0.006, Noise = 0.07, Spread = 1 },
        ["whistle"] = new(new(1, 1, 1), new(2, 0.14, 1), new(3, 0.06, 1)) { Held = true, Attack = 0.03, Release = 0.08, Vibrato = 0.008, Noise = 0.05, Spread = 0.6 },
        ["brass"] = new(new(1, 1, 1), new(2, 0.7, 1), new(3, 0.5, 1), new(4, 0.3, 1), new(5, 0.16, 1), new(6, 0.08, 1)) { Held = true, Attack = 0.035, Release = 0.12, Vibrato = 0.003 },
        ["tone"] = new(new(1, 1, 1), new(2, 0.08, 1)) { Held = true, Attack = 0.008, Release = 0.05 },
        ["drop"] = new(new Partial(1, 1, 0.35)) { Attack = 0.004 },
        ["wind"] = new() { Held = true, Attack = 0.05, Release = 0.12, Noise = 1, Spread = 0.7 },
        ["crackle"] = new() { Noise = 1, NoiseRing = 0.09, Spread = 1.2, Attack = 0.001 },
        ["rumble"] = new(new(1, 0.7, 0.7), new(1.51, 0.3, 0.4)) { Noise = 0.5, NoiseRing = 0.4, Spread = 1.5, Drop = 1.8, Pitch = 65 },
        ["kick"] = new(new Partial(1, 1, 0.32)) { Drop = 2.6, Pitch = 52, Noise = 0.03, NoiseRing = 0.01, Spread = 3 },
        ["tom"] = new(new(1, 1, 0.45), new(1.5, 0.25, 0.2)) { Drop = 1.5, Pitch = 130 },
        ["snare"] = new(new(0.1, 0.5, 0.12), new(0.17, 0.25, 0.08)) { Noise = 0.7, NoiseRing = 0.16, Spread = 2, Pitch = 1900 },
        ["brush"] = new() { Noise = 1, NoiseRing = 0.14, Spread = 1.4, Attack = 0.012, Pitch = 3200 },
        ["clap"] = new() { Noise = 1, NoiseRing = 0.12, Spread = 0.8, Pitch = 1300 },
        ["hat"] = new() { Noise = 1, NoiseRing = 0.05, Spread = 0.8, Attack = 0.001, Pitch = 8000 },
        ["shaker"] = new() { Noise = 1, NoiseRing = 0.07, Spread = 0.7, Attack = 0.018, Pitch = 6000 },
        ["wood"] = new(new(1, 1, 0.09), new(2.6, 0.4, 0.05)) { Noise = 0.1, NoiseRing = 0.01, Pitch = 880 },
        ["triangle"] = new(new(1, 0.6, 0.9), new(1.51, 0.4, 0.7), new(2.3, 0.25, 0.4)) { Pitch = 3520 },
    };
}
