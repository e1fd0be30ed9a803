using Brambello.Game.Puzzle.Matches;

namespace Brambello.Game.Puzzle.Board;

/// <summary>The matches that stand on the board.</summary>
public sealed partial class PuzzleBoard
{
    private readonly MatchGrid matchGrid = new();

    /// <summary>In the order in which they look.</summary>
    private static MatchDetector[] CreateDetectors() =>
    [
        new TshapedSpecialMatchDetector(), new LshapedSpecialMatchDetector(), new CrossSpecialMatchDetector(),
        new SquareSpecialMatchDetector(), new VerticalSpecialMatchDetector(), new HorizontalSpecialMatchDetector(),
    ];

    /// <summary>Of matches that share a piece the one with the highest priority.</summary>
    public List<Match> DetectMatchesFromLevel()
    {
        var kept = new List<Match>();
        CurrentPuzzleGrid?.Read(matchGrid);
        foreach (var detector in blockDetectors) kept.AddMatches(detector.DetectMatches(this, matchGrid));
        return kept;
    }

    public bool IsDetectMatches() => DetectMatchesFromLevel().Count > 0;

    /// <summary>Resolves what stands on the board without a move; false when nothing does.</summary>
    public bool HandleDetectMatches()
    {
        if (!IsDetectMatches()) return false;
        Start(HandleMatches(isHandleMatch: false, isPerformMove: false, matchCoordinate: null, (_, matched) =>
        {
            if (!matched) CurrentSuggest?.StartSuggestedMatch(delay: 0);
        }));
        return true;
    }
}
