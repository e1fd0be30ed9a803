using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Time;
using Brambello.Game.Social.Raids;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Guilds;

/// <summary>Holds what the server has last told about guilds. The replies fill it and the windows read it; it is not saved.</summary>
public sealed class GuildManager : Singleton<GuildManager>
{
    private const int MostRecommended = 20;

    private readonly List<GuildMemberData> mMyGuildMemberDatas = [];
    private readonly List<GuildData> mRecommendGuildDatasAll = [], mRecommendGuildDatas = [];
    private readonly List<GuildChatData> mGuildChatDatas = [];
    private readonly List<RaidBossData> mRaidBossList = [];
    private readonly List<GuildRankData> mGuildRankList = [];
    private readonly List<UserRankData> mUserRankList = [];
    private GuildData mMyGuildData = new();
    private long mLastChatTime, mRaidSeasonEnd;
    private RaidBossData? mCurrentRaidData;
    private RaidBossTable? mSeasonBossData;
    private UserRankData? mMyRankData;
    private GuildRankData? mMyGuildRankData;

    public GuildJoinState mGuildJoinState { get; private set; } = GuildJoinState.NONE;

    /// <summary>The server time from which the player may ask for a heart again.</summary>
    public long mHeartHelpCoolTime { get; set; }

    /// <summary>Shows the leader's badge although no applicant is listed.</summary>
    public bool mIsJoinWait { get; set; }

    /// <summary>Shows the raid's badge although no boss is listed.</summary>
    public bool mIsExistRaidBoss { get; set; }

    public bool mIsTranslateChat
    {
        get => LocalPrefs.GetBoolFromKey(LocalPrefs.PREFS_GUILDCHAT_TRANSLATE, defaultValue: true);
        set => LocalPrefs.SetBoolFromKey(LocalPrefs.PREFS_GUILDCHAT_TRANSLATE, value);
    }

    /// <summary>An applicant has a guild's id too, so membership is <see cref="IsGuildJoined"/>.</summary>
    public long MyGuildID => mMyGuildData.id;

    private static long Now => TimeManager.Instance.GetRealServerTimeLong;

    private static long UserKey => GameAccountManager.Instance.GetUserKey();

    private static string UserName => CachingManager.Instance.Player.GetUserName();

    private static int FirstStage => GameTableManager.Instance.ContentsConf?.teamStart ?? 0;

    private static string LastChatTimeKey => LocalPrefs.GetKey("{0}{1}", LocalPrefs.PREFS_LAST_RECIEVE_CHAT_TIME, UserKey);

    public bool IsGuildContentOpen() => CachingManager.Instance.Stages.GetBestStageNormal() >= FirstStage;

    public int GetGuildJoinMinLv() => Math.Max(1, FirstStage - GameTableManager.mStartStageIndex + 1);

    public GuildData GetMyGuildData() => mMyGuildData;

    public bool IsGuildJoined() => MyGuildID > 0 && mGuildJoinState == GuildJoinState.JOINED;

    public bool IsWaitingForApproval() => MyGuildID > 0 && mGuildJoinState == GuildJoinState.JOINWAIT;

    public bool IsMyGuild(long guildId) => guildId == MyGuildID && mGuildJoinState == GuildJoinState.JOINED;

    public bool IsMyGuildLeader() => IsMyGuildLeader(UserKey);

    public bool IsMyGuildLeader(long userKey) => userKey == mMyGuildData.leader;

    public bool IsMyGuildLeader(string userName) => userName == mMyGuildData.leaderName;

    public void SetMyGuildData(GuildData? guildData, GuildJoinState state)
    {
        mMyGuildData = guildData ?? new();
        if (guildData is not null)
            mGuildJoinState = state;
    }

    public void ClearMyGuildData()
    {
        SetMyGuildData(new(), GuildJoinState.NONE);
        mMyGuildMemberDatas.Clear();
        mRaidBossList.Clear();
        mCurrentRaidData = null;
        mSeasonBossData = null;
        mIsExistRaidBoss = false;
    }

    public void SetMyGuildMemberDatas(IEnumerable<GuildMemberData>? members) =>
        Replace(mMyGuildMemberDatas, members?.OrderByDescending(member => member.point));

    public void AddMyGuildMemberData(GuildMemberData? member)
    {
        if (member is not null && !IsCheckMyGuildMember(member.userKey))
            SetMyGuildMemberDatas(mMyGuildMemberDatas.Append(member));
    }

    public void RemoveMyGuildMemberData(long userKey) => RemoveFirst(mMyGuildMemberDatas, member => member.userKey == userKey);

