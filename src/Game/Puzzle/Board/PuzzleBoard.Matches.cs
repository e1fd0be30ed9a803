using Brambello.Game.Puzzle.Matches;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Finds the matches on the board.</summary>
public sealed partial class PuzzleBoard
{
    private readonly MatchGrid matchGrid = new();

    /// <summary>Creates the detectors, in the order in which they run.</summary>
    private static MatchDetector[] CreateDetectors() =>
    [
        new TshapedSpecialMatchDetector(), new LshapedSpecialMatchDetector(), new CrossSpecialMatchDetector(),
        new SquareSpecialMatchDetector(), new VerticalSpecialMatchDetector(), new HorizontalSpecialMatchDetector(),
    ];

    /// <summary>Finds all matches. Of those that share a piece it keeps the one with the highest priority.</summary>
    public List<Match> DetectMatchesFromLevel()
    {
        var kept = new List<Match>();
        CurrentPuzzleGrid?.Read(matchGrid);
        foreach (var detector in blockDetectors)
            kept.AddMatches(detector.DetectMatches(this, matchGrid));
        return kept;
    }

    public bool IsDetectMatches() => DetectMatchesFromLevel().Count > 0;

    /// <summary>Resolves matches that came without a move; returns false when there are none.</summary>
    public bool HandleDetectMatches()
    {
        if (!IsDetectMatches())
            return false;

        Start(HandleMatches(isHandleMatch: false, isPerformMove: false, matchCoordinate: null, (_, matched) =>
        {
            if (!matched)
                CurrentSuggest?.StartSuggestedMatch(delay: 0);
        }));
        return true;
    }
}
