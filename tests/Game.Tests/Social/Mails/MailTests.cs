using Brambello.Game.Account;
using Brambello.Game.Lobby;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Social.Mails;

public sealed class MailTests : OnlineTest
{
    private const int Heart = 5, Diamond = 6, Gold = 10, UnlimitedHearts = 950001;

    private static List<Mail> Mails => Store.Mails.GetMailList();

    private static List<Mail> List(TestGame game)
    {
        Assert.True(game.Ask(static (web, done) => web.RequestMailList(done)).success);
        return Mails;
    }

    private static RSCallBackData Open(TestGame game, params List<Mail> mails) => game.Ask((web, done) => web.RequestMailOpen(mails, done));

    private static void OpenMailbox(TestGame game)
    {
        LobbyShortcuts.ShortcutsUI(Shortcuts.MAIL);
        game.Play("until UIWindowMail\nwait 1");
    }

    /// <summary>A player whose mailbox is empty.</summary>
    private TestGame PlayerWithoutPresent()
    {
        var game = NewPlayer();
        Server.Core.Mailbox.Remove(game.Key, Web.mRSLogin!.mailData.id);
        return game;
    }

    private Mail Send(TestGame game, Mail mail) => Server.Core.Mailbox.Send(game.Key, mail);

    [Fact]
    public void Collect_all_takes_what_it_may_and_a_heart_waits_for_room()
    {
        var game = PlayerWithoutPresent();
        Send(game, new() { itemId = Gold, quantity = 100 });
        Send(game, new() { itemId = Heart, quantity = 1 });
        Send(game, new() { type = (short)MailType.INVITE_GUILD });
        Send(game, new() { itemId = Gold, quantity = 50, expire = Clock.Now + 10 });
        MailBadge.IsOn = true;
        OpenMailbox(game);
        Assert.False(MailBadge.IsOn);

        Clock.Now += 20;
        game.Play("tap mAllReceiveEnable\nuntil UIRewardSinglePopUp");
        Assert.Equal(600, Store.Purse.GetGoldCount());
        Assert.Equal([Heart, 0], Mails.Select(static mail => mail.itemId));

        Shown<UIRewardSinglePopUp>()!.Close();
        game.Play("wait 1\ntap btn_receive");
        Assert.Equal(GameTableManager.GetText(1004028), Shown<UIWindowToast>()!.mLabelToastMessage!.Text);
        Assert.Equal(1, Server.Count<RQMailOpenPacketBody>());
    }

    [Fact]
    public void The_chosen_order_is_kept()
    {
        var game = PlayerWithoutPresent();
        Send(game, new() { itemId = Gold, quantity = 1, expire = Clock.Now + Day });
        Clock.Now++;
        Send(game, new() { itemId = Gold, quantity = 2, expire = Clock.Now + (1L << 32) });
        OpenMailbox(game);
        Assert.Equal([2, 1], Mails.Select(static mail => mail.quantity));
        game.Play("tap mSortRemainToggles");
        Assert.Equal([1, 2], Mails.Select(static mail => mail.quantity));

        game.Start().LogIn();
        OpenMailbox(game);
        Assert.True(Shown<UIWindowMail>()!.mSortRemainToggles!.Value);
        Assert.Equal([1, 2], Mails.Select(static mail => mail.quantity));
    }

    [Fact]
    public void Paid_goods_count_as_bought_and_rewards_are_summed()
    {
        var game = PlayerWithoutPresent();
        Send(game, new() { itemId = Gold, quantity = 100, paidQty = 30 });
        Send(game, new() { itemId = Gold, quantity = 50 });
        var request = MailGoods.GetMailOpenItemTotalList(List(game));
        Assert.Equal((650, 30), (request.gold!.gold, request.gold.paidGold));

        var reward = Assert.Single(Open(game, [.. Mails]).GetBody<RSMailOpenPacketBody>()!.rewardItems);
        Assert.Equal((Gold, 150), (reward.itemId, reward.quantity));
        Assert.Equal(request.gold.ToSerialize(), Store.GameCache.inventoryCache.gold.ToSerialize());
        Assert.Empty(Store.LogsCache.mailfailLogs);
    }

    [Fact]
    public void A_mail_whose_reply_is_lost_is_offered_again()
    {
        var game = PlayerWithoutPresent();
        Send(game, new() { itemId = Gold, quantity = 100 });
        Server.Once<RQMailOpenPacketBody>(static link => link.LoseReply());
        Assert.False(Open(game, List(game)[0]).success);
        game.Seconds(5);
        Assert.True(Open(game, Assert.Single(List(game))).success);
        Assert.Equal(600, Store.Purse.GetGoldCount());
    }

