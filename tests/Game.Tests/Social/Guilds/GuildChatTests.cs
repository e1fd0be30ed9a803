using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Guilds.Chat;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.Social.Guilds;

public sealed class GuildChatTests : GuildTest
{
    private static UIGuildChatPopup Chat => Shown<UIGuildChatPopup>()!;

    private static List<UIScrollItemGuildChat> Lines => Rows<UIScrollItemGuildChat>(Chat);

    private static string[] Looks => [.. Lines.Select(static row => row.Node.Name["mUIScrollItemChat".Length..])];

    [Fact]
    public void Rows_follow_each_other_by_name_and_are_ones_own_by_key()
    {
        Follow();
        Tap("mChatButton");
        static GuildChatData Line(long key, int type) => new() { userKey = key, name = "Ann", type = type, msg = "Hi" };
        Guilds.SetGuildChatData([Line(1, 1), Line(1, 1), Line(1, 0), Line(1, 1), Line(Game.Key, 1), Line(1, 99), Line(1, 2), Line(1, 3)], heart: null);
        UIEvent.Invoke<EventGuildChatRefresh>();

        Assert.Equal(["UserMsg", "UserMsgAdd", "SystemMsg", "UserMsg", "MeMsgAdd", "UserHeart", "UserSuccessAdd"], Looks);
        Assert.Equal("", Lines[2].mMessage!.Text);
    }

    [Fact]
    public void A_line_is_capped_and_masked_and_all_that_players_wrote_is_plain_text()
    {
        var leader = Follow();
        leader.Do(new RQGuildNoticeChangePacketBody { id = Guilds.MyGuildID, notice = "[b]Hi" });
        OpenWindow();
        Tap("mChatButton");
        Write("mInputChat", "[ff0000]admin " + new string('x', 60));
        Game.Play("key enter\nwait 0.6");

        string line = "[ff0000]***** " + new string('x', 36);
        Assert.Equal(line, leader.Chat.msg[^1].msg);
        Assert.Equal(line, Lines[^1].mMessage!.Text);
        Assert.Equal("", Chat.mInputChat!.Value);
        Assert.Equal([false, false], Rows<Label>(Chat).Where(static label => label.Text.StartsWith('[')).Select(static label => label.Markup));
        Assert.False(Chat.mInputNotice!.Get<TouchArea>()!.Enabled);
    }

    [Fact]
    public void The_leader_sends_a_notice_only_by_submitting_a_clean_one()
    {
        Lead(applicants: 0);
        Tap("mChatButton");
        Write("mInputNotice", "Ask the Admin");
        Game.Play("key enter\nwait 0.6");
        Assert.Equal(Text(1021117) + "(admin)", Toast);

        Write("mInputNotice", "Raid tonight");
        Game.Play("key enter\nwait 0.6");
        Assert.Equal(1, Server.Count<RQGuildNoticeChangePacketBody>());
        Assert.Equal("Raid tonight", Guilds.GetMyGuildData().notice);
    }

    [Fact]
    public void A_request_for_a_heart_stands_once_and_the_next_waits_for_the_cool_down()
    {
        Follow();
        Tap("mChatButton", "btn_heart");
        Assert.Single(Looks, static look => look.StartsWith("MeHeart"));
        Tap("UIGuildChatPopup/btn_close", "mChatButton");
        Assert.Single(Looks, static look => look.StartsWith("MeHeart"));

        Guilds.mHeartHelpCoolTime = Clock.Now + 3700;
        Game.Frame();
        Assert.StartsWith("61:", Chat.mLabelHeartHelpCoolTime!.Text);
        Chat.OnButtonHeartHelp();
        Game.Seconds(0.6);
        Assert.Equal(1, Server.Count<RQGuildChatSendPacketBody>());

        Guilds.mHeartHelpCoolTime = Clock.Now;
        Game.Frame();
        Tap("btn_heart");
        Assert.Equal(2, Server.Count<RQGuildChatSendPacketBody>());

        // A game that forgets the cool-down gains nothing by it.
        Assert.Equal(Text(1200061), Toast);
        Assert.Single(Looks, static look => look.StartsWith("MeHeart"));
        Clock.Now += Conf.teamHeartCoolTime;
        Game.Seconds(0.6);
        Chat.OnButtonHeartHelp();
        Game.Seconds(0.6);
        Assert.Equal(2, Looks.Count(static look => look.StartsWith("MeHeart")));
    }

