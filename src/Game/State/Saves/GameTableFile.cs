using Brambello.Game.Account;
using Brambello.Game.Core.Packing;
using Brambello.Game.Net;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;

namespace Brambello.Game.State.Saves;

/// <summary>The player's state as the server has it: what a later upload is compared with.</summary>
public class GameTableFile : GameCacheFile
{
    protected const string FileName = "ptable.json";

    /// <summary>The account it belongs to, 0 for none.</summary>
    public long userKey;

    /// <summary>The server's store that has that account. Files from before stores had ids belong to number 1.</summary>
    public long storeId = 1;
    public UserCache userCache = new();
    public EventCache eventCache = new();
    public QuestCache questCache = new();
    public StageCache stageCache = new();
    public InventoryCache inventoryCache = new();

    /// <summary>Ads whose count begins anew at midnight here, and at the server's.</summary>
    public AdrewardChache adrewardLocalTimeCache = new(), adrewardServerTimeCache = new();
    public WorldCache worldCache = new();

    public GameTableFile()
    {
    }

    /// <summary>Shares the sections of another file, until it is written and read back.</summary>
    public GameTableFile(long sid, GameTableFile other)
    {
        syncId = sid;
        userCache = other.userCache;
        eventCache = other.eventCache;
        questCache = other.questCache;
        stageCache = other.stageCache;
        inventoryCache = other.inventoryCache;
        adrewardLocalTimeCache = other.adrewardLocalTimeCache;
        adrewardServerTimeCache = other.adrewardServerTimeCache;
        worldCache = other.worldCache;
        SetUserKey();
    }

    /// <summary>The server's copy. Its records are taken over as they are.</summary>
    public GameTableFile(long sid, RSCacheDownloadAllPacket response)
    {
        syncId = sid;
        userCache.user = response.user;
        userCache.attend.SetAttendCache(response.attend);
        userCache.playPass.SetPlayPassCache(response.playpass);
        inventoryCache.heart = response.heart;
        inventoryCache.gold = response.gold;
        inventoryCache.diamond = response.diamond;
        inventoryCache.pice = response.star;
        SetItemCache(response.item);
        SetPurchaseCache(response.shop);
        if (response.challenge is { } challenge)
            stageCache.challenge = challenge;
        SetQuestCache(response.quest);
        SetEventCache(response.evt);
        eventCache.beginnerPackage = response.beginner;
        adrewardLocalTimeCache.Take(response.adreward);
        adrewardServerTimeCache.Take(response.adrewardServerTime);
        SetWorldInfo(response.theme);
        SetUserKey();
    }

    public override string GetFileName() => FileName;

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Value(ref userKey);
        p.Value(ref storeId);
        p.Record(ref userCache);
        p.Record(ref eventCache);
        p.Record(ref questCache);
        p.Record(ref stageCache);
        p.Record(ref inventoryCache);
        p.Record(ref adrewardLocalTimeCache);
        p.Record(ref adrewardServerTimeCache);
        p.Record(ref worldCache);
    }

    public void SetUserKey()
    {
        if (!GameAccountManager.IsInstance())
            return;
        userKey = GameAccountManager.Instance.GetUserKey();
        storeId = GameAccountManager.Instance.LoginAccount.storeId;
    }

    public bool IsEqualUser(long key) => key == userKey;

    private void SetItemCache(ItemTabData table)
    {
        foreach (var item in table.items)
            inventoryCache.items[item.itemId] = item;
    }

    private void SetPurchaseCache(ShopTabData table)
    {
        foreach (var purchase in table.purchases)
            inventoryCache.purchases[purchase.productId] = purchase;
    }

    private void SetQuestCache(QuestTabData table)
    {
        questCache.expire = table.expire;
        foreach (var quest in table.quests)
            questCache.quests[quest.questId] = quest;
    }

    private void SetEventCache(EventTabData table)
    {
        foreach (var record in table.events)
            eventCache.events[record.eventId] = record;
    }

    private void SetWorldInfo(ThemeTabData table)
    {
        worldCache.showWorld = GameTableManager.Instance.AccountConf?.themeBasicEntry ?? 0;
        foreach (var theme in table.themes)
            worldCache.worlds[theme.theme] = new WorldData { world = theme };
    }

    /// <summary>All that the server would have of this state, in objects of its own.</summary>
    public GameTableFile Copy() => Packer.Read<GameTableFile>(this.ToSerialize());

    public virtual bool Write() => WriteFile(this);

    public GameTableFile? Overwrite() => OverwriteFile(this);

    public static GameTableFile? Read() => ReadFile<GameTableFile>(FileName);
}
