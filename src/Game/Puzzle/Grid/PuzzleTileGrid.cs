using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Grid;

/// <summary>
/// Holds the pieces of a board: one list for each layer with an entry for each cell. It makes, places and finds them; what matches, falls or breaks
/// is decided elsewhere. A large piece may have an entry in each of its cells.
/// </summary>
public sealed partial class PuzzleTileGrid : Component
{
    public static readonly TileLayer[]
        AllLayerTypes = [TileLayer.Lowest, TileLayer.Lower, TileLayer.Center, TileLayer.Upper, TileLayer.Row, TileLayer.Column],
        BlockLayerTypes = [TileLayer.Lowest, TileLayer.Lower, TileLayer.Center, TileLayer.Upper],
        PartitionLayerTypes = [TileLayer.Row, TileLayer.Column];

    private readonly List<Tile?>?[] tileLayers = new List<Tile?>?[AllLayerTypes.Length];
    private readonly Dictionary<int, List<Tile>> tileGroups = [];
    private readonly List<Vector3> tilePositions = [];

    private TilePools? tilePools;
    private Level? currentLevel;
    private Vector3 tileOffset;

    /// <summary>The size of a cell in the world, measured on the first piece of a level.</summary>
    public float tileW { get; private set; } = 0.1151042f;
    public float tileH { get; private set; } = 0.1151042f;

    public PuzzleBoard CurrentBoard { get; private set; } = null!;

    /// <summary>The pieces of each cell group.</summary>
    public IReadOnlyDictionary<int, List<Tile>> TileGroups => tileGroups;

    public void Initialize(PuzzleBoard? puzzleBoard)
    {
        if (puzzleBoard is null)
            return;

        CurrentBoard = puzzleBoard;
        currentLevel = null;
        tilePools = Node.GetBelow<TilePools>(hiddenToo: true);
    }

    public TilePools? GetTilePools() => tilePools;

    public List<Tile?>? CenterLayer => GetTileLayer(TileLayer.Center);

    public List<Tile?>? GetTileLayer(TileLayer layer) => (uint)layer < (uint)tileLayers.Length ? tileLayers[(int)layer] : null;

    public Tile? GetTile(TileLayer layer, int x, int y)
    {
        if (currentLevel is not { } level || !level.Contains(x, y) || GetTileLayer(layer) is not { } tiles)
            return null;
        int i = x + y * level.width;
        return i < tiles.Count ? tiles[i] : null;
    }

    public void SetTile(TileLayer layer, Tile? tile, int x, int y, bool coordinate)
    {
        if (currentLevel is not { } level || !level.Contains(x, y) || GetTileLayer(layer) is not { } tiles)
            return;

        tiles[x + y * level.width] = tile;
        if (coordinate)
            tile.GetTile()?.SetCoordinate(x, y);
    }

    /// <summary>Clears the first entry that holds the piece.</summary>
    public void RemoveTile(TileLayer layer, Tile tile)
    {
        if (FindTileIndex(layer, tile) is >= 0 and var i)
            tileLayers[(int)layer]![i] = null;
    }

    public int FindTileIndex(TileLayer layer, Tile? tile) => tile is null ? -1 : GetTileLayer(layer)?.IndexOf(tile) ?? -1;

    public Vector3? GetTilePos(int index) => (uint)index < (uint)tilePositions.Count ? tilePositions[index] : null;

    public Vector3? GetTilePos(int x, int y) => GetTilePos(currentLevel?.GetCoord(x, y) ?? -1);

    /// <summary>Returns the position of the centre layer's cell that holds the piece.</summary>
    public Vector3? GetTilePos(Tile? tile) => GetTilePos(FindTileIndex(TileLayer.Center, tile));

    /// <summary>Returns the position of a cell. The board lies around its offset, with column 0 at the left and row 0 at the top.</summary>
    public Vector3? GetPositionFromLevelCoordinate(int x, int y) => currentLevel is { } level && level.Contains(x, y)
        ? new(tileOffset.X + (x - (level.width - 1) * 0.5f) * tileW, tileOffset.Y + ((level.height - 1) * 0.5f - y) * tileH, 0)
        : null;

    public Tile? GetTopLayerTile(int x, int y)
    {
        for (var layer = TileLayer.Upper; layer >= TileLayer.Lowest; layer--)
            if (GetTile(layer, x, y).GetAvailableTile() is { } tile)
                return tile;
        return null;
    }

    /// <summary>Lists the pieces of a cell, the highest one first; returns null for a hole.</summary>
    public List<Tile>? GetAllLayerTiles(int x, int y)
    {
        if (currentLevel?.IsHole(x, y) != false)
            return null;

        var found = new List<Tile>();
        for (var layer = TileLayer.Upper; layer >= TileLayer.Lowest; layer--)
            if (GetTile(layer, x, y).GetAvailableTile() is { } tile)
                found.Add(tile);
        return found;
    }

    /// <summary>Finds the piece that an item can be aimed at. A closed lock hides what lies below it, an open one doesn't.</summary>
    public Tile? GetTopLayerTileForBooster(int x, int y)
    {
        for (var layer = TileLayer.Upper; layer >= TileLayer.Lowest; layer--)
        {
            if (GetTile(layer, x, y).GetAvailableTile() is not { } tile || tile.IsOpenLock())
                continue;
            return tile is LockTransformBlock || (tile is ManualColorTransformBlock && !tile.IsGeneralExplode()) ? null : tile;
        }

        return null;
    }

