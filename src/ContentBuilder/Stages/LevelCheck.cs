using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Stages;

/// <summary>Refuses levels that can't be won, or that the board can't play.</summary>
internal sealed class LevelCheck(PhaseReader phase)
{
    private const int FewestColours = 3, Widest = 9, Highest = 10;

    private Level Level => phase.Level;

    private static BlockData? Block(int index) => GameTableManager.Instance.GetBlockData(index);

    public void Run()
    {
        if (Level.width > Widest || Level.height > Highest)
            throw phase.Phase.Wrong($"a board has at most {Widest} x {Highest} cells");
        if (Level.goals.Count == 0)
            throw phase.Phase.Wrong("a phase without a goal is won at once");
        if (Level.spawners.OfType<ColorLevelSpawner>().Any() && Level.availableColors.Count < FewestColours)
            throw phase.Phase.Wrong($"a board that is refilled needs {FewestColours} colours to settle");

        foreach (var (tile, entry) in phase.Tiles)
            CheckTile(tile, entry);
        CheckSpawners();
        CheckGoals();
        if (!new StartBoard(Level).HasMove())
            throw phase.Phase.Wrong("the board begins without a possible move");
        if (new OpeningMatch(Level).Find() is var (x, y))
            throw phase.Phase.Wrong($"the board can begin with a match at {x},{y}");
    }

    private void CheckTile(LevelTile tile, Entry entry)
    {
        if (tile is ColorTile { color: var color } && color != BlockColor.Random && !Level.IsAvailableColor(color))
            throw entry.Wrong($"{color} is not among the phase's colours");
        if (tile is ColorTile { color: BlockColor.Random } && Level.availableColors.Count == 0)
            throw entry.Wrong("the phase offers no colours");
        if (Block(tile.index) is not { } block)
            return;

        if (block.sub is BlockSubType.ClimbHead or BlockSubType.ClimbTail && tile.shield > 0)
            throw entry.Wrong("climbers take one hit");
        if (tile is BucketTile bucket && Most(Block(bucket.collectBlock)?.baseID ?? 0) < Math.Max(1, bucket.collectCount))
            throw entry.Wrong("this bucket can't be filled");
        if (Rail.IsTrain(tile) && tile.group == 0)
            throw entry.Wrong("this train has no rail");
        if (block.sub == BlockSubType.MoveCollect && !CanMoveOn(tile, block))
            throw entry.Wrong($"{block.resource} has no free shelter beside its own");
        if (!block.IsMultipleSize())
            return;

        var (width, height) = block.sub == BlockSubType.PieceCollect ? (block.size![0], block.size[1]) : Footprint.SizeOf(block);
        for (int y = tile.y; y < tile.y + height; y++)
            for (int x = tile.x; x < tile.x + width; x++)
            {
                if (Level.IsHole(x, y))
                    throw entry.Wrong($"{block.resource} reaches over the edge");
                if ((x, y) != (tile.x, tile.y) && Level.GetTile(block.layer, x, y) is not null)
                    throw entry.Wrong($"{block.resource} needs {width} x {height} free cells");
            }
    }

    /// <summary>It goes from shelter to shelter, but only into one without a piece below.</summary>
    private bool CanMoveOn(LevelTile tile, BlockData block)
    {
        (int X, int Y)[] beside = [(tile.x - 1, tile.y), (tile.x + 1, tile.y), (tile.x, tile.y - 1), (tile.x, tile.y + 1)];
        return IsShelter(tile.x, tile.y) && beside.Any(cell => IsShelter(cell.X, cell.Y) && Level.GetTile(block.layer, cell.X, cell.Y) is null);

        bool IsShelter(int x, int y) => Level.GetTile(TileLayer.Upper, x, y) is { } cover && Block(cover.index)?.baseID == block.refID;
    }

    /// <summary>Pieces that only work with a spawner of their own.</summary>
    private void CheckSpawners()
    {
        foreach (var (tile, entry) in phase.Tiles)
        {
            bool served = Block(tile.index)?.sub switch
            {
                BlockSubType.Generator when IsEverlasting(tile.index) =>
                    Level.spawners.OfType<GeneratorLevelSpawner>().Any(spawner => spawner.blockID == tile.index),
                BlockSubType.Proliferation => Level.spawners.OfType<ProliferationLevelSpawner>().Any(spawner => spawner.blockID == tile.index),
                _ => true,
            };
            if (!served)
                throw entry.Wrong("this piece does nothing without its spawner");
        }

        int planned = phase.Tiles.Keys.Count(static tile => tile.IsDynamic);
        if (planned > 0 && Most(Legend.Block(phase.Phase, "rail_item").baseID) < planned)
            throw phase.Phase.Wrong($"it takes {planned} rail items to lay all rails");
    }

    /// <summary>A generator. Bosses are of the same kind, but act by themselves and can be beaten.</summary>
    private static bool IsEverlasting(int block) => Block(block) is { sub: BlockSubType.Generator, intervalTurn: 0 };

    private void CheckGoals()
    {
        var counted = new HashSet<int>();
        foreach (var (goal, entry) in phase.Goals)
        {
            if (goal.amount < 1)
                throw entry.Wrong("this goal asks for nothing");
            if (!counted.Add(goal.collect))
                throw entry.Wrong("another goal counts the same piece");
            if (Most(goal.collect) is var most && most < goal.amount)
                throw entry.Wrong($"this goal can't be met: there are {most}");
        }
    }

    /// <summary>One of the phase's colours, or a special that a match of them makes.</summary>
    private bool ComesOfColours(BlockData block) => block.type switch
    {
        BlockType.Normal => Level.IsAvailableColor(block.color),
        BlockType.Special or BlockType.Rainbow => block.genExplodeCheck == 0,
        _ => false,
    };

    /// <summary>How many pieces of a family the phase can have at most.</summary>
    private int Most(int family)
    {
        if (Level.spawners.OfType<ColorLevelSpawner>().Any() && Block(family) is { } first && ComesOfColours(first))
            return int.MaxValue;
        if (Level.spawners.OfType<ClimbLevelSpawner>().Any(spawner => Is(spawner.blockID)))
            return int.MaxValue;

        int count = 0;
        foreach (var tile in phase.Tiles.Keys)
        {
            if (Block(tile.index) is not { } block)
                continue;

            if (PhaseReader.IsOf(tile, family) && !IsEverlasting(tile.index))
                count++;
            if (!Is(block.cloneBlockID))
                continue;
            if (block.sub != BlockSubType.Wrapped)
                return int.MaxValue;
            count += block.cloneBlockCount;
        }

        foreach (var spawner in Level.spawners)
            count += spawner switch
            {
                AssignmentLevelSpawner { blockID: var id } dropped when Is(id) => dropped.maxSpawnCount,
                RandomLevelSpawner { mainBlockID: var id } mixed when Is(id) => mixed.mainBlockCount,
                RandomLevelSpawner mixed => mixed.subBlockIDs.Count(Is),
                _ => 0,
            };
        return count;

        bool Is(int id) => Block(id)?.baseID == family;
    }
}
