using System.Globalization;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.State.Records;

namespace Brambello.Game.Stage;

/// <summary>Reports stages to the server and to the analytics.</summary>
internal static class StageLogs
{
    private static CachingManager Store => CachingManager.Instance;

    public static void QueueStageLog(LogSubType subType, int stageId, long val1 = 0, long val2 = 0) => Store.Logs.AddCommonLogCache(new()
    {
        date = TimeManager.Instance.GetLogDate,
        type = (short)LogType.STAGE,
        subType = (short)subType,
        idx = stageId,
        val1 = val1,
        val2 = val2,
    });

    public static PlayLogData CreatePlayLog(short stageId, short result, int score)
    {
        var counts = LogManager.GetLogValue();
        return new()
        {
            date = TimeManager.Instance.GetCurrentServerTimeLong,
            stageId = stageId,
            result = result,
            starScore = score,
            leftCnt = counts.GetLeftCount(),
            contCnt = (short)counts.ContCnt,
            itemUsedCnt = counts.GetSkillItemUseCntConvertString(),
        };
    }

    public static void SendHeartUse(int stageId) => LogManager.Send("HeartUse", new() { ["Main"] = new(1), ["StageID"] = Text(stageId) });

    /// <summary>Reports a new player's first two stages.</summary>
    public static void SendExperience(string first, string second)
    {
        long stages = Store.GameCache.inventoryCache.heart.exp;
        if (stages is 1 or 2)
            LogManager.SendOnce(stages == 1 ? first : second);
    }

    public static LogData Text(int number) => new(TypeCode.String, number.ToString(CultureInfo.InvariantCulture));
}