    [Fact]
    public void Only_a_computer_players_number_is_shown_as_words()
    {
        var leader = Follow();
        leader.Do(new RQGuildNoticeChangePacketBody { id = Guilds.MyGuildID, notice = "2191107" });
        OpenWindow();
        Tap("mChatButton");
        Assert.Equal("2191107", Chat.mInputNotice!.Value);

        Guilds.SetGuildChatData([.. new[] { leader.Key, 7 }.Select(static key => new GuildChatData { userKey = key, type = 1, msg = "2191001" })], heart: null);
        UIEvent.Invoke<EventGuildChatRefresh>();
        Assert.Equal(["2191001", Text(2191001)], Lines.Select(static row => row.mMessage!.Text));
    }

    [Fact]
    public void The_cool_down_counts_on_after_a_restart()
    {
        Follow();
        long askedAt = Clock.Now + 1;
        Tap("mChatButton", "btn_heart");

        Clock.Now = askedAt + Conf.teamHeartCoolTime - 570;
        Game.Start().LogIn();
        OpenWindow();
        Tap("mChatButton");
        Assert.True(Chat.mButtonHeartHelpOff!.Shown);
        Assert.StartsWith("09:", Chat.mLabelHeartHelpCoolTime!.Text);
    }

    [Fact]
    public void The_chat_stays_shut_with_a_word_for_one_who_was_expelled_meanwhile()
    {
        Follow().Do(new RQGuildFiredPacketBody { id = Guilds.MyGuildID, fireusers = [Game.Key] });
        Tap("mChatButton");
        Assert.Null(Shown<UIGuildChatPopup>());
        Assert.Equal(Text(2210046), Toast);
    }

    [Fact]
    public void A_heart_that_was_given_with_a_lost_reply_is_shown_as_given_after_the_next_try()
    {
        var leader = Follow();
        leader.Do(new RQGuildChatSendPacketBody { id = Guilds.MyGuildID, type = (short)GuildChatType.HEART });
        Tap("mChatButton");
        Server.Once<RQGuildHeartHelpPacketBody>(static link => link.LoseReply());
        Tap("mHeartHelpButton");
        Game.Seconds(5);
        Game.Play("key escape\nwait 0.6");
        Assert.True(Request().mHeartHelpButton!.IsEnabled);

        Tap("mHeartHelpButton");
        Assert.False(Request().mHeartHelpButton!.IsEnabled);
        Assert.Single(leader.Mails);

        static UIScrollItemGuildChat Request() => Lines.Single(static row => row.mHeartHelpButton is not null);
    }

    [Fact]
    public void Helping_adds_a_line_and_puts_the_button_out_even_beside_a_message_of_the_same_second()
    {
        var leader = Follow();
        leader.Do(new RQGuildChatSendPacketBody { id = Guilds.MyGuildID, msg = "Oh no", type = (short)GuildChatType.MESSAGE });
        leader.Do(new RQGuildChatSendPacketBody { id = Guilds.MyGuildID, type = (short)GuildChatType.HEART });
        Tap("mChatButton", "mHeartHelpButton");

        Assert.Equal(UIUtils.StringFormat(1021050, leader.Name), Lines[^1].mMessage!.Text);
        Assert.False(Lines[^2].mHeartHelpButton!.IsEnabled);
        Assert.Single(leader.Mails);
    }
}
