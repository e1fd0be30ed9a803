using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Levels;

/// <summary>Something that puts pieces on the board, in the cells of its group. The fields are those of the level file.</summary>
public class LevelSpawner
{
    public int groupID;

    /// <summary>Its turn among the spawners of the group, the lowest first.</summary>
    public int priority = 1;

    private protected string Label(string kind, int? block = null) => block is null ? $"[{groupID}] {kind}" : $"[{groupID}] {kind}({block})";
}

/// <summary>A spawner that goes on during play.</summary>
public class DynamicLevelSpawner : LevelSpawner;

public sealed class ColorLevelSpawner : DynamicLevelSpawner
{
    public override string ToString() => Label("컬러블록 생성기");
}

public sealed class AssignmentLevelSpawner : DynamicLevelSpawner
{
    public bool showIcon = true;
    public int blockID;

    /// <summary>Added to its count with each piece.</summary>
    public int chargingNumber = 10;

    /// <summary>How many it makes in all, and how many may stand on the board at once.</summary>
    public int maxSpawnCount = 10, activityLimitCount = 10;

    public bool IsGoalCollectBlock() => GameTableManager.Instance.GetBlockData(blockID)?.sub == BlockSubType.GoalCollect;

    public override string ToString() => Label("지정블록 생성기", blockID);
}

public sealed class ClimbLevelSpawner : DynamicLevelSpawner
{
    /// <summary>The first wave comes with the level.</summary>
    public bool isStarted;

    public int blockID;

    /// <summary>Climbers in a wave, moves between waves, and the most climbers at once.</summary>
    public int spawnTileCount = 1, spawnTurnCount = 1, activityLimitCount = 1;

    public override string ToString() => Label("클라이밍 블록 생성기", blockID);
}

public sealed class GeneratorLevelSpawner : DynamicLevelSpawner
{
    /// <summary>The generator that it serves.</summary>
    public int blockID;

    public int maxSpawnCount = 10;

    public override string ToString() => Label("오브젝트 생성기", blockID);
}

/// <summary>Mixes the pieces of its cells when the board is built.</summary>
public sealed class RandomLevelSpawner : LevelSpawner
{
    public int mainBlockID, mainBlockCount = 1;

    /// <summary>The blocks that fill the cells that are left, in turn.</summary>
    public List<int> subBlockIDs = [];

    public override string ToString() => Label("랜덤블록 생성기", mainBlockID);
}

public sealed class ProliferationLevelSpawner : LevelSpawner
{
    public int blockID;

    /// <summary>The number of cells that it takes each time.</summary>
    public int proliferationCount = 1;

    public override string ToString() => Label("증식블록 생성기", blockID);
}

public sealed class TrainRailLevelSpawner : LevelSpawner
{
    public int itemBlockID;

    public override string ToString() => Label("레일블록 생성기", itemBlockID);
}
