using Brambello.Engine.Hosting;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Puzzle.Pieces.Trains;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>
/// Chooses what missiles and items hit, so that it helps the goals most: climbers, then what unfinished goals collect or what lies over it,
/// the fewest hits first, then obstacles, then the way down for blocks that must sink, and colour blocks last.
/// </summary>
public sealed class MissionBlockGuide
{
    private const int Unreachable = -1;

    /// <summary>Added to the hits that it takes: the further a hit is from its goal, the later it comes.</summary>
    private const int Covered = 10, WayDown = 20, WayDownAside = 30, WayDownThroughColours = 40;

    private readonly List<Tile> mTargetList = [];
    private PuzzleBoard board = null!;
    private int count;

    /// <summary>Returns as many pieces as asked for, or all that can be hit.</summary>
    public List<Tile> FoundTargetBlock(PuzzleBoard board, int count)
    {
        (this.board, this.count) = (board, count);
        mTargetList.Clear();
        _ = Take(GetClimbObstacleBlock()) || Take(GetCollectableBlock()) || Take(GetRandomObstacleBlock())
            || Take(GetRandomGoalCollect()) || Take(GetRandomColorBlock());
        return mTargetList;
    }

    /// <summary>Whether an attack can hit the piece now, with at most a matching cover above it.</summary>
    public static bool AvaliaveTargetTile(Tile? tile)
    {
        if (!IsFree(tile))
            return false;

        var top = tile!.GetExistUpperTile(true, false);
        return tile.LayerType switch
        {
            TileLayer.Upper => true,
            TileLayer.Center when tile is TrainBlock train && !train.FirstTrain().IsMoveableNextRail() => false,
            TileLayer.Center when tile is ManualColorTransformBlock egg && !egg.IsMissileBombTarget() => false,
            TileLayer.Center => top is null || (top.TileData.matchCheck == 1 && IsFree(top)),
            TileLayer.Lower =>
                top is { LayerType: TileLayer.Center } && IsFree(top) && top.GetBlockType() is BlockType.Normal or BlockType.Special or BlockType.Rainbow,
            _ => false,
        };
    }

    /// <summary>Whether nothing else has chosen the piece yet.</summary>
    private static bool IsFree(Tile? tile) => tile.GetAvailableTile()?.HasFlag(TileFlags.Matching | TileFlags.ExplodeLocked) == false;

    /// <summary>Takes the pieces with the lowest cost first, and equals in random order. Returns true when there are enough.</summary>
    private bool Take(IEnumerable<(int Cost, Tile Tile)> found)
    {
        foreach (var (_, tile) in found.OrderBy(static one => one.Cost).ThenBy(static _ => RandomSource.Instance.Next(0, int.MaxValue)))
        {
            if (mTargetList.Count >= count)
                break;
            mTargetList.AddIfNotContains(tile);
        }

        return mTargetList.Count >= count;
    }

    private IEnumerable<(int, Tile)> GetClimbObstacleBlock() =>
        from tile in board.GetLayer(TileLayer.Upper) ?? []
        where IsFree(tile) && tile.HasFlag(TileFlags.Destructable) && tile.GetBlockType() == BlockType.Obstacle
            && tile.GetBlockSubType() == BlockSubType.ClimbHead
        select (0, tile);

    private List<(int, Tile)> GetCollectableBlock()
    {
        List<(int, Tile)> found = [], below = [];
        foreach (var tile in GoalTiles())
        {
            if (tile.GetBlockSubType() == BlockSubType.PieceCollect)
            {
                foreach (var (x, y) in BlastArea.Around(board, tile.mX, tile.mY, tile.TileData.explodeRange))
                    AddHiding(found, x, y);
                continue;
            }

            if (tile.GetBlockSubType() == BlockSubType.ColorExplode
                && (board.GetCenterTile(tile.mX, tile.mY).GetMatchBlockColor() is var color
                    && (color == BlockColor.None || !tile.IsOverlapExplode(color))))
                continue;
            if (AddWithCover(found, tile) || tile.GetBlockSubType() != BlockSubType.GoalCollect)
                continue;
            if (AddTop(below, tile.mX, tile.mY + 1, WayDownAside, BlockType.Obstacle))
                found.Add(below.GetRandomItem());
        }

        return found;
    }

    private IEnumerable<(int, Tile)> GetRandomObstacleBlock() =>
        from tile in TopTiles()
        where tile.HasFlag(TileFlags.Destructable) && tile.GetBlockType() == BlockType.Obstacle && AvaliaveTargetTile(tile)
            && !(tile.IsGroupTile() && tile.GetTransitionRemainStep() == 0)
        select (0, tile);

