using System.Numerics;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>Lies below an area of the board, and is collected when nothing hides the area any more. Its row in the table of ranges is its shape.</summary>
public sealed class PieceCollectBlock : ObstacleBlock
{
    private readonly List<(int X, int Y)> cells = [];
    private readonly Footprint footprint;

    /// <summary>The middle of its area in the world.</summary>
    private Vector3 mCenter;

    public PieceCollectBlock() => footprint = new(this);

    public bool IsCollectCompleted() => cells.TrueForAll(cell => Board.IsEmptyTile(TileLayer.Lower, cell.X, cell.Y, false));

    public override void Create(PuzzleBoard board, int x, int y, int index, int group, int shield, TileLayer layer)
    {
        base.Create(board, x, y, index, group, shield, layer);
        InitCollectRanges();
        board.GetEvent<LevelLayerLoadedEvent>()?.Add(OnLayerWasLoaded);
    }

    public override void Destroy(bool isExplosion, bool isScore)
    {
        if (IsDestroyed()) return;
        LeaveCells();
        base.Destroy(isExplosion, isScore);
    }

    public override void Reset()
    {
        if (IsDestroyed()) return;
        LeaveCells();
        base.Reset();
    }

    public override void SetPosition(Vector3 position) => base.SetPosition(mCenter with { Z = position.Z });

    private void InitCollectRanges()
    {
        var min = Board.CurrentPuzzleGrid?.GetPositionFromLevelCoordinate(mX, mY) ?? Vector3.Zero;
        var max = min;
        if (GameTableManager.Instance.FindData<BlockExplodeRangeData>(TileData.explodeRange, out var range))
            foreach (var offset in range.coordinate2 ?? [])
            {
                var (x, y) = (mX + (int)offset.X, mY + (int)offset.Y);
                if (Board.CurrentPuzzleGrid?.GetPositionFromLevelCoordinate(x, y) is not { } position) continue;
                (min, max) = (Vector3.Min(min, position), Vector3.Max(max, position));
                if (!Board.IsHoleTile(x, y) && !cells.Contains((x, y))) cells.Add((x, y));
            }
        mCenter = (min + max) / 2;
    }

    private void OnLayerWasLoaded(Level level) => footprint.Take([.. cells]);

    private void LeaveCells()
    {
        Board.GetEvent<LevelLayerLoadedEvent>()?.Remove(OnLayerWasLoaded);
        footprint.Free();
        cells.Clear();
    }
}