    public Tile? GetOverlapExplodeTile(BlockColor color, int x, int y)
    {
        for (var layer = TileLayer.Upper; layer >= TileLayer.Lowest; layer--)
            if (GetTile(layer, x, y).GetAvailableTile() is { } tile && tile.IsOverlapExplode(color))
                return tile;
        return null;
    }

    public Tile? GetMatchExplodeTile(BlockColor color, int x, int y)
    {
        for (var layer = TileLayer.Upper; layer >= TileLayer.Lowest; layer--)
            if (GetTile(layer, x, y).GetAvailableTile() is { } tile && tile.IsMatchExplode(color))
                return tile;
        return null;
    }

    /// <summary>Finds the highest piece, apart from an open lock, if it can be destroyed.</summary>
    public Tile? GetPenetrateExplodeTile(int x, int y)
    {
        for (var layer = TileLayer.Upper; layer >= TileLayer.Lowest; layer--)
        {
            if (GetTile(layer, x, y).GetAvailableTile() is not { } tile || (layer == TileLayer.Upper && tile.IsOpenLock()))
                continue;
            return tile.HasFlag(TileFlags.Destructable) ? tile : null;
        }

        return null;
    }

    /// <summary>Finds the same piece, if lines and bombs may hit it.</summary>
    public Tile? GetGeneralExplodeTile(int x, int y) => GetPenetrateExplodeTile(x, y) is { } tile && tile.IsGeneralExplode() ? tile : null;

    /// <param name="layer">All asks for the four layers of blocks.</param>
    /// <param name="available">Whether pieces that are about to explode count as gone.</param>
    public bool IsEmptyTile(TileLayer layer, int x, int y, bool available)
    {
        if (currentLevel?.IsHole(x, y) != false)
            return false;
        if (layer != TileLayer.All)
            return GetTileLayer(layer) is not null && Free(layer);

        foreach (var one in BlockLayerTypes)
            if (!Free(one))
                return false;
        return CenterLayer is not null;

        bool Free(TileLayer one) => GetTile(one, x, y) is not { } tile || (available && tile.GetAvailableTile() is null);
    }

    public bool IsMoveableTile(int x, int y) => GetTile(TileLayer.Center, x, y).IsBlockMoveable();

    public bool IsLockTransformTile(int x, int y) =>
        GetTile(TileLayer.Upper, x, y).GetAvailableTile()?.GetBlockSubType() == BlockSubType.LockTransform;

    public bool IsLockTransformTileClosed(int x, int y) =>
        GetTile(TileLayer.Upper, x, y).GetAvailableTile() is LockTransformBlock @lock && !@lock.IsOpen();

    /// <summary>Whether a piece is on its way to its cell.</summary>
    public bool IsExistRearrangingTile()
    {
        if (CenterLayer is not { } tiles)
            return false;

        foreach (var tile in tiles)
            if (tile is { MoveSequence: not null } && tile.GetTile()?.IsRearranging() == true)
                return true;
        return false;
    }

    /// <summary>Lets every piece of the centre layer stop where it is.</summary>
    public void OnEndPhase()
    {
        if (CenterLayer is not { } tiles)
            return;
        foreach (var tile in tiles)
            tile.GetAvailableTile()?.MoveSequenceKill(complete: false);
    }

    /// <summary>Copies the centre layer for a search.</summary>
    public void Read(MatchGrid into)
    {
        if (currentLevel is not { } level || CenterLayer is not { } centre)
        {
            into.Clear(0, 0);
            return;
        }

        into.Clear(level.width, level.height);
        List<Tile?> covers = GetTileLayer(TileLayer.Upper)!, columns = GetTileLayer(TileLayer.Column)!, rows = GetTileLayer(TileLayer.Row)!;
        for (int i = 0, y = 0; y < level.height; y++)
            for (int x = 0; x < level.width; x++, i++)
            {
                var cell = level.IsHole(i) ? CellTraits.Hole : ReadCover(covers[i]);
                if (columns[i] is not null)
                    cell |= CellTraits.WallRight;
                if (rows[i] is not null)
                    cell |= CellTraits.WallBelow;
                if (cell != CellTraits.None)
                    into.SetCell(x, y, cell);
                if (centre[i].GetAvailableTile() is { } tile)
                    into[x, y] = ReadPiece(tile, x, y);
            }
    }

    private static CellTraits ReadCover(Tile? tile)
    {
        if (tile.GetAvailableTile() is not { } cover)
            return CellTraits.None;
        return (cover.IsMoveable() ? 0 : CellTraits.Held) | (cover.IsMatchCheck() ? 0 : CellTraits.Covered)
            | (cover.GetBlockSubType() == BlockSubType.LockTransform ? CellTraits.Lock : 0);
    }

    private static GridPiece ReadPiece(Tile tile, int x, int y)
    {
        var traits = PieceTraits.Present;
        if (tile.TileData.moveCheck == 1)
            traits |= PieceTraits.Moves;
        if (tile.IsCenterLayer() && tile.IsMatchCheck())
            traits |= PieceTraits.Matches;
        if (!tile.EqualCoord(x, y))
            traits |= PieceTraits.Elsewhere;
        if (tile is ColorBlock block)
            return new(block.color, traits, tile.BlockID, tile.BaseID);

        if (tile is SpecialBlock)
            traits |= PieceTraits.Special;
        if (tile.IsSelectExplode() && tile.GetBlockType() is BlockType.Special or BlockType.Rainbow)
            traits |= PieceTraits.Taps;
        return new(BlockColor.None, traits, tile.BlockID, tile.BaseID);
    }
}
