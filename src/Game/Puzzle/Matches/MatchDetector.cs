using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Matches;

/// <summary>Finds the matches of one shape.</summary>
public abstract class MatchDetector
{
    public abstract List<Match> DetectMatches(PuzzleBoard board);
}
