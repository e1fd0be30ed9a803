namespace Brambello.Game.Puzzle.Matches;

/// <summary>Lists of matches that share no piece.</summary>
public static class PuzzleMatchExtension
{
    public static int GetSpecialMatchCount(this List<Match>? matches) => matches?.Count(static match => match.IsMatchCompleted()) ?? 0;

    /// <summary>Adds matches. An empty list takes all of them, even those that share a piece.</summary>
    public static void AddMatches(this List<Match>? to, List<Match>? from)
    {
        if (to is null || from.IsNullOrEmpty())
            return;

        if (to.Count == 0)
            to.AddRange(from);
        else
            foreach (var match in from)
                to.AddMatch(match);
    }

    /// <summary>Adds a match in place of all that share a piece with it, unless one of them has the same priority or a higher one.</summary>
    public static void AddMatch(this List<Match>? to, Match? from)
    {
        if (to is null || from is not { tileObjects.Count: > 0 })
            return;
        if (to.Exists(kept => kept.priority >= from.priority && kept.Overlaps(from)))
            return;
        to.RemoveAll(from.Overlaps);
        to.Add(from);
    }

    /// <summary>Splits the matches into plain ones and those that make a special; a missing list takes none.</summary>
    public static void SortMatches(this List<Match>? toMatches, List<Match>? threeMatches, List<Match>? specialMatches)
    {
        foreach (var match in toMatches ?? [])
            (match.IsMatchCompleted() ? specialMatches : threeMatches)?.Add(match);
    }
}