    [Fact]
    public void A_mail_is_paid_once_though_the_server_has_not_heard_of_it()
    {
        var game = PlayerWithoutPresent();
        var mail = Send(game, new() { itemId = Gold, quantity = 100 });
        Open(game, List(game)[0]);
        List(game);

        Server.Core.States.Uploaded += static (_, _) => throw new IOException("The disk is full.");
        game.Start().LogIn();
        Assert.NotNull(Server.Core.Mailbox.Find(game.Key, mail.id));
        Assert.Empty(List(game));
        Store.Mails.AddMail(mail);
        Open(game, mail);
        Assert.Equal(600, Store.Purse.GetGoldCount());
    }

    [Theory]
    [InlineData(Gold)]
    [InlineData(Heart)]
    public void Only_the_upload_of_its_goods_settles_a_mail_and_the_game_then_forgets_it(int item)
    {
        var game = PlayerWithoutPresent();
        var mail = Send(game, new() { itemId = item, quantity = 1 });
        Open(game, List(game)[0]);
        Assert.True(game.Await<bool>(static done => Store.Sync.RequestUploadLogs(done)));
        Assert.NotNull(Server.Core.Mailbox.Find(game.Key, mail.id));
        game.Upload();
        Assert.Null(Server.Core.Mailbox.Find(game.Key, mail.id));
        Assert.Empty(Store.GameCache.mailCache.paid);
    }

    [Fact]
    public void Nobody_opens_or_settles_another_players_mail()
    {
        var owner = PlayerWithoutPresent();
        var mail = Send(owner, new() { itemId = Gold, quantity = 100 });
        var thief = NewPlayer();
        Store.Mails.AddMail(mail);
        Assert.Empty(Open(thief, mail).GetBody<RSMailOpenPacketBody>()!.openMails);
        Store.Mails.MarkPaid(mail.id);
        thief.Upload();
        Assert.Single(List(owner));
    }

    [Fact]
    public void Only_mail_that_has_all_expired_is_refused()
    {
        var game = PlayerWithoutPresent();
        Send(game, new() { itemId = Gold, quantity = 100, expire = Clock.Now + 5 });
        var mail = List(game)[0];
        Clock.Now += 5;
        Assert.Equal((int)ResponseError.MAIL_EXPIRED, Open(game, mail).code);
        Assert.EndsWith("[4000]", Shown<UIWindowDialogCommon>()!.mDescription!.Text);
    }

    [Fact]
    public void Mail_that_only_a_wrong_clock_lets_expire_is_there_again()
    {
        var game = PlayerWithoutPresent();
        Send(game, new() { itemId = Gold, quantity = 100, expire = Clock.Now + Day });
        foreach (var (days, mails) in ((int, int)[])[(4000, 0), (-4000, 1)])
        {
            Clock.Now += days * Day;
            Assert.Equal(mails, List(game).Count(static mail => mail.itemId == Gold));
        }
    }

    [Fact]
    public void The_present_comes_once_a_day_and_is_forgotten_when_it_is_opened()
    {
        var game = NewPlayer();
        var present = Web.mRSLogin!.mailData;
        Store.Mails.AddMail(present);
        Open(game, present);
        Assert.True(Store.Hearts.IsUseHeartPeriod());
        Assert.Equal(0, Web.mRSLogin.mailData.id);

        game.LogIn();
        Assert.Equal(0, Web.mRSLogin.mailData.id);
        Clock.Now += Day;
        game.LogIn();
        Assert.Equal(UnlimitedHearts, Web.mRSLogin.mailData.itemId);
    }

    [Theory]
    [InlineData(2, 0)]
    [InlineData(6, 1)]
    [InlineData(40, 3)]
    public void A_returning_player_gets_the_gift_of_that_absence_once(int days, int row)
    {
        var gift = Server.Core.Content.Table<ReturnGiftTable>("return_gift.csv").GetValueOrDefault(row);
        var game = NewPlayer();
        Store.DirtyCaching();
        Clock.Now += days * Day;
        game.LogIn();
        Assert.Equal((gift.giftId, gift.giftCount), (Web.mRSLogin!.giftId, Web.mRSLogin.giftQty));
        game.LogIn();
        Assert.Equal(0, Web.mRSLogin.giftId);
        Assert.Equal(gift.giftCount, List(game).Where(static mail => mail.title == MailTitles.ReturnGift).Sum(static mail => mail.quantity));
    }

