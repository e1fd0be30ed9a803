namespace Brambello.ContentBuilder.Sounds;

/// <summary>Plays the sections of a piece one after another: bars and chords become notes.</summary>
internal sealed class Band(Words words)
{
    private readonly record struct Stroke(double Beat, double Length, int Bar, int Line, string Word);

    /// <summary>Seconds of a beat.</summary>
    public double Beat { get; set; }

    public int BeatsInBar { get; set; } = 4;

    /// <summary>Where the middle of a beat lies.</summary>
    public double Swing { get; set; } = 0.5;

    /// <summary>A piece that names none has a single one.</summary>
    public List<Section> Sections { get; } = [new("")];

    /// <summary>The names of the sections as they are played; empty for each once.</summary>
    public Bar Form { get; set; } = new(0, []);

    public bool Plays => Sections.Exists(section => section.Parts.Any());

    public void Play(Score score)
    {
        if (Form.Words.Length == 0)
            foreach (var section in Sections.Where(section => section.Parts.Any()))
                Play(section, score);
        foreach (string name in Form.Words)
        {
            words.Line = Form.Line;
            if (Sections.Find(section => section.Name == name) is { } section && section.Parts.Any())
                Play(section, score);
            else
                words.Fail($"no part plays in a section \"{name}\"");
        }
    }

    private void Play(Section section, Score score)
    {
        int bars = Math.Max(section.Chords.Count, section.Parts.Max(part => part.Bars.Count));
        if (section.Chords is [.., var last] && bars % section.Chords.Count != 0)
        {
            words.Line = last.Line;
            words.Fail($"{section.Chords.Count} chords do not fill the {bars} bars of the piece");
        }

        foreach (var part in section.Parts)
        {
            words.Line = part.Line;
            if (part.Bars.Count == 0 || bars % part.Bars.Count != 0)
            {
                words.Fail($"{part.Bars.Count} bars do not fill the {bars} of the piece");
                continue;
            }

            foreach (var stroke in Strokes(part, bars))
                if (stroke.Word != ".")
                    AddNotes(section, part, stroke, score);
        }

        score.Length += bars * BeatsInBar * Beat;
    }

    private List<Stroke> Strokes(Part part, int bars)
    {
        var strokes = new List<Stroke>();
        for (int number = 0; number < bars; number++)
        {
            var bar = part.Bars[number % part.Bars.Count];
            double step = BeatsInBar / (double)bar.Words.Length;
            for (int i = 0; i < bar.Words.Length; i++)
                if (bar.Words[i] != "-")
                    strokes.Add(new Stroke(number * BeatsInBar + i * step, step, number, bar.Line, bar.Words[i]));
                else if (strokes.Count > 0)
                    strokes[^1] = strokes[^1] with { Length = strokes[^1].Length + step };
        }

        return strokes;
    }

    private void AddNotes(Section section, Part part, Stroke stroke, Score score)
    {
        words.Line = stroke.Line;
        var instrument = part.Instrument;
        double start = Seconds(stroke.Beat), length = Math.Round(Seconds(stroke.Beat + stroke.Length) - start, 4);
        bool loud = stroke.Word.EndsWith('!'), betweenBeats = stroke.Beat % 1 > 0.01;
        // No hand strikes twice with the same force.
        double hand = 0.9 + 0.2 * (score.Notes.Count * 0.618 % 1);
        double volume = part.Volume * hand * (loud ? 1.35 : betweenBeats ? 0.85 : 1);
        double[] frequencies = Frequencies(section, part, stroke.Bar, stroke.Word.TrimEnd('!'));
        if (betweenBeats)
            Array.Reverse(frequencies);
        for (int i = 0; i < frequencies.Length; i++)
            score.Notes.Add(new Note(instrument, score.Length + start + i * instrument.Strum,
                instrument.Held || instrument.Damped ? length : double.PositiveInfinity, frequencies[i], frequencies[i], volume, part.Pan));
    }

    private double Seconds(double at)
    {
        double whole = Math.Floor(at + 1e-9), part = Math.Max(0, at - whole);
        return Beat * (whole + (part < 0.5 ? part * 2 * Swing : Swing + (part - 0.5) * 2 * (1 - Swing)));
    }

    private double[] Frequencies(Section section, Part part, int bar, string word)
    {
        bool wholeChord = word == "*", step = word is [>= '1' and <= '9'];
        if (word == "x")
            return [part.Instrument.Pitch];
        if (!wholeChord && !step)
            return [.. word.Split('+').Select(words.Hz)];

        if (section.Chords.Count == 0)
        {
            words.Fail($"\"{word}\" needs chords");
            return [];
        }

        int[] chord = section.Chords[bar % section.Chords.Count].Tones;
        int octave = 12 * part.Octave;
        // Four tones lie too close together: the bass has the root.
        if (wholeChord)
            return [.. chord.TakeLast(3).Select(tone => tone % 12).Order().Select(tone => Pitch.Hz(octave + 12 + tone))];
        var (octaves, place) = Math.DivRem(word[0] - '1', chord.Length);
        return [Pitch.Hz(octave + chord[place] + 12 * octaves)];
    }
}
