using Brambello.Game.Lobby;
using Brambello.Game.Social;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Mails;
using Brambello.Game.Tests.Social.Guilds;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Social;

public sealed class SocialNewsTests : GuildTest
{
    [Fact]
    public void The_reward_of_a_challenge_lights_the_mails_dot_and_mail_that_was_seen_does_not()
    {
        Store.Challenge.ChallengeInfoExpireRefrsh();
        Store.Challenge.SetChallengeStep();
        Store.Challenge.AddTrophyCount(3);
        Follow();
        WinUpTo(10005);
        ReadMail();
        Assert.False(DotAfterFetch());

        Clock.Now += 7 * Day;
        Assert.True(DotAfterFetch());
        ReadMail();
        Assert.False(DotAfterFetch());
    }

    [Fact]
    public void Mail_that_was_seen_is_no_news_after_a_restart()
    {
        Assert.True(DotAfterFetch());
        ReadMail();
        Game.Start().LogIn();
        Assert.False(DotAfterFetch());
        Assert.NotEmpty(Store.Mails.GetMailList());
    }

    [Fact]
    public void A_members_heart_lights_the_dot_when_the_guild_window_closes()
    {
        var leader = Follow();
        Tap("UIWindowGuild/btn_close");
        Assert.False(MailBadge.IsOn);

        OpenWindow();
        Tap("mChatButton", "btn_heart");
        leader.Do(new RQGuildHeartHelpPacketBody { id = Guilds.MyGuildID, helpuserKey = Game.Key, helptime = leader.Chat.heartMsg[0].time });
        Tap("UIGuildChatPopup/btn_close", "UIWindowGuild/btn_close");
        Assert.True(MailBadge.IsOn);
    }

    [Fact]
    public void A_connection_that_breaks_meanwhile_troubles_nobody()
    {
        Server.Once<RQMailListPacketBody>(static link => link.LoseReply());
        Assert.False(DotAfterFetch());
        Assert.Equal(1, Server.Count<RQMailListPacketBody>());
        Assert.Null(Shown<UINetworkErrorPopup>());
    }

    private bool DotAfterFetch()
    {
        SocialNews.Fetch();
        Settle();
        return MailBadge.IsOn;
    }

    private void ReadMail()
    {
        LobbyShortcuts.ShortcutsUI(Shortcuts.MAIL);
        Game.Play("until UIWindowMail\nwait 0.6");
        Tap("UIWindowMail/btn_close");
    }
}
