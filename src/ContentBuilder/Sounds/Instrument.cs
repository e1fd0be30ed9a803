namespace Brambello.ContentBuilder.Sounds;

/// <summary>One of the waves that make up a tone: its frequency as a multiple of the tone's, and how it fades.</summary>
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

    /// <summary>How far the pitches of several players lie apart; 0 for a single one.</summary>
    public double Ensemble { get; init; }

    /// <summary>Seconds from one tone of a chord to the next.</summary>
    public double Strum { get; init; }

    /// <summary>Noise around the tone's own pitch, and how far it spreads (1 = an octave or so).</summary>
    public double Noise { get; init; }
    public double NoiseRing { get; init; } = 0.03;
    public double Spread { get; init; } = 1;

    /// <summary>A struck skin begins higher by this factor and falls at once.</summary>
    public double Drop { get; init; } = 1;

    /// <summary>The frequency in Hz of an instrument without notes, such as a drum.</summary>
    public double Pitch { get; init; } = 523.25;

    public static readonly IReadOnlyDictionary<string, Instrument> All = new Dictionary<string, Instrument>
    {
        // Bars and bells. A second wave beside the first lets the tone breathe.
        ["marimba"] = new(new(1, 0.9, 1.1), new(1.0025, 0.25, 0.8), new(3.93, 0.34, 0.3), new(9.6, 0.13, 0.09))
        { Noise = 0.2, NoiseRing = 0.014, Spread = 2.5 },
        ["vibraphone"] = new(new(1, 0.6, 2.6), new(1.005, 0.4, 2.4), new(4, 0.22, 0.9), new(10.1, 0.06, 0.2))
        { Attack = 0.004, Release = 0.5, Noise = 0.05, NoiseRing = 0.012, Spread = 2.5, Damped = true },
        ["kalimba"] = new(new(1, 0.9, 1.5), new(1.004, 0.2, 1.2), new(2, 0.12, 0.8), new(3, 0.06, 0.5), new(5.42, 0.2, 0.25), new(8.2, 0.07, 0.12))
        { Noise = 0.18, NoiseRing = 0.014, Spread = 2.5 },
        ["bell"] = new(new(1, 0.8, 2), new(1.003, 0.3, 1.7), new(2.76, 0.24, 0.9), new(5.4, 0.1, 0.4), new(8.93, 0.03, 0.15)),
        ["music_box"] = new(new(1, 0.85, 1.7), new(1.003, 0.25, 1.3), new(2, 0.25, 0.9), new(3.01, 0.14, 0.5), new(6.2, 0.1, 0.2))
        { Noise = 0.06, NoiseRing = 0.01, Spread = 2.5 },
        ["chime"] = new(new(1, 0.7, 2.4), new(1.004, 0.3, 2.2), new(2.005, 0.4, 1.6), new(4.02, 0.16, 0.8), new(5.98, 0.06, 0.4)) { Attack = 0.006 },

        // Plucked strings.
        ["ukulele"] = new(Plucked(14, 0.22, 1, 1.3)) { Noise = 0.16, NoiseRing = 0.012, Spread = 2.5, Damped = true, Strum = 0.014 },
        ["guitar"] = new(Plucked(16, 0.28, 1.05, 2.2)) { Noise = 0.12, NoiseRing = 0.014, Spread = 2.5, Damped = true, Strum = 0.018, Release = 0.2 },
        ["harp"] = new(Plucked(12, 0.42, 1.3, 1.7))
        { Damped = true, Release = 0.5, Attack = 0.004, Noise = 0.06, NoiseRing = 0.012, Spread = 2.5, Strum = 0.03 },
        ["pizzicato"] = new(Plucked(10, 0.18, 1.3, 0.55))
        { Attack = 0.004, Noise = 0.12, NoiseRing = 0.014, Spread = 2.5, Damped = true, Strum = 0.006, Ensemble = 0.0012 },
        ["bass"] = new(Plucked(10, 0.3, 1.05, 1.7)) { Attack = 0.006, Release = 0.07, Damped = true, Noise = 0.04, NoiseRing = 0.02, Spread = 3 },

        // Held by bow or breath.
        ["pad"] = new(Harmonics(10, 1.5)) { Held = true, Attack = 0.45, Release = 0.7, Ensemble = 0.003 },
        ["strings"] = new(Harmonics(14, 1.1)) { Held = true, Attack = 0.12, Release = 0.3, Vibrato = 0.003, Ensemble = 0.0025 },
        ["cello"] = new(Harmonics(12, 1.15)) { Held = true, Attack = 0.08, Release = 0.2, Vibrato = 0.005, Noise = 0.02, Spread = 2 },
        ["flute"] = new(new(1, 1, 1), new(2, 0.4, 1), new(3, 0.2, 1), new(4, 0.08, 1), new(5, 0.03, 1))
        { Held = true, Attack = 0.05, Release = 0.12, Vibrato = 0.006, Noise = 0.05, Spread = 0.8 },
        ["whistle"] = new(new(1, 1, 1), new(2, 0.16, 1), new(3, 0.07, 1))
        { Held = true, Attack = 0.035, Release = 0.09, Vibrato = 0.007, Noise = 0.04, Spread = 0.5 },
        ["clarinet"] = new(new(1, 1, 1), new(2, 0.06, 1), new(3, 0.42, 1), new(4, 0.05, 1), new(5, 0.2, 1), new(6, 0.04, 1), new(7, 0.09, 1), new(9, 0.04, 1))
        { Held = true, Attack = 0.04, Release = 0.09, Vibrato = 0.0025, Noise = 0.015 },
        ["accordion"] = new(Harmonics(10, 1.1)) { Held = true, Attack = 0.05, Release = 0.08, Ensemble = 0.002 },
        ["brass"] = new(new(1, 1, 1), new(2, 0.65, 1), new(3, 0.42, 1), new(4, 0.22, 1), new(5, 0.11, 1), new(6, 0.05, 1))
        { Held = true, Attack = 0.05, Release = 0.14, Vibrato = 0.003, Ensemble = 0.0015 },
        ["tone"] = new(new(1, 1, 1), new(2, 0.08, 1)) { Held = true, Attack = 0.008, Release = 0.05 },

        // Things that move, break and fall.
        ["drop"] = new(new(1, 1, 0.3), new(2, 0.12, 0.12)) { Attack = 0.004 },
        ["wind"] = new() { Held = true, Attack = 0.08, Release = 0.16, Noise = 1, Spread = 0.7 },
        ["crackle"] = new() { Noise = 1, NoiseRing = 0.09, Spread = 1.2, Attack = 0.001 },
        ["dust"] = new() { Noise = 1, NoiseRing = 0.5, Spread = 1.5, Attack = 0.01 },
        ["rumble"] = new(new(1, 0.8, 0.6), new(1.51, 0.35, 0.35), new(2.4, 0.15, 0.2)) { Noise = 0.7, NoiseRing = 0.3, Spread = 2, Drop = 2.2, Pitch = 65 },
        ["plank"] = new(new(1, 1, 0.14), new(2.2, 0.5, 0.09), new(3.7, 0.3, 0.06), new(5.3, 0.15, 0.04))
        { Noise = 0.5, NoiseRing = 0.02, Spread = 2, Pitch = 300 },
        ["shard"] = new(new(1, 0.6, 0.35), new(1.47, 0.4, 0.25), new(2.09, 0.3, 0.2), new(2.56, 0.2, 0.12)) { Noise = 0.15, NoiseRing = 0.01, Pitch = 2600 },

        // Drums.
        ["kick"] = new(new(1, 1, 0.3), new(2, 0.1, 0.1)) { Drop = 2.8, Pitch = 55, Noise = 0.08, NoiseRing = 0.012, Spread = 3 },
        ["tom"] = new(new(1, 1, 0.45), new(1.5, 0.25, 0.2)) { Drop = 1.5, Pitch = 130, Noise = 0.08, NoiseRing = 0.015, Spread = 3 },
        ["bongo"] = new(new(1, 1.5, 0.24), new(1.6, 0.5, 0.12)) { Drop = 1.25, Pitch = 330, Noise = 0.15, NoiseRing = 0.012, Spread = 3 },
        ["snare"] = new(new(0.1, 0.8, 0.14), new(0.17, 0.4, 0.1)) { Noise = 1.8, NoiseRing = 0.2, Spread = 2, Pitch = 1900 },
        ["brush"] = new() { Noise = 2.4, NoiseRing = 0.2, Spread = 1.6, Attack = 0.012, Pitch = 3400 },
        ["clap"] = new() { Noise = 2.4, NoiseRing = 0.14, Spread = 0.8, Pitch = 1300 },
        ["hat"] = new() { Noise = 3, NoiseRing = 0.07, Spread = 1, Attack = 0.001, Pitch = 7600 },
        ["cymbal"] = new() { Noise = 1.6, NoiseRing = 1.1, Spread = 1.2, Attack = 0.012, Pitch = 6400 },
        ["shaker"] = new() { Noise = 4, NoiseRing = 0.12, Spread = 0.9, Attack = 0.018, Pitch = 5600 },
        ["wood"] = new(new(1, 1.6, 0.09), new(2.6, 0.7, 0.05)) { Noise = 0.4, NoiseRing = 0.01, Pitch = 880 },
        ["triangle"] = new(new(1, 0.6, 0.9), new(1.51, 0.4, 0.7), new(2.3, 0.25, 0.4)) { Pitch = 3520 },
    };

    /// <summary>A string plucked at a part of its length: waves that stand still there are missing, high ones fade first, and stiffness raises them.</summary>
    private static Partial[] Plucked(int count, double at, double softness, double ring) =>
    [
        .. Enumerable.Range(1, count).Select(n => new Partial(
            n * (1 + 0.00006 * n * n),
            Math.Abs(Math.Sin(Math.PI * n * at) / Math.Sin(Math.PI * at)) / Math.Pow(n, softness),
            ring / (1 + 0.28 * (n - 1))))
    ];

    private static Partial[] Harmonics(int count, double softness) =>
        [.. Enumerable.Range(1, count).Select(n => new Partial(n, Math.Pow(n, -softness), 1))];
}
