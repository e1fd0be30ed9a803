using Brambello.Game.Account;
using Brambello.Game.Core.Time;
using Brambello.Game.Social.Guilds.Chat;

namespace Brambello.Game.Social.Guilds;

/// <summary>Guilds for the gallery.</summary>
internal static class GuildSamples
{
    private static readonly string[] players = ["Bramble", "Juniper", "[b]Pip[/b]", "보리", "Marigold", "Otto", "Hazel", "Fennel", "Clover", "Wren"];
    private static readonly string[] guilds = ["Berry Bunch", "Night Owls", "달빛 농장", "Puddle Jumpers", "Honey Paws", "Les Renards", "Acorn Club"];

    private static GuildManager Guilds => GuildManager.Instance;

    public static long Now => TimeManager.Instance.GetCurrentServerTimeLong;
    private static long OwnKey => GameAccountManager.Instance.GetUserKey();

    public static GuildData Guild() => new()
    {
        id = 100,
        name = "Moonlit Meadow",
        memo = ComputerWords.TextOf("2191103") ?? "",
        notice = ComputerWords.TextOf("2191102") ?? "",
        badge = 1,
        joinType = 1,
        joinLv = 12,
        memberCnt = 8,
        point = 48250,
        leader = OwnKey,
    };

    /// <summary>The player leads; the last two wait for approval.</summary>
    public static List<GuildMemberData> Members() => [.. players.Select((name, i) => new GuildMemberData
    {
        userKey = OwnKey + i,
        name = name,
        point = 12000 - 1150 * i,
        finalStage = (short)(10030 - 2 * i),
        time = Now - 9000 * i * i,
        state = (short)(i < Guild().memberCnt ? GuildJoinState.JOINED : GuildJoinState.JOINWAIT),
    })];

    public static void Join()
    {
        Guilds.SetMyGuildData(Guild(), GuildJoinState.JOINED);
        Guilds.SetMyGuildMemberDatas(Members());
    }

    public static void Apply()
    {
        Guilds.SetMyGuildData(Guild(), GuildJoinState.JOINWAIT);
        Guilds.SetRecommendGuildDatas(guilds.Select((name, i) => new GuildData
        {
            id = i + 1,
            name = name,
            badge = i + 2,
            memberCnt = (short)(3 + 4 * i),
            joinType = (short)(i % 2),
            language = (short)(2 * i),
        }));
    }

    public static void Chat()
    {
        Join();
        Guilds.SetGuildChatData(
        [
            Line(1, GuildChatType.MESSAGE, ComputerWords.TextOf("2191001") ?? ""),
            Line(1, GuildChatType.MESSAGE, "Has anybody found a way past the crates on 24?"),
            Line(player: 0, GuildChatType.MESSAGE, "Save a rainbow for the last row."),
            Line(2, GuildChatType.MESSAGE, "[ff0000]Hi![-]"),
            Line(3, GuildChatType.HEART, GuildChatTexts.AskForHeart),
            Line(4, GuildChatType.HEARTHELP, GuildChatTexts.GaveHeart),
            Line(player: 0, GuildChatType.HEART, GuildChatTexts.AskForHeart),
        ], heart: null);
    }

    private static GuildChatData Line(int player, GuildChatType type, string text) =>
        new() { userKey = OwnKey + player, name = players[player], type = (int)type, msg = text, sendName = players[3], time = Now - 600 };
}
