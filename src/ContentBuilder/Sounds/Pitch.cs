using System.Globalization;

namespace Brambello.ContentBuilder.Sounds;

/// <summary>Reads the names of tones and chords. A tone is counted in semitones, C4 = 60.</summary>
internal static class Pitch
{
    private const string Names = "C D EF G A B";

    private static readonly Dictionary<string, int[]> Chords = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["add9"] = [0, 4, 7, 14],
        ["7sus4"] = [0, 5, 7, 10],
        ["sus4"] = [0, 5, 7],
        ["sus2"] = [0, 2, 7],
        ["dim"] = [0, 3, 6],
    };

    public static double Hz(int tone) => 440 * Math.Pow(2, (tone - 69) / 12.0);

    /// <summary>"C5", "F#4", "Bb3"; null when it is none.</summary>
    public static int? Tone(string text)
    {
        if (Letter(text, out string octave) is not { } step || octave.Length != 1 || !char.IsAsciiDigit(octave[0]))
            return null;
        return step + 12 * (octave[0] - '0' + 1);
    }

    /// <summary>A tone's name or a number of Hz.</summary>
    public static double? Hz(string text) =>
        Tone(text) is { } tone ? Hz(tone)
        : double.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out double hz) && hz is >= 20 and <= 20000 ? hz
        : null;

    /// <summary>The tones of "Am7" with its root in octave 0; null when there is no such chord.</summary>
    public static int[]? Chord(string text) =>
        Letter(text, out string kind) is { } root && Chords.TryGetValue(kind, out int[]? steps) ? [.. steps.Select(step => root + 12 + step)] : null;

    private static int? Letter(string text, out string rest)
    {
        rest = "";
        int step = text.Length > 0 && text[0] != ' ' ? Names.IndexOf(text[0]) : -1;
        if (step < 0)
            return null;

        rest = text[1..];
        if (rest.StartsWith('#'))
            step++;
        else if (rest.StartsWith('b'))
            step--;
        else
            return step;
        rest = rest[1..];
        return step;
    }
}
