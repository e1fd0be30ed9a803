using System.Globalization;

namespace Brambello.ContentBuilder.Sounds;

/// <summary>Reads single words of a sound text and reports those that make no sense, each with its line.</summary>
internal sealed class Words(string file, Problems problems)
{
    /// <summary>The line that is being read.</summary>
    public int Line { get; set; }

    public bool Failed { get; private set; }

    public void Fail(string message)
    {
        Failed = true;
        problems.Add(file, Line, message);
    }

    public double Number(string text, double least, double most)
    {
        if (double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double number) && number >= least && number <= most)
            return number;
        Fail(string.Create(CultureInfo.InvariantCulture, $"\"{text}\" is no number from {least} to {most}"));
        return least;
    }

    /// <summary>Reads a pitch and returns it in Hz.</summary>
    public double Hz(string text)
    {
        if (Pitch.Hz(text) is { } hz)
            return hz;
        Fail($"\"{text}\" is no note");
        return 440;
    }

    public int[] Chord(string text)
    {
        if (Pitch.Chord(text) is { } chord)
            return chord;
        Fail($"\"{text}\" is no chord");
        return [0];
    }

    public Instrument Instrument(string name)
    {
        if (Sounds.Instrument.All.TryGetValue(name, out var instrument))
            return instrument;
        Fail($"unknown instrument \"{name}\"");
        return new Instrument();
    }

    public static bool IsOption(string word) => Range(word) is not null;

    /// <summary>Pairs of a name and a number.</summary>
    public Dictionary<string, double> Options(string[] words, params string[] known)
    {
        var options = new Dictionary<string, double>();
        for (int i = 0; i < words.Length; i += 2)
            if (!known.Contains(words[i]) || Range(words[i]) is not { } range)
                Fail($"unknown word \"{words[i]}\"");
            else if (i + 1 == words.Length)
                Fail($"{words[i]} needs a value");
            else
                options[words[i]] = Number(words[i + 1], range.Least, range.Most);
        return options;
    }

    private static (double Least, double Most)? Range(string option) => option switch
    {
        "length" => (0.01, 30),
        "volume" => (0.01, 10),
        "pan" => (-1, 1),
        "octave" => (0, 8),
        _ => null,
    };
}
