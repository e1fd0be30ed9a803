using System.Globalization;

namespace Brambello.ContentBuilder.Sounds;

/// <summary>
/// Reads a sound text. See content/sounds/README.md for the words.
/// </summary>
internal sealed class SoundText(string file, Problems problems)
{
    private sealed record Part(Instrument Instrument, int Octave, double Volume, double Pan)
    {
        public List<Bar> Bars { get; } = [];
    }

    private readonly record struct Bar(int Line, string[] Words);

    private readonly Score score = new();
    private readonly List<int[]> chords = [];
    private readonly List<Part> parts = [];
    private double beat, swing = 0.5;
    private int beats = 4, line;
    private bool failed;

    /// <summary>Null when there was a mistake.</summary>
    public Score? Read(IEnumerable<string> lines)
    {
        foreach (string text in lines)
        {
            line++;
            string[] words = text.Split("# ")[0].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (words.Length > 0 && words[0] != "#") Read(words);
        }
        if (parts.Count > 0 && !failed) PlayParts();
        if (!failed && score.Notes.Count == 0) Fail("the text has no notes");
        return failed ? null : score;
    }

    private void Read(string[] words)
    {
        switch (words)
        {
            case ["stereo"]: score.Stereo = true; break;
            case ["loop"]: score.Loop = true; break;
            case ["rate", var rate]: score.Rate = (int)Number(rate, 8000, 48000); break;
            case ["volume", var volume]: score.Volume = Number(volume, 0, 2); break;
            case ["room", var room]: score.Room = Number(room, 0, 1); break;
            case ["echo", var seconds, var volume]: score.Echo = (Number(seconds, 0.01, 1), Number(volume, 0, 0.9)); break;
            case ["tempo", var tempo]: beat = 60 / Number(tempo, 30, 300); break;
            case ["beats", var count]: beats = (int)Number(count, 1, 32); break;
            case ["swing", var place]: swing = Number(place, 0.5, 0.75); break;
            case ["chords", .. var names]: chords.AddRange(names.Select(Chord)); break;
            case ["part", var instrument, .. var options]: ReadPart(instrument, options); break;
            case [['|', ..], ..]: ReadBars(string.Join(' ', words)); break;
            case [[>= '0' and <= '9', ..], ..]: ReadNote(words); break;
            default: Fail($"unknown word \"{words[0]}\", or the wrong number of values after it"); break;
        }
    }

    private void ReadNote(string[] words)
    {
        double start = Number(words[0], 0, 60);
        if (words.Length < 2) Fail("an instrument is missing");
        else if (Find(words[1]) is { } instrument)
        {
            bool pitched = words.Length > 2 && !IsOption(words[2]);
            var options = Options(words[(pitched ? 3 : 2)..], "length", "volume", "pan");
            double length = options.GetValueOrDefault("length", instrument.Held ? 0.2 : double.PositiveInfinity);
            foreach (string tone in pitched ? words[2].Split('+') : [""])
            {
                string[] ends = tone.Split('>');
                double from = tone == "" ? instrument.Pitch : Height(ends[0]);
                double to = ends.Length == 2 ? Height(ends[1]) : from;
                if (ends.Length > 2) Fail($"\"{tone}\" has more than two ends");
                score.Notes.Add(new Note(instrument, start, length, from, to, options.GetValueOrDefault("volume", 1), options.GetValueOrDefault("pan")));
            }
        }
    }

    private void ReadPart(string name, string[] words)
    {
        if (beat == 0) Fail("a part needs a tempo before it");
        var options = Options(words, "octave", "volume", "pan");
        var instrument = Find(name) ?? new Instrument();
        parts.Add(new Part(instrument, (int)options.GetValueOrDefault("octave", 4), options.GetValueOrDefault("volume", 1), options.GetValueOrDefault("pan")));
    }

