namespace Brambello.ContentBuilder.Sounds;

/// <summary>Plays the parts of a piece together: bars and chords become notes.</summary>
internal sealed class Band(Words words)
{
    private readonly record struct Stroke(double Beat, double Length, int Bar, int Line, string Word);

    /// <summary>Seconds of a beat.</summary>
    public double Beat { get; set; }

    public int BeatsInBar { get; set; } = 4;

    /// <summary>Where the middle of a beat lies.</summary>
    public double Swing { get; set; } = 0.5;

    /// <summary>One a bar.</summary>
    public List<int[]> Chords { get; } = [];

    public List<Part> Parts { get; } = [];

    public void Play(Score score)
    {
        int bars = Math.Max(Chords.Count, Parts.Max(part => part.Bars.Count));
        score.Length = bars * BeatsInBar * Beat;
        foreach (var part in Parts)
        {
            words.Line = part.Line;
            if (part.Bars.Count == 0 || bars % part.Bars.Count != 0) words.Fail($"{part.Bars.Count} bars do not fill the {bars} of the piece");
            else score.Notes.AddRange(Strokes(part, bars).Where(stroke => stroke.Word != ".").SelectMany(stroke => Notes(part, stroke)));
        }
    }

    private List<Stroke> Strokes(Part part, int bars)
    {
        var strokes = new List<Stroke>();
        for (int number = 0; number < bars; number++)
        {
            var bar = part.Bars[number % part.Bars.Count];
            double step = BeatsInBar / (double)bar.Words.Length;
            for (int i = 0; i < bar.Words.Length; i++)
                if (bar.Words[i] != "-") strokes.Add(new Stroke(number * BeatsInBar + i * step, step, number, bar.Line, bar.Words[i]));
                else if (strokes.Count > 0) strokes[^1] = strokes[^1] with { Length = strokes[^1].Length + step };
        }
        return strokes;
    }

    private IEnumerable<Note> Notes(Part part, Stroke stroke)
    {
        words.Line = stroke.Line;
        var instrument = part.Instrument;
        double start = Seconds(stroke.Beat), length = Seconds(stroke.Beat + stroke.Length) - start;
        bool loud = stroke.Word.EndsWith('!'), betweenBeats = stroke.Beat % 1 > 0.01;
        double volume = part.Volume * (loud ? 1.35 : betweenBeats ? 0.85 : 1);
        foreach (double hz in Heights(part, stroke.Bar, stroke.Word.TrimEnd('!')))
            yield return new Note(instrument, start, instrument.Held || instrument.Damped ? length : double.PositiveInfinity, hz, hz, volume, part.Pan);
    }

    private double Seconds(double at)
    {
        double whole = Math.Floor(at + 1e-9), part = Math.Max(0, at - whole);
        return Beat * (whole + (part < 0.5 ? part * 2 * Swing : Swing + (part - 0.5) * 2 * (1 - Swing)));
    }

    private double[] Heights(Part part, int bar, string word)
    {
        bool wholeChord = word == "*", step = word is [>= '1' and <= '9'];
        if (word == "x") return [part.Instrument.Pitch];
        if (!wholeChord && !step) return [.. word.Split('+').Select(words.Height)];
        if (Chords.Count == 0)
        {
            words.Fail($"\"{word}\" needs chords");
            return [];
        }
        int[] chord = Chords[bar % Chords.Count];
        int octave = 12 * part.Octave;
        if (wholeChord) return [.. chord.Select(tone => Pitch.Hz(octave + 12 + tone % 12))];
        var (octaves, place) = Math.DivRem(word[0] - '1', chord.Length);
        return [Pitch.Hz(octave + chord[place] + 12 * octaves)];
    }
}
