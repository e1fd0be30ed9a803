using System.Collections;
using System.Numerics;

namespace Brambello.Game.Tables;

public sealed partial class GameTableManager
{
    private const int WrappedBlocksPerFrame = 252;

    private readonly Dictionary<BlockColor, int> mBlockColors = [];
    private readonly Dictionary<BlockMatchType, List<BlockMatchData>> mBlockMatchs = [];
    private readonly Dictionary<int, List<BlockData>> mBlockRecipes = [];
    private readonly Dictionary<(BlockColor, int BaseID), int> mBlockObstacleNearColors = [];

    public IEnumerable LoadPuzzleTable()
    {
        foreach (object? frame in AddTableSync<BlockData>("block.csv"))
            yield return frame;
        LoadBlockMatchTable("block_match.csv");
        yield return null;
        LoadBlockMixhintTable("block_mix_hint.csv");
        AddTable<BlockExplodeRangeData>("block_explode_range.csv");
        foreach (object? frame in BlockDataWrapping())
            yield return frame;
        yield return null;
    }

    /// <summary>Loads the match rules, which are kept by their type alone, in the file's order.</summary>
    public bool LoadBlockMatchTable(string fileName)
    {
        mBlockMatchs.Clear();
        if (Open(fileName) is not { } text)
            return false;

        foreach (BlockMatchData row in CSVReader.Read(typeof(BlockMatchData), fileName, text).Values)
            mBlockMatchs.Listed(row.type).Add(row);
        return true;
    }

    public bool LoadBlockMixhintTable(string fileName)
    {
        AddTable<BlockMixhintData>(fileName);
        return true;
    }

    public IEnumerable BlockDataWrapping()
    {
        mBlockColors.Clear();
        mBlockRecipes.Clear();
        mBlockObstacleNearColors.Clear();

        int wrapped = 0;
        foreach (BlockData row in Rows<BlockData>())
        {
            if (row.type == BlockType.Normal)
                mBlockColors.TryAdd(row.color, row.index);
            else if (row.matching > 0 && !row.recipe.IsNullOrEmpty())
                mBlockRecipes.Listed(row.matching).Add(row);
            if (row.type == BlockType.Obstacle && row.nearExplodeMatch != BlockColor.None)
                mBlockObstacleNearColors[(row.nearExplodeMatch, row.baseID)] = row.index;

            if (++wrapped % WrappedBlocksPerFrame == 0)
                yield return null;
        }
    }

    public BlockData? GetBlockData(int index) => FindNullableData<BlockData>(index);

    /// <summary>The plain block of a colour.</summary>
    public BlockData? GetBlockDataByColor(BlockColor color) => GetBlockIndexByColor(color) is { } index ? GetBlockData(index) : null;

    public int? GetBlockIndexByColor(BlockColor color) => mBlockColors.TryGetValue(color, out int index) ? index : null;

    /// <summary>Returns the colour block without a colour of its own, which changes it after each move.</summary>
    public BlockData? GetColorChanageBlockData() => GetBlockDataByColor(BlockColor.None);

    public List<int> GetBlockIndexByType(BlockType blockType)
    {
        var indexes = new List<int>();
        foreach (BlockData row in Rows<BlockData>())
            if (row.type == blockType)
                indexes.Add(row.index);
        return indexes;
    }

    /// <summary>The obstacle of a family that a match of this colour beside it damages.</summary>
    public BlockData? GetObstacleBlockDataByNearExplodeMatchColor(BlockColor color, int baseId) =>
        mBlockObstacleNearColors.TryGetValue((color, baseId), out int index) ? GetBlockData(index) : null;

    public List<BlockMatchData>? GetBlockMatchDatas(BlockMatchType matchType) => mBlockMatchs.GetValueOrDefault(matchType);

    public BlockMatchData? GetSwapMatchData() => GetBlockMatchDatas(BlockMatchType.Swap) is [var first, ..] ? first : null;

