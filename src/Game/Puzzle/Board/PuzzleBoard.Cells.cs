using System.Numerics;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Access to the grid's cells. Without a grid all of them are empty.</summary>
public sealed partial class PuzzleBoard
{
    public List<Tile?>? CenterLayer => GetLayer(TileLayer.Center);

    public List<Tile?>? GetLayer(TileLayer layer) => CurrentPuzzleGrid?.GetTileLayer(layer);

    public Tile? GetTile(TileLayer layer, int x, int y) => CurrentPuzzleGrid?.GetTile(layer, x, y);

    public Tile? GetCenterTile(int x, int y) => GetTile(TileLayer.Center, x, y);

    public Tile? GetCenterAvailableTile(int x, int y) => GetCenterTile(x, y).GetAvailableTile();

    public Tile? GetTopLayerTile(int x, int y) => CurrentPuzzleGrid?.GetTopLayerTile(x, y);

    /// <summary>Returns the middle of the cell in the world, null outside the board.</summary>
    public Vector3? GetTilePos(int x, int y) => CurrentPuzzleGrid?.GetTilePos(x, y);

    public float GetTileSize() => CurrentPuzzleGrid?.tileH ?? 0;

    public TilePools? GetTilePools() => CurrentPuzzleGrid?.GetTilePools();

    public CellArea GetGridCoordinate(int x, int y, Vector4 range) => CurrentLevel?.GetGridCoordinate(x, y, range) ?? default;

    /// <param name="coordinate">Whether the cell becomes the piece's own one.</param>
    public void SetTile(TileLayer layer, Tile? tile, int x, int y, bool coordinate) => CurrentPuzzleGrid?.SetTile(layer, tile, x, y, coordinate);

    public void SetCenterTile(Tile? tile, int x, int y, bool coordinate) => SetTile(TileLayer.Center, tile, x, y, coordinate);

    public void RemoveTile(TileLayer layer, Tile tile) => CurrentPuzzleGrid?.RemoveTile(layer, tile);

    public void RemoveGroupTileMember(Tile tile) => CurrentPuzzleGrid?.RemoveGroupTileMember(tile);

    public void RemoveGroupTileList(Tile tile) => CurrentPuzzleGrid?.RemoveGroupTileList(tile);

    /// <summary>Makes a colour block that is neither placed nor in the grid.</summary>
    public Tile? CreateTileFromColor(int x, int y, int group, int shield, BlockColor color, bool usePool) =>
        CurrentPuzzleGrid?.CreateTileFromColor(x, y, color, group, shield, usePool);

    /// <summary>Makes a piece in a cell, in place of the one on its layer.</summary>
    public Tile? CreateTileFromIndex(int x, int y, int block, int group, bool usePool, bool playSpawn) =>
        CurrentPuzzleGrid?.CreateTileFromIndex(x, y, block, group, usePool, playSpawn);

    /// <summary>Puts a block into a cell, in place of what lies on its layer there: that goes without an explosion.</summary>
    public Tile? ReplaceTile(int x, int y, int block)
    {
        if (GameTableManager.Instance.GetBlockData(block) is not { layer: var layer })
            return null;
        DestroyReplacedTile(GetTile(layer, x, y).GetAvailableTile());
        return CreateTileFromIndex(x, y, block, group: 0, usePool: true, playSpawn: true);
    }

    /// <param name="layer">All for the four layers of blocks.</param>
    public bool IsEmptyTile(TileLayer layer, int x, int y, bool available) => CurrentPuzzleGrid?.IsEmptyTile(layer, x, y, available) ?? true;

    public bool IsMoveableTile(int x, int y) => CurrentPuzzleGrid?.IsMoveableTile(x, y) ?? false;

    public bool IsLockTransformTile(int x, int y) => CurrentPuzzleGrid?.IsLockTransformTile(x, y) ?? false;

    public bool IsLockTransformTileClosed(int x, int y) => CurrentPuzzleGrid?.IsLockTransformTileClosed(x, y) ?? false;

    /// <summary>Whether a wall stands on this side of the cell.</summary>
    public bool IsWallTile(BlockAnchor anchor, int x, int y) => CurrentPuzzleGrid?.IsWallTile(anchor, x, y) ?? false;

    public bool IsHoleTile(int x, int y) => CurrentLevel?.IsHole(x, y) ?? true;

    /// <summary>Whether the piece on this layer, if there is one, can move.</summary>
    public bool IsMoveableCoord(TileLayer layer, int x, int y) =>
        CurrentPuzzleGrid is not null && !IsHoleTile(x, y) && GetTile(layer, x, y).GetAvailableTile()?.IsMoveable() != false;

    /// <summary>Returns the highest piece that a match of this colour beside the cell hits.</summary>
    public Tile? GetMatchExplodeTile(BlockColor color, int x, int y) => CurrentPuzzleGrid?.GetMatchExplodeTile(color, x, y);

    /// <summary>Returns the highest piece that an explosion of this colour in the cell hits.</summary>
    public Tile? GetOverlapExplodeTile(BlockColor color, int x, int y) => CurrentPuzzleGrid?.GetOverlapExplodeTile(color, x, y);

    /// <summary>Returns the piece that a blast hits in the cell.</summary>
    public Tile? GetSpecialExplodeTile(int x, int y, ExplodeType type) =>
        type == ExplodeType.Penetrate ? CurrentPuzzleGrid?.GetPenetrateExplodeTile(x, y) : CurrentPuzzleGrid?.GetGeneralExplodeTile(x, y);

    /// <summary>Lists the walls that a blast meets when it enters the cell in this direction.</summary>
    public List<Tile>? GetGeneralExplodePartition(int x, int y, BlockAnchor direction) =>
        CurrentPuzzleGrid?.GetGeneralExplodePartition(x, y, direction);
}
