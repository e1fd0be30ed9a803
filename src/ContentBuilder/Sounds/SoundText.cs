namespace Brambello.ContentBuilder.Sounds;

/// <summary>Reads a sound text. content/sounds/README.md explains the language.</summary>
internal sealed class SoundText
{
    private readonly Words words;
    private readonly Band band;
    private readonly Score score = new();

    private SoundText(Words words) => (this.words, band) = (words, new Band(words));

    /// <summary>Null when there was a mistake.</summary>
    public static Score? Read(string file, Problems problems)
    {
        var text = new SoundText(new Words(file, problems));
        text.Read(File.ReadLines(file));
        return text.words.Failed ? null : text.score;
    }

    private void Read(IEnumerable<string> lines)
    {
        foreach (string text in lines)
        {
            words.Line++;
            string[] line = $"{text} ".Split("# ")[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (line.Length > 0)
                Read(line);
        }

        if (words.Failed)
            return;

        if (band.Plays)
            band.Play(score);
        else if (score.Loop)
            words.Fail("a loop needs parts, whose bars give it its length");
        if (!words.Failed && score.Notes.Count == 0)
            words.Fail("the text has no notes");
    }

    private void Read(string[] line)
    {
        switch (line)
        {
            case ["stereo"]: score.Stereo = true; break;
            case ["loop"]: score.Loop = true; break;
            case ["rate", var rate]: score.Rate = (int)words.Number(rate, 8000, 48000); break;
            case ["volume", var volume]: score.Volume = words.Number(volume, 0.01, 2); break;
            case ["room", var room]: score.Room = words.Number(room, least: 0, most: 1); break;
            case ["echo", var seconds, var volume]: score.Echo = (words.Number(seconds, 0.01, 1), words.Number(volume, least: 0, most: 0.9)); break;
            case ["tempo", var tempo]: band.Beat = 60 / words.Number(tempo, 30, 300); break;
            case ["beats", var count]: band.BeatsInBar = (int)words.Number(count, 1, 32); break;
            case ["swing", var place]: band.Swing = words.Number(place, 0.5, 0.75); break;
            case ["form", .. var names]: band.Form = new Bar(words.Line, names); break;
            case ["section", var name]: ReadSection(name, like: null); break;
            case ["section", var name, "like", var other]: ReadSection(name, other); break;
            case ["chords", .. var names]: band.Sections[^1].AddChords(names.Select(name => new Chord(words.Line, words.Chord(name)))); break;
            case ["part", var instrument, .. var options]: ReadPart(instrument, options); break;
            case [['|', ..], ..]: ReadBars(string.Join(' ', line)); break;
            case [[>= '0' and <= '9', ..], var instrument, .. var rest]: ReadNotes(line[0], instrument, rest); break;
            default: words.Fail($"unknown word \"{line[0]}\", or the wrong number of values after it"); break;
        }
    }

    private void ReadNotes(string time, string name, string[] rest)
    {
        double start = words.Number(time, least: 0, most: 60);
        var instrument = words.Instrument(name);

        string[] tones = [];
        if (rest.Length > 0 && !Words.IsOption(rest[0]))
            (tones, rest) = (rest[0].Split('+'), rest[1..]);

        var options = words.Options(rest, "length", "volume", "pan");
        double length = options.GetValueOrDefault("length", instrument.Held ? 0.2 : double.PositiveInfinity);
        double volume = options.GetValueOrDefault("volume", 1), pan = options.GetValueOrDefault("pan");

        if (tones.Length == 0)
            score.Notes.Add(new Note(instrument, start, length, instrument.Pitch, instrument.Pitch, volume, pan));
        foreach (string tone in tones)
        {
            double[] frequencies = [.. tone.Split('>').Select(words.Hz)];
            if (frequencies.Length > 2)
                words.Fail($"\"{tone}\" has more than two ends");
            score.Notes.Add(new Note(instrument, start, length, frequencies[0], frequencies[^1], volume, pan));
        }
    }

    private void ReadSection(string name, string? like)
    {
        var other = band.Sections.Find(section => section.Name == like);
        if (like is not null && other is null)
            words.Fail($"there is no section \"{like}\" before this one");
        band.Sections.Add(new Section(name, other));
    }

    /// <summary>An instrument keeps what its last part said of it.</summary>
    private void ReadPart(string name, string[] rest)
    {
        if (band.Beat == 0)
            words.Fail("a part needs a tempo before it");
        var instrument = words.Instrument(name);
        var last = band.Sections.SelectMany(section => section.OwnParts).LastOrDefault(part => part.Instrument == instrument)
            ?? new Part(0, instrument, 4, 1, 0);
        var options = words.Options(rest, "octave", "volume", "pan");
        int octave = (int)options.GetValueOrDefault("octave", last.Octave);
        band.Sections[^1].OwnParts.Add(new Part(words.Line, instrument, octave,
            options.GetValueOrDefault("volume", last.Volume), options.GetValueOrDefault("pan", last.Pan)));
    }

    private void ReadBars(string line)
    {
        if (band.Sections[^1].OwnParts is not [.., var part])
        {
            words.Fail("a bar needs a part before it");
            return;
        }

        var bars = part.Bars;
        foreach (string bar in line.Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            if (bar != "%")
                bars.Add(new Bar(words.Line, bar.Split(' ')));
            else if (bars.Count > 0)
                bars.Add(bars[^1]);
            else
                words.Fail("there is no bar to repeat");
    }
}
