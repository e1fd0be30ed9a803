using Brambello.Game.Net;
using Brambello.Game.State.Records;
using Brambello.Game.State.Saves;
using Brambello.Game.State.Sections;

namespace Brambello.Game.State.Sync;

/// <summary>A state in the form in which the server has it. The records are the state's own, not copies.</summary>
internal static class FullUpload
{
    public static RQCacheUploadAllPacket Of(GameTableFile state) => new()
    {
        heart = state.inventoryCache.heart,
        gold = state.inventoryCache.gold,
        diamond = state.inventoryCache.diamond,
        star = state.inventoryCache.pice,
        user = state.userCache.user,
        item = GetUploadItemTable(state),
        shop = GetUploadShopTable(state),
        quest = GetUploadQuestTable(state),
        evt = GetUploadEventTable(state),
        adreward = GetUploadAdrewardLocalTimeTable(state),
        adrewardServerTime = GetUploadAdrewardServerTimeTable(state),
        attend = GetUploadAttendTable(state),
        playpass = GetUploadPlayPassTable(state),
        challenge = GetUploadChallengeTable(state),
        theme = GetUploadThemeTable(state),
        beginner = GetUploadBeginnerPackageTable(state),
        lastTime = state.userCache.attend.lastTime,
    };

    public static ItemTabData GetUploadItemTable(GameTableFile state) => new() { items = [.. state.inventoryCache.items.Values] };

    public static ShopTabData GetUploadShopTable(GameTableFile state) => new() { purchases = [.. state.inventoryCache.purchases.Values] };

    public static EventTabData GetUploadEventTable(GameTableFile state) => new() { events = [.. state.eventCache.events.Values] };

    public static ThemeTabData GetUploadThemeTable(GameTableFile state) => new() { themes = [.. state.worldCache.ConvertThemeServerData().Values] };

    public static QuestTabData GetUploadQuestTable(GameTableFile state) =>
        new() { expire = state.questCache.expire, quests = [.. state.questCache.quests.Values] };

    public static AdrewardTabData GetUploadAdrewardLocalTimeTable(GameTableFile state) => TableOf(state.adrewardLocalTimeCache);

    public static AdrewardTabData GetUploadAdrewardServerTimeTable(GameTableFile state) => TableOf(state.adrewardServerTimeCache);

    public static BeginnerPackageTabData GetUploadBeginnerPackageTable(GameTableFile state) => state.eventCache.beginnerPackage;

    public static AttendTabData GetUploadAttendTable(GameTableFile state)
    {
        var attend = state.userCache.attend;
        return new()
        {
            attendCnt = attend.attendCnt,
            sAttendCnt = attend.sAttendCnt,
            lastAttend = attend.lastAttend,
            lastRewardIndex = attend.lastRewardIndex,
            lastRewardDate = attend.lastRewardDate,
            lastTime = attend.lastTime,
            battlePass = [attend.free, attend.paid],
        };
    }

    public static PlayPassTabData GetUploadPlayPassTable(GameTableFile state)
    {
        var pass = state.userCache.playPass;
        return new() { trycnt = pass.trycnt, season = pass.season, lastRewardDate = pass.lastRewardDate, playPass = [pass.free, pass.paid] };
    }

    /// <summary>Null until a step of the present season is won.</summary>
    public static ChallengeTapData? GetUploadChallengeTable(GameTableFile state) =>
        state.stageCache.challenge is { finalStage: > 0 } challenge && !CachingManager.Instance.Challenge.CheckChallengeInfoExpire(challenge.season)
            ? challenge
            : null;

    private static AdrewardTabData TableOf(AdrewardChache ads) => new() { expire = ads.expire, adrewards = [.. ads.adrewards.Values] };
}
