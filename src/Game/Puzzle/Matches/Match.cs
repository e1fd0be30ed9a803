using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Matches;

/// <summary>Pieces of one colour that stand in a shape, and the special that they make.</summary>
public sealed class Match(BlockMatchType type)
{
    public readonly BlockMatchType matchType = type;

    /// <summary>Of two matches that share a piece the higher one stays.</summary>
    public int priority = -1;

    /// <summary>The match rule that it meets.</summary>
    public int matchIndex;

    /// <summary>The special that it makes, 0 for none.</summary>
    public int matchBlock;

    /// <summary>The cell in which the special appears.</summary>
    public int centerX = 1, centerY = 1;

    public int sound;

    /// <summary>The numbers of pieces along the row and along the column.</summary>
    public readonly int[] matchCounts = new int[2];

    /// <summary>Whether one of the pieces has a shield: then the match makes no special.</summary>
    public bool includeShield;

    public readonly List<int> tileIndies = [];
    public readonly List<Tile> tileObjects = [];

    public bool IsMatchCompleted() => matchBlock != 0;

    public int GetCoord(Level level) => centerX + centerY * level.width;

    public bool AddTile(Tile? tileObject)
    {
        if (tileObject.GetTile() is not { } tile || tileObjects.Contains(tile))
            return false;

        tileObjects.Add(tile);
        tileIndies.Add(tile.BlockID);
        includeShield |= tile.CurrentShield > 0;
        return true;
    }

    public bool AddRowTile(Tile? tileObject) => Counted(AddTile(tileObject), 0);

    public bool AddColumTile(Tile? tileObject) => Counted(AddTile(tileObject), 1);

    public void SetMatchCounts(int[]? counts)
    {
        if (counts is [int row, int column, ..])
            (matchCounts[0], matchCounts[1]) = (row, column);
    }

    /// <summary>Looks up the rule that it meets and the special that it makes, and sets the flag of its pieces.</summary>
    public void EnsureMatchBlock()
    {
        sound = LookUpRule()?.sound ?? 0;
        foreach (var tile in tileObjects)
            tile.AddFlag(TileFlags.Matching);
    }

    /// <summary>Takes over the rule that it meets and the special that it makes. With a shield among its pieces it meets none.</summary>
    public BlockMatchData? LookUpRule()
    {
        var tables = GameTableManager.Instance;
        if (includeShield || tables.GetMatchData(matchType, matchCounts) is not { } rule)
            return null;

        priority = rule.priority;
        matchIndex = rule.index;
        matchBlock = tables.GetMatchBlockData(matchIndex, tileIndies)?.index ?? 0;
        return rule;
    }

    /// <summary>Lets the special appear at this piece or, when it is covered, at the nearest one that isn't.</summary>
    public void SetPosition(Tile? tile)
    {
        if (tile is null)
            return;

        if (tile.IsExistUpperTile(false))
            tile = NearTile(tile.mX, tile.mY) ?? tile;
        (centerX, centerY) = (tile.mX, tile.mY);
    }

    /// <summary>Lets the special appear where the player moved a piece of the match. T and L keep it where their arms meet.</summary>
    /// <param name="coordinates">The cells of the swap.</param>
    public void SetMatchPosition(Level level, List<int>? coordinates)
    {
        if (matchType is BlockMatchType.TShape or BlockMatchType.LShape)
            return;

        foreach (int cell in coordinates ?? [])
        {
            var (x, y) = (cell % level.width, cell / level.width);
            if (!IsMatchExistCoord(x, y))
                continue;
            (centerX, centerY) = (x, y);
            return;
        }
    }

    /// <summary>Returns the uncovered piece that is nearest to a cell.</summary>
    public Tile? NearTile(int x, int y) => Uncovered(passOpenLocks: false).MinBy(tile => tile.Distance(x, y));

    /// <summary>Returns the last piece that nothing but an open lock covers.</summary>
    public Tile? LastTile() => Uncovered(passOpenLocks: true).LastOrDefault();

    public bool IsMatchExistCoord(int x, int y)
    {
        foreach (var tile in tileObjects)
            if (tile.EqualCoord(x, y))
                return true;
        return false;
    }

    public bool Overlaps(Match other) => tileObjects.Exists(other.tileObjects.Contains);

    /// <summary>Plays the effects and the sound of the match. From then on its uncovered pieces are gone for everybody else.</summary>
    public void ShowMatchFX()
    {
        if (tileObjects.Count == 0)
            return;

        if (sound > 0)
            PuzzleServices.Instance.PlaySound(sound);
        foreach (var tile in Uncovered(passOpenLocks: false))
        {
            tile.AddFlag(TileFlags.Exploding);
            tile.ShowMatchingFx(1);
        }
    }

    private IEnumerable<Tile> Uncovered(bool passOpenLocks) =>
        tileObjects.Where(tile => tile.GetTile()?.IsExistUpperTile(passOpenLocks) == false);

    private bool Counted(bool added, int axis)
    {
        if (added)
            matchCounts[axis]++;
        return added;
    }
}

/// <summary>A piece on its way into the special that its match makes.</summary>
public sealed class MatchSeq
{
    /// <summary>The id of the tween that moves the piece.</summary>
    public int id;

    /// <summary>Whether the special appears when this piece arrives.</summary>
    public bool isLastTile;

    public int matchX, matchY, matchBlock;
    public required TileUse matchObject;
}

/// <summary>A move that the player could make: two pieces change places, or one goes into an empty cell.</summary>
public sealed class Swap
{
    public Tile? tileA, tileB;

    /// <summary>The empty cell, -1 for an exchange.</summary>
    public int tx = -1, ty = -1;

    public int priority;

    /// <summary>Whether it is a move into an empty cell.</summary>
    public bool isEmptySwap() => tileA is not null && tx >= 0 && ty >= 0;
}
