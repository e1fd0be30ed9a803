namespace Brambello.ContentBuilder.Sounds;

/// <summary>A stretch of a piece: chords, one a bar, and what each instrument plays. What it doesn't say is as in the section it is like.</summary>
internal sealed record Section(string Name, Section? Like = null)
{
    private readonly List<Chord> chords = [];

    public IReadOnlyList<Chord> Chords => chords.Count == 0 && Like is not null ? Like.Chords : chords;

    public List<Part> OwnParts { get; } = [];

    public IEnumerable<Part> Parts =>
        Like is null ? OwnParts : OwnParts.Concat(Like.Parts.Where(part => !OwnParts.Exists(own => own.Instrument == part.Instrument)));

    public void AddChords(IEnumerable<Chord> more) => chords.AddRange(more);
}

internal sealed record Part(int Line, Instrument Instrument, int Octave, double Volume, double Pan)
{
    public List<Bar> Bars { get; } = [];
}

internal readonly record struct Bar(int Line, string[] Words);

internal readonly record struct Chord(int Line, int[] Tones);
