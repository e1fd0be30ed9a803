namespace Brambello.ContentBuilder.Sounds;

/// <summary>What one instrument plays in a piece of music.</summary>
internal sealed record Part(int Line, Instrument Instrument, int Octave, double Volume, double Pan)
{
    public List<Bar> Bars { get; } = [];
}

internal readonly record struct Bar(int Line, string[] Words);
