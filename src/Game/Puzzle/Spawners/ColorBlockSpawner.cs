using System.Globalization;
using Brambello.Engine.Hosting;
using Brambello.Game.Core.Logs;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Spawners;

/// <summary>Fills its cells with colour blocks. After some defeats in a row it favours one colour.</summary>
public sealed class ColorBlockSpawner(PuzzleBoard board) : DynamicBlockSpawner(board)
{
    /// <summary>Colours with their weights, in the order in which they are drawn.</summary>
    private readonly List<KeyValuePair<BlockColor, int>> mAvailableProbs = [];

    private int mAvailableTotalProb;
    private EventBlockCollectTable? mCollectEventData;

    public override bool IsAvailable() => true;

    public override void Initialize(Level level, LevelSpawner spawner, int index)
    {
        if (CurrentBoard.IsValidCollectEvent())
            mCollectEventData = GameTableManager.Instance.FindNullableData<EventBlockCollectTable>(CurrentBoard.CurrentCollectEventId);
        mAvailableProbs.AddRange(level.availableProbs);
        mAvailableTotalProb = mAvailableProbs.Sum(static entry => entry.Value);
        if (mAvailableProbs.Count > 0)
            Favour(PuzzleServices.Instance.ConsecutiveDefeats);
        base.Initialize(level, spawner, index);
    }

    /// <summary>Gives a bonus to one of the colours that weigh as much as the first, and sorts the heaviest to the front.</summary>
    private void Favour(int defeats)
    {
        int bonus = GameTableManager.Instance.GetContsDefeatsBonusProb(defeats);
        if (bonus <= 0)
            return;

        var alike = mAvailableProbs.FindAll(entry => entry.Value == mAvailableProbs[0].Value);
        var (color, weight) = alike.GetRandomItem();
        mAvailableProbs[mAvailableProbs.FindIndex(entry => entry.Key == color)] = new(color, weight + bonus);
        mAvailableTotalProb += bonus;
        mAvailableProbs.Reverse();
        KeyValuePair<BlockColor, int>[] sorted = [.. mAvailableProbs.OrderByDescending(static entry => entry.Value)];
        mAvailableProbs.Clear();
        mAvailableProbs.AddRange(sorted);
        DLogger.Log(string.Create(CultureInfo.InvariantCulture,
            $"<color=green> >>> 연패보정 확률 적용됨[연패:{defeats}][확률:{color}({weight + bonus}%(+{bonus}))]</color>"));
    }

    public BlockColor ChoiceRandomColor()
    {
        var color = ChoiceColor(RandomSource.Instance.Between(0, 1));
        PuzzleServices.Instance.CountRandomColor(color);
        return color;
    }

    /// <summary>Returns the colour for a random number from 0 to 1.</summary>
    internal BlockColor ChoiceColor(float drawn)
    {
        if (mAvailableProbs.Count == 0)
            return mCurrentLevel.availableColors.GetRandomItem();

        int at = (int)MathF.Round(drawn * mAvailableTotalProb);
        foreach (var (color, weight) in mAvailableProbs)
        {
            if (at < weight)
                return color;
            at -= weight;
        }

        return mAvailableProbs[^1].Key;
    }

    public override bool CreateTiles()
    {
        bool created = false;
        foreach (int cell in GetGroupRanges(GetGroupID()) ?? [])
        {
            if (FindFree(cell) is not var (x, y))
                continue;
            if (CurrentBoard.CreateTileFromColor(x, y, group: 0, shield: 0, ChoiceRandomColor(), usePool: true) is not { } tile)
                continue;

            CurrentBoard.MoveTileToCreatePosition(tile);
            CurrentBoard.SetCenterTile(tile, x, y, coordinate: true);
            SetCollectEventBlock(tile as ColorBlock);
            created = true;
        }

        return created;
    }

    /// <summary>Gives the block the mark of a live event, as often as the event wants.</summary>
    private void SetCollectEventBlock(ColorBlock? block)
    {
        if (block is null || mCollectEventData is not { } row || !CurrentBoard.IsValidCollectEvent() || CurrentBoard.IsStageEnd())
            return;
        if (row.blockColors?.Contains(block.GetBlockSubType()) == true && RandomSource.Instance.Between(0, 1) <= row.spawnRate)
            block.OnEnableCollectEvent(row.index, row.eventSprite);
    }
}
