using Brambello.Game.Net;
using Brambello.Game.Tables;

namespace Brambello.Game.Core.Logs;

/// <summary>Reports what players do, in builds that real players play, and counts what happens in a stage.</summary>
public sealed class LogManager : Singleton<LogManager>
{
    private readonly LogValue mValue = new();
    private readonly LogSender mSender = new();

    public void Initialize()
    {
        mValue.Initialize();
        mSender.Initialize();
    }

    public static bool IsSendLog() => GameConfiguration.IsProductionEnv;

    public static LogValue GetLogValue() => Instance.mValue;

    public static void Send(string eventName, Dictionary<string, LogData>? valueDic = null)
    {
        if (IsSendLog())
            Instance.mSender.Send(eventName, valueDic ?? []);
    }

    /// <summary>Reports a step of a new player's first sessions, once for each installation.</summary>
    public static void SendOnce(string eventName, Dictionary<string, LogData>? valueDic = null)
    {
        bool isNewUser = LocalPrefs.GetBoolFromKey(LocalPrefs.PREFS_NEW_USER, defaultValue: false);
        bool isSent = LocalPrefs.GetBoolFromKey(eventName, defaultValue: false);
        if (!isNewUser || isSent)
            return;
        Send(eventName, valueDic);
        LocalPrefs.SetBoolFromKey(eventName, true);
    }

    public static void RewardItemLogSend(RewardItem item, string parmName)
    {
        if (GameTableManager.IsContainsData<ItemTable>(item.itemId))
            EventGoodsLogSend(item.itemId, item.quantity, parmName);
    }

    /// <summary>Reports hearts and gold that the player got; other goods are not reported.</summary>
    public static void EventGoodsLogSend(int itemid, int quantity, string parmName)
    {
        if (quantity <= 0 || (GoodsType)itemid is not (GoodsType.Heart or GoodsType.Gold))
            return;
        Send(itemid == (int)GoodsType.Heart ? "HeartGet" : "GoldGet", new() { [parmName] = new LogData(quantity) });
    }
}