    private List<(int, Tile)> GetRandomGoalCollect()
    {
        var found = new List<(int, Tile)>();
        foreach (var tile in GoalTiles())
        {
            if (tile.GetBlockSubType() != BlockSubType.GoalCollect || AddTop(found, tile.mX, tile.mY + 1, WayDown, null))
                continue;

            var aside = new List<(int, Tile)>();
            foreach (var (type, cost) in ((BlockType, int)[])[(BlockType.Obstacle, WayDownAside), (BlockType.Normal, WayDownThroughColours)])
            {
                if (aside.Count > 0)
                    break;
                AddTop(aside, tile.mX + 1, tile.mY + 1, cost, type);
                AddTop(aside, tile.mX - 1, tile.mY + 1, cost, type);
            }

            if (aside.Count > 0)
                found.Add(aside.GetRandomItem());
        }

        return found;
    }

    private IEnumerable<(int, Tile)> GetRandomColorBlock() =>
        from tile in board.CenterLayer ?? []
        where tile.GetMatchBlockColor() != BlockColor.None && AvaliaveTargetTile(tile)
        let target = CheckUpperTile(tile)
        where target is not null
        select (0, target);

    /// <summary>Returns what is hit in place of a colour block: itself, or a cover that can't break. Returns null when neither can be hit.</summary>
    private Tile? CheckUpperTile(Tile tile)
    {
        if (board.GetTile(TileLayer.Upper, tile.mX, tile.mY).GetAvailableTile() is not { } cover || cover.IsOpenLock())
            return tile;
        return !cover.HasFlag(TileFlags.Destructable) && AvaliaveTargetTile(cover) ? cover : null;
    }

    /// <summary>Lists what the unfinished goals of the phase collect.</summary>
    private IEnumerable<Tile> GoalTiles()
    {
        List<CollectBlockGoal>? goals = null;
        if (board.CurrentGameState?.TryGoalCollectBlocks(out goals, true) != true)
            return [];
        return goals!.SelectMany(goal => board.CollectTilesByID(goal.collect, goal.isBase)).Where(IsFree);
    }

    private IEnumerable<Tile> TopTiles()
    {
        var (width, height) = (board.CurrentLevel?.width ?? 0, board.CurrentLevel?.height ?? 0);
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
                if (board.GetTopLayerTile(x, y) is { } tile)
                    yield return tile;
    }

    /// <summary>Adds the piece itself, or what lies on top of it.</summary>
    private static bool AddWithCover(List<(int, Tile)> found, Tile tile)
    {
        int cost = GetExplodeCostRecursive(tile, 0, isFirst: true);
        if (cost == Unreachable)
            return false;

        var top = tile.GetExistUpperTile(true, false);
        if (top.IsOpenLock())
            top = null;
        if (!AvaliaveTargetTile(top ?? tile) || (top is null && !tile.HasFlag(TileFlags.Destructable)))
            return false;
        found.Add(top is null ? (cost, tile) : (cost + Covered, top));
        return true;
    }

    /// <summary>Adds the top piece of a cell, where something hides a piece of the lowest layer.</summary>
    private void AddHiding(List<(int, Tile)> found, int x, int y)
    {
        if (board.GetTopLayerTile(x, y) is not { } top || !top.HasFlag(TileFlags.Destructable) || !AvaliaveTargetTile(top))
            return;

        int cost = GetExplodeCostRecursive(board.GetTile(TileLayer.Lower, x, y).GetAvailableTile(), Covered);
        if (cost != Unreachable)
            found.Add((cost, top));
    }

    /// <param name="type">Only such pieces, and only those that can break.</param>
    private bool AddTop(List<(int, Tile)> found, int x, int y, int baseCost, BlockType? type)
    {
        if (board.GetTopLayerTile(x, y) is not { } top || !AvaliaveTargetTile(top) || (type is not null && top.GetBlockType() != type))
            return false;

        int cost = GetExplodeCostRecursive(top, baseCost);
        if (cost != Unreachable)
            found.Add((cost, top));
        return cost != Unreachable;
    }

    /// <summary>Counts the hits that a piece and all that covers it take together.</summary>
    /// <param name="isFirst">The piece that is wanted: it need not break, and open locks don't cover it.</param>
    private static int GetExplodeCostRecursive(Tile? tile, int cost, bool isFirst = false)
    {
        if (tile is null || (!isFirst && !tile.HasFlag(TileFlags.Destructable)))
            return Unreachable;
        if (tile is SpecialBlock)
            return Unreachable;
        if (tile is TrainBlock train && !train.FirstTrain().IsMoveableNextRail())
            return Unreachable;
        if (tile.IsGroupTile() && !tile.HasFlag(TileFlags.GroupMember))
            return Unreachable;

        cost += tile.GetHitCount() + 1;
        if (tile.GetExistUpperTile(false, isFirst) is { } cover)
            return GetExplodeCostRecursive(cover, cost);
        return tile.GetBlockSubType() == BlockSubType.Generator ? 0 : cost;
    }
}