    private void ReadBars(string text)
    {
        if (parts.Count == 0)
        {
            Fail("a bar needs a part before it");
            return;
        }
        var bars = parts[^1].Bars;
        foreach (string bar in text.Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            string[] words = bar.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words is not ["%"]) bars.Add(new Bar(line, words));
            else if (bars.Count > 0) bars.Add(bars[^1]);
            else Fail("there is no bar to repeat");
        }
    }

    private void PlayParts()
    {
        int bars = Math.Max(chords.Count, parts.Max(part => part.Bars.Count));
        score.Length = bars * beats * beat;
        foreach (var part in parts)
        {
            if (part.Bars.Count == 0) continue;
            var strokes = new List<(double Beat, double Length, Bar Bar, int Number, string Word)>();
            for (int number = 0; number < bars; number++)
            {
                var bar = part.Bars[number % part.Bars.Count];
                double step = beats / (double)bar.Words.Length;
                for (int i = 0; i < bar.Words.Length; i++)
                    if (bar.Words[i] != "-") strokes.Add((number * beats + i * step, step, bar, number, bar.Words[i]));
                    else if (strokes.Count > 0) strokes[^1] = strokes[^1] with { Length = strokes[^1].Length + step };
            }
            foreach (var (at, length, bar, number, word) in strokes)
                if (word != ".")
                    Play(part, at, length, bar, number, word);
        }
    }

    private void Play(Part part, double at, double length, Bar bar, int number, string word)
    {
        line = bar.Line;
        double start = Seconds(at), end = Seconds(at + length);
        bool loud = word.EndsWith('!'), between = at % 1 > 0.01;
        double volume = part.Volume * (loud ? 1.35 : between ? 0.85 : 1);
        double seconds = part.Instrument.Held || part.Instrument.Damped ? end - start : double.PositiveInfinity;
        foreach (double hz in Heights(part, number, word.TrimEnd('!')))
            score.Notes.Add(new Note(part.Instrument, start, seconds, hz, hz, volume, part.Pan));
    }

    /// <summary>Swing moves the middle of each beat.</summary>
    private double Seconds(double at)
    {
        double whole = Math.Floor(at + 1e-9), part = Math.Max(0, at - whole);
        return beat * (whole + (part < 0.5 ? part * 2 * swing : swing + (part - 0.5) * 2 * (1 - swing)));
    }

    private IEnumerable<double> Heights(Part part, int number, string word)
    {
        if (word == "x") return [part.Instrument.Pitch];
        bool all = word == "*", step = word.Length == 1 && word[0] is >= '1' and <= '9';
        if (!all && !step) return word.Split('+').Select(Height).ToArray();
        if (chords.Count == 0)
        {
            Fail($"\"{word}\" needs chords");
            return [];
        }
        int[] chord = chords[number % chords.Count];
        int octave = 12 * part.Octave;
        return all
            ? chord.Select(tone => Pitch.Hz(octave + 12 + tone % 12)).ToArray()
            : [Pitch.Hz(octave + chord[(word[0] - '1') % chord.Length] + 12 * ((word[0] - '1') / chord.Length))];
    }

    private Instrument? Find(string name)
    {
        if (Instrument.All.TryGetValue(name, out var instrument)) return instrument;
        Fail($"unknown instrument \"{name}\"");
        return null;
    }

    private static bool IsOption(string word) => word is "length" or "volume" or "pan" or "octave";

    private Dictionary<string, double> Options(string[] words, params string[] known)
    {
        var options = new Dictionary<string, double>();
        for (int i = 0; i < words.Length; i += 2)
            if (!known.Contains(words[i])) Fail($"unknown word \"{words[i]}\"");
            else if (i + 1 == words.Length) Fail($"{words[i]} needs a value");
            else options[words[i]] = Number(words[i + 1], words[i] == "pan" ? -1 : 0, 10);
        return options;
    }

    private double Number(string text, double least, double most)
    {
        if (double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double number) && number >= least && number <= most) return number;
        Fail(string.Create(CultureInfo.InvariantCulture, $"\"{text}\" is no number from {least} to {most}"));
        return least;
    }

    private double Height(string text)
    {
        if (Pitch.Height(text) is { } hz) return hz;
        Fail($"\"{text}\" is no note");
        return 440;
    }

    private int[] Chord(string text)
    {
        if (Pitch.Chord(text) is { } chord) return chord;
        Fail($"\"{text}\" is no chord");
        return [0];
    }

    private void Fail(string message)
    {
        failed = true;
        problems.Add(file, line, message);
    }
}
