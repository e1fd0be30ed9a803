using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Finds uncovered blocks that have reached a goal post.</summary>
public sealed class GoalBlockCollector(PuzzleBoard board) : TileCollector(board)
{
    public override List<Tile> Collect(bool completed)
    {
        var found = new List<Tile>();
        if (mCurrentBoard.CurrentLevel is not { } level)
            return found;

        if (level.goalposts.Count > 0)
            foreach (int cell in level.goalposts)
                Add(cell % level.width, cell / level.width);
        else
            for (int x = 0; x < level.width; x++)
                Add(x, level.height - 1);
        return found;

        void Add(int x, int y)
        {
            if (mCurrentBoard.GetCenterAvailableTile(x, y) is { } tile && tile.GetBlockSubType() == BlockSubType.GoalCollect && !tile.IsExistUpperTile(false))
                found.Add(tile);
        }
    }
}

/// <summary>Finds pieces whose area is uncovered.</summary>
public sealed class PieceBlockCollector(PuzzleBoard board) : TileCollector(board)
{
    public override List<Tile> Collect(bool completed)
    {
        var found = new List<Tile>();
        foreach (var tile in mCurrentBoard.GetLayer(TileLayer.Lowest) ?? [])
            if (tile.GetAvailableTile() is PieceCollectBlock piece && piece.IsCollectCompleted())
                found.Add(piece);
        return found;
    }
}

/// <summary>Finds blocks that hide in obstacles, and moves each of them to another obstacle beside its own every few moves.</summary>
public sealed class MoveBlockCollector(PuzzleBoard board) : TileCollector(board)
{
    private int mMovableCyclicTurn = 1, mCumulativeTurnCount;

    public override void AddListeners()
    {
        mCurrentBoard.GetEvent<LevelLoadedEvent>()?.Add(OnLevelLoaded);
        mCurrentBoard.GetEvent<LevelRearrangePostEvent>()?.Add(OnSettled);
    }

    /// <param name="completed">Whether to find the blocks that are free, or those that still hide.</param>
    public override List<Tile> Collect(bool completed)
    {
        var found = new List<Tile>();
        foreach (var tile in mCurrentBoard.CenterLayer ?? [])
            if (tile.GetAvailableTile() is MoveCollectBlock block && block.IsCollectCompleted() == completed)
                found.Add(block);
        return found;
    }

    public override bool Resolve()
    {
        var hidden = Collect(completed: false);
        if (hidden.Count == 0)
            return false;

        var clusters = Cluster(new EqualBlockCollector(mCurrentBoard, hidden[0].RefID, isBaseBlock: true).Collect(completed: true));
        if (clusters.Count == 0)
            return false;

        var free = clusters.ConvertAll(static cluster => new List<ObstacleBlock>(cluster));
        foreach (var block in hidden)
            if (mCurrentBoard.GetTile(TileLayer.Upper, block.mX, block.mY).GetAvailableTile() is ObstacleBlock shelter)
                MoveOn((MoveCollectBlock)block, shelter, clusters, free);
        return true;
    }

    private static void MoveOn(MoveCollectBlock block, ObstacleBlock shelter, List<List<ObstacleBlock>> clusters, List<List<ObstacleBlock>> free)
    {
        for (int i = 0; i < clusters.Count; i++)
        {
            if (!clusters[i].Contains(shelter))
                continue;
            if (free[i].Count == 0)
                return;

            var next = free[i].GetRandomItem()!;
            if (!block.MoveObstacleInside(next))
                continue;
            free[i].Remove(next);
            return;
        }
    }

    /// <summary>Groups obstacles that lie together. Each one is only compared with the cluster that was made last.</summary>
    private List<List<ObstacleBlock>> Cluster(List<Tile> obstacles)
    {
        var clusters = new List<List<ObstacleBlock>>();
        foreach (var tile in obstacles)
        {
            if (tile is not ObstacleBlock obstacle)
                continue;

            ObstacleBlock?[] beside = [Beside(obstacle, -1, 0), Beside(obstacle, 1, 0), Beside(obstacle, 0, -1), Beside(obstacle, 0, 1)];
            if (clusters.Count == 0 || !beside.Any(one => one is not null && clusters[^1].Contains(one)))
                clusters.Add([]);
            clusters[^1].AddIfNotContains(obstacle);
            foreach (var one in beside)
                clusters[^1].AddIfNotContains(one);
        }

        return clusters;
    }

    private ObstacleBlock? Beside(ObstacleBlock tile, int dx, int dy) =>
        mCurrentBoard.GetTile(tile.LayerType, tile.mX + dx, tile.mY + dy).GetAvailableTile() as ObstacleBlock;

    private void OnLevelLoaded(Level level)
    {
        mCumulativeTurnCount = 0;
        mMovableCyclicTurn = Math.Max(1, Collect(completed: false).FirstOrDefault()?.TileData.intervalTurn ?? 1);
    }

    private void OnSettled(bool isPerformMove)
    {
        if (!isPerformMove || ++mCumulativeTurnCount < mMovableCyclicTurn)
            return;
        Resolve();
        mCumulativeTurnCount = 0;
    }
}

/// <summary>Finds blocks that grow back. The game doesn't use it yet.</summary>
public sealed class RecoveryBlockCollector(PuzzleBoard board) : TileCollector(board)
{
    public override List<Tile> Collect(bool completed) =>
        [.. (mCurrentBoard.CenterLayer ?? []).OfType<Tile>().Where(static tile => tile.GetBlockSubType() == BlockSubType.RecoveryStep)];
}

/// <summary>Finds colour blocks that carry the mark of a live event.</summary>
public sealed class EventBlockCollector(PuzzleBoard board) : TileCollector(board)
{
    public override List<Tile> Collect(bool completed) =>
        [.. (mCurrentBoard.CenterLayer ?? []).OfType<ColorBlock>().Where(static block => block.IsAvailable() && block.IsValidCollectEvent())];
}
