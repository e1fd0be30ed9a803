using Brambello.Game.Core.Time;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Raids.Rankings;
using Brambello.Game.Ui;

namespace Brambello.Game.Social.Raids;

/// <summary>A made-up raid for the gallery.</summary>
internal static class RaidSamples
{
    private const long Hour = 3600;

    private static GuildManager Guild => GuildManager.Instance;

    public static void OpenLog()
    {
        StoreBosses();
        var log = Enumerable.Range(1, 7).Select(static member => new RaidBossLogData
        {
            userKey = member,
            userName = SamplePlayers.Name(member),
            charId = SamplePlayers.Avatar(member),
            damage = member * member * 9,
            battlecnt = member,
        });
        UIManager.Instance.OpenModalWindow<UIGuildRaidRecordPopup>()?.SetInfo(Guild.GetRaidList()[0], log);
    }

    public static void OpenRaid()
    {
        StoreBosses();
        OpenPage<UIWindowGuild_Raid>(UIWindowGuild.GuildTab.GUILDRAID)?.SetUI();
    }

    public static void OpenRanking(UIWindowGuild_Ranking.RankMode mode)
    {
        GuildSamples.Join();
        StoreRankings();
        if (OpenPage<UIWindowGuild_Ranking>(UIWindowGuild.GuildTab.RANKING) is not { } page)
            return;
        page.InitList();
        page.mToggles[(int)mode].Value = true;
    }

    private static T? OpenPage<T>(UIWindowGuild.GuildTab tab) where T : UIGuildPageBase =>
        UIManager.Instance.OpenModalWindow<UIWindowGuild>(new UIIntInfoData((int)tab))?.Node.GetBelow<T>(hiddenToo: true);

    private static void StoreBosses()
    {
        GuildSamples.Join();
        long now = TimeManager.Instance.GetCurrentRealTimeAndCurrentTimeLong;
        Guild.SetRaidInfo(bossId: 3, end: TimeManager.Instance.GetRealServerTimeLong + 100 * Hour,
        [
            new() { bossKey = 4, bossId = 6320, lv = 3, remainHp = 1740, expire = now + 5 * Hour, summoner = SamplePlayers.Name(4) },
            new() { bossKey = 3, bossId = 6310, lv = 2, expire = now - Hour, summoner = SamplePlayers.Name(2), result = 1, part = true },
            new() { bossKey = 2, bossId = 6330, lv = 2, remainHp = 420, expire = now - 2 * Hour, summoner = SamplePlayers.Name(3) },
            new() { bossKey = 1, bossId = 6340, lv = 1, expire = now - 3 * Hour, result = 1 },
        ]);
    }

    private static void StoreRankings() => Guild.SetRaidRankList(new()
    {
        deptRank = 4,
        deptPoint = 22500,
        userRank = 131,
        userPoint = 240,
        top100 = [.. Enumerable.Range(1, 12).Select(GuildAt)],
        usertop100 = [.. Enumerable.Range(1, 20).Select(PlayerAt)],
    });

    private static GuildRankData GuildAt(int rank) => new()
    {
        rank = rank,
        id = rank,
        name = SamplePlayers.Name(rank),
        memberCnt = 31 - rank,
        point = 90000 / rank,
        badge = rank,
        joinType = (short)(rank % 2),
        language = (short)(rank % 4),
    };

    private static UserRankData PlayerAt(int rank) =>
        new() { rank = rank, userKey = rank, name = SamplePlayers.Name(rank), avatar = SamplePlayers.Avatar(rank), country = "KR", point = 9000 / rank };
}