    [Fact]
    public void A_game_can_not_claim_to_have_been_away_since_before_its_last_login()
    {
        var game = NewPlayer();
        for (int i = 0; i < 3; i++)
        {
            Clock.Now += Day;
            Store.GameCache.userCache.attend.lastTime = Clock.Now - 20 * Day;
            game.LogIn();
            Assert.Equal(0, Web.mRSLogin!.giftId);
        }
    }

    /// <summary>Saves from a backup tell of an older visit, and further west the day of the present is still to come.</summary>
    [Fact]
    public void A_journey_west_brings_the_gift_for_coming_back_no_second_time()
    {
        var game = NewPlayer();
        long lastPlayed = Clock.Now;
        Clock.Now += 10 * Day;
        foreach (var (zone, gift) in ((string, int)[])[("Pacific/Kiritimati", UnlimitedHearts), ("Pacific/Honolulu", 0)])
        {
            Server.Core.Accounts.SetZone(game.Key, zone);
            Store.GameCache.userCache.attend.lastTime = lastPlayed;
            game.LogIn();
            Assert.Equal(gift, Web.mRSLogin!.giftId);
        }
    }

    /// <summary>The game's own server has the same wrong clock.</summary>
    [Theory]
    [InlineData(19, 1)]
    [InlineData(-26, 0)]
    public void Starts_on_a_wrong_date_bring_no_gift_for_coming_back_after_the_first(int days, int gifts)
    {
        var game = NewPlayer();
        for (int start = 0; start < 6; start++)
        {
            Store.DirtyCaching();
            Store.WriteDirtyCaching();
            Clock.Now += start % 2 == 0 ? days * Day : -days * Day;
            game.Start().LogIn();
        }

        Assert.Equal(gifts, List(game).Count(static mail => mail.title == MailTitles.ReturnGift));
    }

    [Theory]
    [InlineData(1000, -1000, 20)]
    [InlineData(1000, -980)]
    public void After_a_start_years_ahead_the_gift_for_coming_back_still_comes(params int[] starts)
    {
        var game = NewPlayer();
        foreach (int days in starts)
        {
            Store.DirtyCaching();
            Store.WriteDirtyCaching();
            Clock.Now += days * Day;
            game.Start().LogIn();
        }

        Assert.Equal(2, List(game).Count(static mail => mail.title == MailTitles.ReturnGift));
    }

    [Fact]
    public void A_paid_mail_is_not_forgotten_behind_a_flood_of_newer_ones()
    {
        var game = PlayerWithoutPresent();
        Store.Items.AddItem(Heart, -1);
        Send(game, new() { itemId = Heart, quantity = 1 });
        Open(game, List(game));
        var flood = Enumerable.Range(0, 250).Select(_ => Send(game, new() { itemId = Diamond, quantity = 1 })).ToList();
        game.Link.Cut();
        game.Seconds(0.1);
        game.Until(GameAccountManager.IsLogging);
        Assert.Equal(200, List(game).Count);

        flood.ForEach(mail => Server.Core.Mailbox.Remove(game.Key, mail.id));
        Assert.Empty(List(game));
    }

    [Fact]
    public void A_package_is_sent_as_its_contents_and_what_is_no_item_not_at_all()
    {
        var game = NewPlayer();
        var package = Server.Core.Content.Table<PackageTable>("package.csv").Values.First(static row => !row.content!.Contains(Heart));
        var sent = Server.Core.Mailbox.SendGoods(game.Key, package.index, 2, title: 0);
        Assert.Equal(package.content!.Zip(package.count!, static (id, count) => (id, (int)count * 2)), sent.Select(static m => (m.itemId, m.quantity)));
        Assert.Empty(Server.Core.Mailbox.SendGoods(game.Key, 123456789, 1, title: 0));
    }

    [Fact]
    public void A_message_reaches_the_other_player()
    {
        var receiver = PlayerWithoutPresent();
        var sender = NewPlayer();
        Assert.True(sender.Ask((web, done) => web.RequestMailSend(receiver.Key, "[b]Hello", done)).success);
        Assert.Equal((int)ResponseError.USER_NOT_FOUND, sender.Ask(static (web, done) => web.RequestMailSend(77777, "Hello", done)).code);
        var mail = Assert.Single(List(receiver));
        Assert.Equal((sender.Key, "[b]Hello"), (mail.sender, mail.content));
    }
}