    public void ChangeMyGuildMemberState(long userKey, GuildJoinState state) => GetMyGuildMemberData(userKey)?.state = (short)state;

    public void SetMyGuildMemberMarking(long userKey, bool isMark) => GetMyGuildMemberData(userKey)?.isMark = isMark;

    public void ClearMyGuildMarkingMember() => mMyGuildMemberDatas.ForEach(member => member.isMark = false);

    public List<long> GetMyGuildMarkingMember() => [.. mMyGuildMemberDatas.Where(member => member.isMark).Select(member => member.userKey)];

    public GuildMemberData? GetMyGuildMemberData(long userKey) => mMyGuildMemberDatas.Find(member => member.userKey == userKey);

    public bool IsCheckMyGuildMember(long userKey) => GetMyGuildMemberData(userKey) is not null;

    public List<GuildMemberData> GetMyGuildMemberDatas() => MembersIn(GuildJoinState.JOINED);

    public List<GuildMemberData> GetMyGuildJoinWaitMemberDatas() => MembersIn(GuildJoinState.JOINWAIT);

    public int GetMyGuildMemberCount() => GetMyGuildMemberDatas().Count;

    public bool IsExistMyGuildJoinWaitMember() => IsGuildContentOpen() && IsMyGuildLeader() && (mIsJoinWait || GetMyGuildJoinWaitMemberDatas().Count > 0);

    public void SetRecommendGuildDatas(IEnumerable<GuildData>? guilds)
    {
        if (guilds is null)
            return;
        Replace(mRecommendGuildDatasAll, guilds);
        RemoveRecommendGuildData(MyGuildID);
    }

    public void RemoveRecommendGuildData(long id)
    {
        if (id == 0)
            return;
        RemoveFirst(mRecommendGuildDatasAll, guild => guild.id == id);
        RemoveFirst(mRecommendGuildDatas, guild => guild.id == id);
    }

    /// <summary>Replaces what is known of a guild where it is listed.</summary>
    public void UpdateRecommendGuildData(GuildData guild)
    {
        foreach (var list in new[] { mRecommendGuildDatasAll, mRecommendGuildDatas })
        {
            int place = list.FindIndex(listed => listed.id == guild.id);
            if (place >= 0)
                list[place] = guild;
        }
    }

    /// <summary>Picks the guilds on show. Those with the most room come first.</summary>
    public void ShuffleRecommendGuildData()
    {
        if (mRecommendGuildDatasAll.Count == 0)
            return;
        mRecommendGuildDatasAll.ShuffleRandom();
        Replace(mRecommendGuildDatas, mRecommendGuildDatasAll.Take(MostRecommended).OrderBy(guild => guild.memberCnt));
    }

    public List<GuildData> GetRecommendGuildDatas() => mRecommendGuildDatas;

    public void SetGuildChatData(IEnumerable<GuildChatData>? msg, IEnumerable<GuildChatData>? heart)
    {
        if (msg is null && heart is null)
            return;
        ReplaceChat((msg ?? []).Concat(heart ?? []));
        UIEvent.Invoke<EventGuildBadgeRefresh>();
    }

    public void AddGuildChatData(GuildChatData? line)
    {
        if (line is not null)
            ReplaceChat(mGuildChatDatas.Append(line));
    }

    public List<GuildChatData> GetGuildChatDatas() => mGuildChatDatas;

    public void SaveLastChatTime(long time)
    {
        LocalPrefs.SetLongFromKey(LastChatTimeKey, time);
        mLastChatTime = time;
    }

    public bool IsNewGuildChat() => LocalPrefs.GetLongFromKey(LastChatTimeKey, defaultValue: 0) < mLastChatTime;

    /// <summary>Notes that a request for a heart was answered. A message that its sender wrote in the same second is left alone.</summary>
    public void ChangeGuildChatHeartHelp(long userKey, long time) =>
        mGuildChatDatas.Find(line => line.userKey == userKey && line.time == time && line.type == (int)GuildChatType.HEART)?.send = true;

    public GuildChatData CreateGuildChatData(GuildChatType type, string msg, string sendName) =>
        new() { userKey = UserKey, name = UserName, msg = msg, type = (int)type, time = Now, sendName = sendName };

