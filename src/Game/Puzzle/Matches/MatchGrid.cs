using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Matches;

[Flags]
public enum PieceTraits : byte
{
    None = 0,

    /// <summary>There is a piece, and it is in service.</summary>
    Present = 1,

    /// <summary>Its row lets it move, and take part in matches.</summary>
    Moves = 2, Matches = 4,

    /// <summary>A special, and one that explodes on a tap.</summary>
    Special = 8, Taps = 16,

    /// <summary>It is a large piece, and this is not its own cell but another one that it covers.</summary>
    Elsewhere = 32,
}

[Flags]
public enum CellTraits : byte
{
    None = 0, Hole = 1,

    /// <summary>What lies on the upper layer holds the piece below, or keeps it out of matches.</summary>
    Held = 2, Covered = 4,

    /// <summary>A lock, open or closed.</summary>
    Lock = 8,

    WallRight = 16, WallBelow = 32,
}

/// <summary>A piece of the centre layer as the search for matches sees it. Its colour is None for everything but colour blocks.</summary>
public readonly record struct GridPiece(BlockColor Color, PieceTraits Traits, int BlockID, int BaseID)
{
    public static readonly GridPiece Empty = new(BlockColor.None, PieceTraits.None, BlockID: 0, BaseID: 0);

    public bool Has(PieceTraits all) => (Traits & all) == all;
}

/// <summary>
/// The centre layer as plain data, for whoever searches it: matches, possible moves, hints, starting colours. Pieces can be moved in it
/// to try something out; what belongs to the cells stays. <c>PuzzleTileGrid.Read</c> fills it from the board, a test from a text.
/// </summary>
public sealed class MatchGrid
{
    private GridPiece[] pieces = [];
    private CellTraits[] cells = [];

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>Sets the size, and empties all cells.</summary>
    public void Clear(int width, int height)
    {
        (Width, Height) = (width, height);
        if (pieces.Length != width * height)
            (pieces, cells) = (new GridPiece[width * height], new CellTraits[width * height]);
        Array.Fill(pieces, GridPiece.Empty);
        Array.Clear(cells);
    }

    public bool Contains(int x, int y) => (uint)x < (uint)Width && (uint)y < (uint)Height;

    /// <summary>The piece of a cell. Outside the board there is none.</summary>
    public GridPiece this[int x, int y]
    {
        get => Contains(x, y) ? pieces[x + y * Width] : GridPiece.Empty;
        set => pieces[x + y * Width] = value;
    }

    /// <summary>Returns the traits of a cell. Outside the board everything is a hole.</summary>
    public CellTraits Cell(int x, int y) => Contains(x, y) ? cells[x + y * Width] : CellTraits.Hole;

    public void SetCell(int x, int y, CellTraits traits) => cells[x + y * Width] = traits;

    public bool Is(int x, int y, CellTraits any) => (Cell(x, y) & any) != 0;

    public void Swap(int x1, int y1, int x2, int y2) =>
        (pieces[x1 + y1 * Width], pieces[x2 + y2 * Width]) = (pieces[x2 + y2 * Width], pieces[x1 + y1 * Width]);

    /// <summary>Returns the colour with which the piece takes part in matches where it stands, else None.</summary>
    public BlockColor MatchColor(int x, int y)
    {
        if (!Contains(x, y))
            return BlockColor.None;
        int i = x + y * Width;
        return (cells[i] & CellTraits.Covered) == 0 && pieces[i].Has(PieceTraits.Present | PieceTraits.Matches) ? pieces[i].Color : BlockColor.None;
    }

    public bool IsMoveable(int x, int y) => this[x, y].Has(PieceTraits.Present | PieceTraits.Moves) && !Is(x, y, CellTraits.Held);

    public bool IsMatchable(int x, int y) => this[x, y].Has(PieceTraits.Present | PieceTraits.Matches) && !Is(x, y, CellTraits.Covered);

    /// <summary>Whether two neighbours can be swapped: no wall stands between them, nor a lock on one of two that stand side by side.</summary>
    public bool IsSwapable(int x1, int y1, int x2, int y2) => x1 == x2
        ? !Is(x1, Math.Min(y1, y2), CellTraits.WallBelow)
        : !Is(x1, y1, CellTraits.Lock) && !Is(x2, y2, CellTraits.Lock) && !Is(Math.Min(x1, x2), y1, CellTraits.WallRight);

    /// <summary>Whether the piece can go into the neighbour cell, which has to be empty.</summary>
    public bool IsEnterable(int x, int y, int toX, int toY) =>
        !this[toX, toY].Has(PieceTraits.Present) && !IsConcrete(toX, toY) && IsMoveable(x, y) && IsSwapable(x, y, toX, toY);

    /// <summary>Whether nothing can come into the cell: a hole, or something that doesn't move.</summary>
    public bool IsConcrete(int x, int y) =>
        Is(x, y, CellTraits.Hole | CellTraits.Held) || (this[x, y].Has(PieceTraits.Present) && !this[x, y].Has(PieceTraits.Moves));
}
