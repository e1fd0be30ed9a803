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

    /// <summary>Holds the very sections of another file, until it is written and read back.</summary>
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
        userCache.attend.Take(response.attend);
        userCache.playPass.Take(response.playpass);
        inventoryCache.heart = response.heart;
        inventoryCache.gold = response.gold;
        inventoryCache.diamond = response.diamond;
        inventoryCache.pice = response.star;
        foreach (var item in response.item.items) inventoryCache.items[item.itemId] = item;
        foreach (var purchase in response.shop.purchases) inventoryCache.purchases[purchase.productId] = purchase;
        if (response.challenge is { } challenge) stageCache.challenge = challenge;
        questCache.expire = response.quest.expire;
        foreach (var quest in response.quest.quests) questCache.quests[quest.questId] = quest;
        foreach (var record in response.evt.events) eventCache.events[record.eventId] = record;
        eventCache.beginnerPackage = response.beginner;
        adrewardLocalTimeCache.Take(response.adreward);
        adrewardServerTimeCache.Take(response.adrewardServerTime);
        worldCache.showWorld = GameTableManager.Instance.AccountConf?.themeBasicEntry ?? 0;
        foreach (var theme in response.theme.themes) worldCache.worlds[theme.theme] = new WorldData { world = theme };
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
        if (!GameAccountManager.IsInstance()) return;
        userKey = GameAccountManager.Instance.GetUserKey();
        storeId = GameAccountManager.Instance.LoginAccount.storeId;
    }

    public bool IsEqualUser(long key) => key == userKey;

    /// <summary>All that the server would have of this state, in objects of its own.</summary>
    public GameTableFile Copy() => Packer.Read<GameTableFile>(this.ToSerialize());

    public virtual bool Write() => WriteFile(this);

    public GameTableFile? Overwrite() => OverwriteFile(this);

    public static GameTableFile? Read() => ReadFile<GameTableFile>(FileName);
}
