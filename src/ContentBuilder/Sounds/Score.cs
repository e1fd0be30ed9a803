namespace Brambello.ContentBuilder.Sounds;

/// <summary>One stroke of an instrument: seconds, and Hz at the beginning and at the end.</summary>
internal sealed record Note(Instrument Instrument, double Start, double Length, double From, double To, double Volume, double Pan);

/// <summary>The notes and settings that a sound's text describes.</summary>
internal sealed class Score
{
    public int Rate { get; set; } = 44100;
    public bool Stereo { get; set; }

    /// <summary>The end rings on into the beginning.</summary>
    public bool Loop { get; set; }

    public double Volume { get; set; } = 1;

    /// <summary>The volume of the reverberation.</summary>
    public double Room { get; set; }

    public (double Seconds, double Volume) Echo { get; set; }

    /// <summary>The length of the music in seconds, without the ringing after its end.</summary>
    public double Length { get; set; }

    public List<Note> Notes { get; } = [];
}
