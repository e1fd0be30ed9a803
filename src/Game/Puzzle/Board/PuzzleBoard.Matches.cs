using Brambello.Game.Puzzle.Matches;

namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>The matches that stand on the board.</summary>
public sealed partial class PuzzleBoard
{
    /// <summary>In the order in which they look.</summary>
    private static IEnumerable<MatchDetector> CreateDetectors() => [];

    public List<Match> DetectMatchesFromLevel() => [];

    public bool IsDetectMatches() => DetectMatchesFromLevel().Count > 0;

    /// <summary>Resolves what stands on the board without a move; false when nothing does.</summary>
    public bool HandleDetectMatches() => false;
}
