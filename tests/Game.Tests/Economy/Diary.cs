namespace Brambello.Game.Tests.Economy;

/// <summary>What a player went through, as far as the ledger doesn't tell it.</summary>
public sealed record Diary
{
    public int Days { get; set; }
    public int Tries { get; set; }
    public int Wins { get; set; }

    /// <summary>Wins of the numbered stages after which something could be built.</summary>
    public int WinsThatBuilt { get; set; }

    /// <summary>Times when the player had all stages and all of the week's challenge behind them.</summary>
    public int TriesWithoutStage { get; set; }

    /// <summary>Continues that were paid with diamonds, and those that the player wanted and could not pay.</summary>
    public int ContinuesBought { get; set; }

    /// <inheritdoc cref="ContinuesBought"/>
    public int ContinuesTooDear { get; set; }

    /// <summary>Visits of the lobby in which a theme was due and the player could not pay it.</summary>
    public int WaitsForGold { get; set; }

    /// <summary>The day on which the player had reached all levels of the first month's pass; 0 for never.</summary>
    public int PassFullOn { get; set; }

    public int SittingsOutOfHearts { get; set; }
    public int AdsWatched { get; set; }
    public long MostGold { get; set; }
    public long MostDiamonds { get; set; }
}
