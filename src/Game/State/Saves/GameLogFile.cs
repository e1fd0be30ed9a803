using Brambello.Game.Core.Packing;
using Brambello.Game.State.Records;

namespace Brambello.Game.State.Saves;

/// <summary>The log entries that the server doesn't have yet.</summary>
public sealed class GameLogFile : GameCacheFile
{
    private const string FileName = "plogs.json";

    public List<CommonLogData> commons = [];
    public List<ShopLogData> shops = [];
    public List<TutorialLogData> Tutorials = [];
    public List<ReturnLogData> userReturns = [];
    public List<PlayLogData> newPlays = [];
    public List<MailfailLog> mailfailLogs = [];
    public List<SaveFailLog> savefailLogs = [];

    /// <summary>What animals made, one entry for each item.</summary>
    public Dictionary<int, CommonLogData> produceAcquire = [];

    protected override bool SurvivesPowerCut => false;

    public override string GetFileName() => FileName;

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Records(ref commons);
        p.Records(ref shops);
        p.Records(ref Tutorials);
        p.Records(ref userReturns);
        p.Records(ref newPlays);
        p.Records(ref mailfailLogs);
        p.Records(ref savefailLogs);
        p.Records(ref produceAcquire);
    }

    public override void Reset()
    {
        base.Reset();
        commons.Clear();
        shops.Clear();
        Tutorials.Clear();
        userReturns.Clear();
        newPlays.Clear();
        mailfailLogs.Clear();
        savefailLogs.Clear();
        produceAcquire.Clear();
    }

    public bool HasLogs() =>
        commons.Count + shops.Count + Tutorials.Count + userReturns.Count + newPlays.Count + mailfailLogs.Count + savefailLogs.Count + produceAcquire.Count > 0;

    /// <summary>The purchases with a date each, null without any.</summary>
    public ShopLogData[]? GetShopLog()
    {
        if (shops.Count == 0)
            return null;

        foreach (var shop in shops)
            if (shop.date == 0)
                shop.date = shop.pDate;
        return [.. shops];
    }

    /// <summary>The game doesn't use it yet.</summary>
    public CommonLogData[] CommonLogToArray() => [.. commons, .. produceAcquire.Values];

    public bool Write() => WriteFile(this);

    public static GameLogFile? Read() => ReadFile<GameLogFile>(FileName);
}
