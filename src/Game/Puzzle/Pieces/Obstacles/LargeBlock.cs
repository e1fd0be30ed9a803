using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>An obstacle of 2 x 2 cells, its own the top left one. It is found and hit in each of them.</summary>
public abstract class LargeBlock : ObstacleBlock
{
    /// <summary>The effects that show an explosion lock on its other cells.</summary>
    private readonly List<Node> mRangeExplodeLockedEffects = [];

    protected LargeBlock() => Footprint = new(this);

    protected Footprint Footprint { get; }

    /// <summary>Whether it covers this cell.</summary>
    public bool InnerCoord(int x, int y) => Footprint.Contains(x, y);

    protected override void EnterService()
    {
        base.EnterService();
        Listen(Board.GetEvent<LevelLayerLoadedEvent>(), OnLayerWasLoaded);
    }

    public override void SetPosition(Vector3 position)
    {
        float half = Board.GetTileSize() / 2;
        base.SetPosition(position + new Vector3(half, -half, 0));
    }

    public override void ExplodeLocked()
    {
        if (!HasFlag(TileFlags.ExplodeLocked))
            foreach (int cell in Footprint.Cells)
                if (cell != GetCoord())
                    MarkLocked(cell);
        base.ExplodeLocked();
    }

    public override void ExplodeUnlocked()
    {
        foreach (var mark in mRangeExplodeLockedEffects)
            mark.ReturnOrDestroy();
        mRangeExplodeLockedEffects.Clear();
        base.ExplodeUnlocked();
    }

    /// <summary>Takes its other cells, once every piece of the board has its own one.</summary>
    protected virtual void OnLayerWasLoaded(Level level) => Footprint.TakeCorners();

    protected override void LeaveService()
    {
        Footprint.Free();
        base.LeaveService();
    }

    private void MarkLocked(int cell)
    {
        if (Board.PlayTileEffect(BoardEffects.BlockExplosionLocked, null, autoKill: false, soundPlay: true) is not { } mark)
            return;
        mark.Position = Board.CurrentPuzzleGrid?.GetTilePos(cell) ?? Node.Position;
        mRangeExplodeLockedEffects.Add(mark);
    }
}