    /// <summary>
    /// The rule that a match of this shape meets: the highest priority, of equals the last.
    /// Where it meets none, that is a rule of priority -1.
    /// </summary>
    public BlockMatchData? GetMatchData(BlockMatchType matchType, int[]? matchCounts)
    {
        if (matchCounts is not [int row, int column, ..] || GetBlockMatchDatas(matchType) is not { } rules)
            return null;

        var best = new BlockMatchData(priority: -1);
        foreach (var rule in rules)
        {
            if (rule.coordinate is not [int leastRow, int leastColumn, ..])
                continue;

            bool meets = matchType switch
            {
                BlockMatchType.Swap => row >= leastRow || column >= leastColumn,
                BlockMatchType.Horizontal => row >= leastRow,
                BlockMatchType.Vertical => column >= leastColumn,
                BlockMatchType.TShape or BlockMatchType.LShape or BlockMatchType.Square => row >= leastRow && column >= leastColumn,
                _ => false,
            };
            if (meets && rule.priority >= best.priority)
                best = rule;
        }

        return best;
    }

    /// <summary>The block that a match makes: the first of its rule whose recipe the matched blocks hold.</summary>
    public BlockData? GetMatchBlockData(int matchIndex, List<int> tileIndies)
    {
        if (!mBlockRecipes.TryGetValue(matchIndex, out var blocks))
            return null;

        foreach (var block in blocks)
            if (block.recipe![0] <= 0 || Holds(tileIndies, block.recipe))
                return block;
        return null;
    }

    private static bool Holds(List<int> tiles, int[] recipe)
    {
        var left = new List<int>(tiles);
        return recipe.All(left.Remove);
    }

    public BlockMixhintData? GetMixhintData(int mixA, int mixB)
    {
        foreach (BlockMixhintData row in Rows<BlockMixhintData>())
            if (row.mixA == mixA && row.mixB == mixB)
                return row;
        return null;
    }

    /// <summary>Whether a blast covers its own cell alone.</summary>
    public bool IsSelfExplodeRange(int explodeRangeIndex) => FindData<BlockExplodeRangeData>(explodeRangeIndex, out var range)
        && (range.coordinate1 ?? [], range.coordinate2 ?? []) switch
        {
            ([var area], []) => area == new Vector4(0, 1, 0, 1),
            ([], [var cell]) => cell == Vector2.Zero,
            _ => false,
        };

    public ComplimentType GetComplimentTypeByCount(int consecutiveCount)
    {
        if (consecutiveCount <= 0 || SystemConf?.complimentComboCounts is not { Length: >= 4 } counts)
            return ComplimentType.None;

        for (var grade = ComplimentType.Awesome; grade > ComplimentType.None; grade--)
            if (consecutiveCount >= counts[(int)grade - 1])
                return grade;
        return ComplimentType.None;
    }

    public int GetComplimentTypeByScore(ComplimentType type) =>
        SystemConf?.complimentComboScores is { } scores && scores.IsInOfRange((int)type - 1) ? scores[(int)type - 1] : 0;

    /// <summary>How many blocks a rainbow turns into specials.</summary>
    public int RainbowSpecialBlocksSwapingCount(int totalCount)
    {
        if (totalCount <= 0)
            return 0;

        float ratio = SystemConf is { rainbowSpecialBlocksRatio: > 0 } r ? r.rainbowSpecialBlocksRatio : 0.2f;
        int most = SystemConf is { rainbowSpecialBlocksCount: > 0 } c ? c.rainbowSpecialBlocksCount : 7;
        return Math.Clamp((int)MathF.Round(ratio * totalCount, MidpointRounding.AwayFromZero), 1, most);
    }

    /// <summary>The special that a rainbow makes of blocks, given the one it was swapped with.</summary>
    public int RainbowSpecialBlocksRandomMatch(int blockID)
    {
        int[]? specials = SystemConf?.rainbowSpecialBlocksMatchs;
        if (specials.IsNullOrEmpty() || (blockID != 0 && !specials.Contains(blockID)))
            return blockID;
        return specials.GetRandomItem();
    }

    /// <summary>Returns the weight that a helpful colour gains when a stage was lost several times in a row.</summary>
    public int GetContsDefeatsBonusProb(int defeatCount)
    {
        if (SystemConf is not { contsDefeatsBonusProb: [int step, int most, ..] } conf || defeatCount < conf.contsDefeatsCntRange)
            return 0;
        int steps = (defeatCount - conf.contsDefeatsCntRange) / Math.Max(conf.contsDefeatsCnt, 1) + 1;
        return Math.Min(step * steps, most);
    }
}