    /// <param name="bossId">The key of the season's row in the table of bosses, which is not that row's own bossId.</param>
    /// <param name="end">When the season ends.</param>
    /// <param name="raidBosses">The bosses that the guild has met.</param>
    public void SetRaidInfo(int bossId, long end, IEnumerable<RaidBossData>? raidBosses)
    {
        mSeasonBossData = GameTableManager.GetData<RaidBossTable>(bossId, out var row) ? row : null;
        mRaidSeasonEnd = end;
        Replace(mRaidBossList, raidBosses?.Order(Comparer<RaidBossData>.Create(SortRaidByExpire)));
        foreach (var boss in mRaidBossList)
            boss.maxHp = GameTableManager.GetData<RaidLevelTable>(boss.lv, out var level) ? level.bossHP : 0;

        // A placeholder stands for the season's boss until it has appeared.
        if (mRaidBossList is [var latest, ..] && mSeasonBossData is { } season && season.bossId != latest.bossId)
            mRaidBossList.Insert(0, new() { bossId = (short)season.bossId, expire = latest.expire + 1, result = RaidBossData.Closed });
        mCurrentRaidData = mRaidBossList.FirstOrDefault();
    }

    public static int SortRaidByExpire(RaidBossData a, RaidBossData b) => b.expire.CompareTo(a.expire);

    public List<RaidBossData> GetRaidList() => mRaidBossList;

    public RaidBossData? GetCurrentRaidData() => mCurrentRaidData;

    /// <summary>The game doesn't use it yet.</summary>
    public RaidBossData? GetRaidData(long bossKey) => mRaidBossList.Find(boss => boss.bossKey == bossKey);

    public RaidBossTable? GetRaidSeasonBossData() => mSeasonBossData;

    public long GetRaidSeasonRemainSeconds() => mRaidSeasonEnd - Now;

    public bool IsExistRaidBoss() => mIsExistRaidBoss
        || (mCurrentRaidData is { remainHp: > 0 } boss && boss.bossId == mSeasonBossData?.bossId && boss.expire >= Now && GetRaidSeasonRemainSeconds() > 0);

    public bool IsExistGuildRaidReward() => mRaidBossList.Exists(static boss => boss.IsClaimable);

    public void SetRewardedRaidBoss(long bossKey) => mRaidBossList.Find(boss => boss.bossKey == bossKey && boss.IsClaimable)?.rewarded = true;

    /// <summary>A character's damage factor against the current boss. No character has an attribute to add a bonus. The game doesn't use it yet.</summary>
    public int GetRaidDmanage(int characterLevel, bool useSkill) => GameTableManager.Instance.GetRaidDamage(characterLevel, useSkill, attributeBonus: false);

    public void SetRaidRankList(RSRaidRankListPacketBody reply)
    {
        SetMyGuildRank(reply.deptRank, reply.deptPoint);
        Replace(mGuildRankList, reply.top100.OrderBy(guild => guild.rank));
        SetMyUserRank(reply.userRank, reply.userPoint);
        Replace(mUserRankList, reply.usertop100.OrderBy(user => user.rank));
    }

    public void SetMyGuildRank(int rank, int point)
    {
        mMyGuildRankData = !IsGuildJoined() ? null : new()
        {
            rank = rank,
            point = point,
            id = mMyGuildData.id,
            name = mMyGuildData.name,
            memberCnt = mMyGuildData.memberCnt,
            badge = mMyGuildData.badge,
            joinType = mMyGuildData.joinType,
            language = mMyGuildData.language,
        };
    }

    public void SetMyUserRank(int rank, int point) =>
        mMyRankData = new() { rank = rank, point = point, name = UserName, country = LocalNotification.GetNativeCountry() };

    public GuildRankData? GetMyGuildRankData() => mMyGuildRankData;

    public UserRankData? GetMyUserRankData() => mMyRankData;

    public List<GuildRankData> GetGuildRankDatas() => mGuildRankList;

    public List<UserRankData> GetIdividualRankDatas() => mUserRankList;

    /// <summary>The new entries may be a query on the list itself.</summary>
    private static void Replace<T>(List<T> list, IEnumerable<T>? entries)
    {
        T[] copy = [.. entries ?? []];
        list.Clear();
        list.AddRange(copy);
    }

    private static void RemoveFirst<T>(List<T> list, Predicate<T> match)
    {
        if (list.Find(match) is { } found)
            list.Remove(found);
    }

    private List<GuildMemberData> MembersIn(GuildJoinState state) => mMyGuildMemberDatas.FindAll(member => member.state == (short)state);

    /// <summary>Lines of one second keep their order.</summary>
    private void ReplaceChat(IEnumerable<GuildChatData> lines)
    {
        Replace(mGuildChatDatas, lines.OrderBy(line => line.time));
        SaveLastChatTime(mGuildChatDatas is [.., var newest] ? newest.time : Now);
    }
}
