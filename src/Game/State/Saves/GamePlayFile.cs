using Brambello.Game.Core.Packing;
using Brambello.Game.Net;
using Brambello.Game.State.Sections;

namespace Brambello.Game.State.Saves;

/// <summary>The player's present state, which every gain and spend changes.</summary>
public sealed class GamePlayFile : GameTableFile
{
    private new const string FileName = "pinfo.json";

    /// <summary>The sync id of the server's copy that this state has grown from, 0 for none. Unlike its own id, play doesn't change it.</summary>
    public long baseId;

    /// <summary>The player has asked the server to end the account, and may not have heard that it did.</summary>
    public bool isWithdrawing;
    public PlayGameInfoCache playGameInfoCache = new();
    public MailCache mailCache = new();
    public FriendCache friendCache = new();
    public FriendRecommendCache friendRecommendCache = new();

    public GamePlayFile()
    {
    }

    public GamePlayFile(long sid, RSCacheDownloadAllPacket response) : base(sid, response)
    {
        stageCache.final = response.star.finalStage;
        stageCache.rewardedStage = response.star.rewardedStage;
    }

    /// <summary>Something changed since the last write.</summary>
    public bool IsDirty { get; private set; }

    protected override bool KeepsEarlier => true;

    public override string GetFileName() => FileName;

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Value(ref baseId);
        p.Value(ref isWithdrawing);
        p.Record(ref playGameInfoCache);
        p.Record(ref mailCache);
        p.Record(ref friendCache);
        p.Record(ref friendRecommendCache);
    }

    public void SetDirty(bool dirty) => IsDirty = dirty;

    public bool IsBasedOn(GameTableFile synced) => (storeId, userKey, baseId) == (synced.storeId, synced.userKey, synced.syncId);

    public void SetBase(GameTableFile synced) => (storeId, userKey, baseId) = (synced.storeId, synced.userKey, synced.syncId);

    /// <summary>Whether nothing was won yet, and the server has no copy.</summary>
    public override bool Invalide() => stageCache.final <= 0 && inventoryCache.pice.finalStage <= 0 && syncId <= 0;

    public override bool Write()
    {
        IsDirty = false;
        return WriteFile(this);
    }

    /// <inheritdoc cref="GameCacheFile.WriteCopy"/>
    internal bool WriteCopy(string name) => WriteCopy(this, name);

    public static new GamePlayFile? Read() => ReadFile<GamePlayFile>(FileName);

    /// <summary>The present state as far as the server has it: a copy of its own.</summary>
    public static GamePlayFile? ReadSynced() => ReadFile<GamePlayFile>(GameTableFile.FileName);

    /// <summary>Whether somebody has played here before.</summary>
    public static bool IsExistCache() => IsExistCache(FileName);
}
