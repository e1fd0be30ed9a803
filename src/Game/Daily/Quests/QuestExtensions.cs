using System.Globalization;
using Brambello.Game.Tables;

namespace Brambello.Game.Daily.Quests;

/// <summary>The texts of a quest's row.</summary>
public static class QuestExtensions
{
    /// <summary>The values of <c>targetType</c>, which say what a row's target is.</summary>
    private const int Number = 0, Block = 2, Item = 3, ShiftedNumber = 4, Stage = 5;

    private const int Shift = 88000;

    public static string GetTargetName(this QuestBaseTable row) => row.targetType switch
    {
        Number => Decimal(row.target),
        Block when GameTableManager.GetData<BlockData>(row.target, out var block) => GameTableManager.GetText(block.name),
        Item when GameTableManager.GetData<ItemTable>(row.target, out var item) => GameTableManager.GetText(item.name),
        ShiftedNumber => Decimal(row.target - Shift),
        Stage => Decimal(GameTableManager.ConvertStageNum(row.target)),
        _ => "",
    };

    /// <summary>In the row's text {0} is the target, {1} the goal and {2} the count so far.</summary>
    public static string GetDescription(this QuestBaseTable row, long count) => GameTableManager.GetText(row.desc)
        .Replace("{0}", row.GetTargetName())
        .Replace("{1}", Decimal(row.require))
        .Replace("{2}", Decimal(count));

    private static string Decimal(long number) => number.ToString(CultureInfo.InvariantCulture);
}
