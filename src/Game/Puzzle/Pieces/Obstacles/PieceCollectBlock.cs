using System.Numerics;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>Lies below an area of the board, and is collected when nothing hides the area any more. Its row in the table of ranges is its shape.</summary>
public sealed class PieceCollectBlock : ObstacleBlock
{
    private readonly Footprint footprint;

    /// <summary>The middle of its area in the world.</summary>
    private Vector3 mCenter;

    public PieceCollectBlock() => footprint = new(this);

    /// <summary>The cells of its area, without holes.</summary>
    public List<int> CollectRanges { get; } = [];

    public bool IsCollectCompleted() => CollectRanges.TrueForAll(IsUncovered);

    public bool IsCollectInRange(int tileIndex) => CollectRanges.Contains(tileIndex);

    protected override void EnterService()
    {
        base.EnterService();
        InitCollectRanges();
        Listen(Board.GetEvent<LevelLayerLoadedEvent>(), OnLayerWasLoaded);
    }

    public override void SetPosition(Vector3 position) => base.SetPosition(mCenter with { Z = position.Z });

    protected override void LeaveService()
    {
        RemoveCollectTileRefs();
        base.LeaveService();
    }

    /// <summary>Gives its area back to the board.</summary>
    private void RemoveCollectTileRefs()
    {
        footprint.Free();
        CollectRanges.Clear();
    }

    private void InitCollectRanges()
    {
        var min = Board.CurrentPuzzleGrid?.GetPositionFromLevelCoordinate(mX, mY) ?? Vector3.Zero;
        var max = min;
        if (GameTableManager.Instance.FindData<BlockExplodeRangeData>(TileData.explodeRange, out var range))
            foreach (var offset in range.coordinate2 ?? [])
            {
                var (x, y) = (mX + (int)offset.X, mY + (int)offset.Y);
                if (Board.CurrentPuzzleGrid?.GetPositionFromLevelCoordinate(x, y) is not { } position)
                    continue;

                (min, max) = (Vector3.Min(min, position), Vector3.Max(max, position));
                if (!Board.IsHoleTile(x, y))
                    CollectRanges.AddIfNotContains(Board.CurrentLevel!.GetCoord(x, y));
            }

        mCenter = (min + max) / 2;
    }

    private void OnLayerWasLoaded(Level level) => footprint.Take([.. CollectRanges.Select(cell => level.GetCoordToXY(cell)!.Value)]);

    private bool IsUncovered(int cell) =>
        Board.CurrentLevel?.GetCoordToXY(cell) is var (x, y) && Board.IsEmptyTile(TileLayer.Lower, x, y, available: false);
}
