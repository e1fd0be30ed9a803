using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Matches;

/// <summary>Pieces of one colour that stand in a shape, and the special that they make.</summary>
public sealed partial class Match(BlockMatchType type)
{
    public readonly BlockMatchType matchType = type;

    /// <summary>Of two matches that share a piece the higher one stays.</summary>
    public int priority = -1;

    /// <summary>The match rule that it meets.</summary>
    public int matchIndex;

    /// <summary>The special that it makes, 0 for none.</summary>
    public int matchBlock;

    /// <summary>Where the special comes.</summary>
    public int centerX = 1, centerY = 1;

    public int sound;

    /// <summary>How many along the row and along the column.</summary>
    public readonly int[] matchCounts = new int[2];

    /// <summary>One of the pieces has a shield: then it makes no special.</summary>
    public bool includeShield;

    public readonly List<int> tileIndies = [];
    public readonly List<Tile> tileObjects = [];

    public bool IsMatchCompleted() => matchBlock != 0;

    public int GetCoord(Level level) => centerX + centerY * level.width;

    public bool AddTile(Tile? tileObject)
    {
        if (tileObject.GetTile() is not { } tile || tileObjects.Contains(tile)) return false;
        tileObjects.Add(tile);
        tileIndies.Add(tile.BlockID);
        includeShield |= tile.CurrentShield > 0;
        return true;
    }

    public bool AddRowTile(Tile? tileObject) => Counted(AddTile(tileObject), 0);

    public bool AddColumTile(Tile? tileObject) => Counted(AddTile(tileObject), 1);

    public void SetMatchCounts(int[]? counts)
    {
        if (counts is [int row, int column, ..]) (matchCounts[0], matchCounts[1]) = (row, column);
    }

    private bool Counted(bool added, int axis)
    {
        if (added) matchCounts[axis]++;
        return added;
    }
}

/// <summary>A piece on its way into the special that its match makes.</summary>
public sealed class MatchSeq
{
    /// <summary>The special comes when this one arrives.</summary>
    public bool isLastTile;

    public bool isLastMatch;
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

    /// <summary>True for a move into an empty cell.</summary>
    public bool isEmptySwap() => tileA is not null && tx >= 0 && ty >= 0;
}
