using Brambello.Game.Account;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.State.Records;
using Brambello.Game.State.Saves;
using Brambello.Game.State.Sync;
using Brambello.Game.Tests.LocalServer;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.State.Sync;

public sealed class SyncTests : OnlineTest
{
    private const int Gold = 10, Hammer = 9010;

    private static void Gain(int item, int count)
    {
        Store.Items.AddItem(item, count);
        Store.DirtyCaching();
        Store.WriteDirtyCaching();
    }

    private static void Win(int stage)
    {
        Store.Stages.SetFinalStage(stage);
        Gain(Gold, 10);
    }

    private static string[] OwnFiles => [GameCacheFile.GetCachingPath("pinfo.json"), GameCacheFile.GetCachingPath("ptable.json")];

    private static byte[][] CopySaves() => [.. OwnFiles.Select(File.ReadAllBytes)];

    private static void PutBack(byte[][] saves)
    {
        foreach (var (file, bytes) in OwnFiles.Zip(saves))
            File.WriteAllBytes(file, bytes);
    }

    private PlayerState Copy(TestGame game) => Server.Core.States.Find(game.Key)!;

    private long CopyOf(TestGame game, int item) => Copy(game).item.items.Single(record => record.itemId == item).quantity;

    [Fact]
    public void The_servers_new_account_is_the_games_own()
    {
        var game = NewGame();
        var own = FullUpload.Of(Store.GameCache);
        Assert.Equal(AuthErrorCode.SUCCESS, game.LogIn());

        var served = Copy(game);
        Assert.Equal(Sections(own), Sections(served));
        Assert.Equal((own.user.avatar, own.user.created), (served.user.avatar, served.user.created));
        Assert.Matches(@"^Guest\d{4}$", Store.Player.GetUserName());
        Assert.Equal(Clock.Now, Game.Core.Time.TimeManager.Instance.GetRealServerTimeLong);

        static byte[][] Sections(PlayerState s) =>
            [s.heart.ToSerialize(), s.gold.ToSerialize(), s.diamond.ToSerialize(), s.item.ToSerialize(), s.theme.ToSerialize()];
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3000)]
    public void Offline_progress_goes_up_at_the_first_login_and_comes_back_without_the_saves(int moreItems)
    {
        Server.IsDown = true;
        var game = NewGame();
        Assert.Equal(AuthErrorCode.NETWORK_ERROR, game.LogIn());
        for (int i = 0; i < moreItems; i++)
            Store.GameCache.inventoryCache.items[i + 100_000] = new() { itemId = i + 100_000, quantity = i };
        Win(10003);
        byte[] items = FullUpload.Of(Store.GameCache).item.ToSerialize();

        Server.IsDown = false;
        Assert.Equal(AuthErrorCode.SUCCESS, game.LogIn());
        Assert.Equal(10003, Copy(game).star.finalStage);

        game.DeleteSaves();
        game.Start().LogIn();
        Assert.Equal((10003, 510L), ((int)Store.Stages.GetBestClearStageNormal(), Store.Purse.GetGoldCount()));
        Assert.Equal(items, FullUpload.Of(Store.GameCache).item.ToSerialize());
    }

    [Fact]
    public void Play_after_a_lost_first_reply_is_not_replaced_by_the_new_account()
    {
        var game = NewGame();
        Server.Once<RQCacheDownloadAllPacket>(static link => link.LoseReply());
        Assert.Equal(AuthErrorCode.REQUEST_FAILED, game.LogIn());
        Win(10001);
        game.Start().LogIn();
        Assert.Equal((10001, 10001), (Store.Stages.GetBestClearStageNormal(), Copy(game).star.finalStage));
    }

    [Fact]
    public void A_lost_store_gets_the_account_back_from_the_device()
    {
        var game = NewPlayer();
        Win(10002);
        game.Upload();
        Server.LoseStore();
        game.Seconds(5);
        Assert.Equal(game.Key, Accounts.GetUserKey());
        Assert.Equal((10002, 510L), ((int)Copy(game).star.finalStage, Copy(game).gold.gold));
    }

    [Fact]
    public void An_account_that_is_still_new_does_not_take_a_state_that_is_behind_it()
    {
        var game = NewGame();
        Win(10005);
        game.LogIn();
        game.DeleteSaves();
        game.Start();
        Win(10001);
        game.LogIn();
        Assert.Equal((10005, 10005), (Store.Stages.GetBestClearStageNormal(), Copy(game).star.finalStage));
    }

    [Fact]
    public void A_whole_upload_that_failed_stays_owed_and_then_settles_mail_too()
    {
        var game = NewPlayer();
        Win(10002);
        Server.LoseStore();
        bool storeFails = true;
        Server.Core.States.Uploaded += (_, _) =>
        {
            if (storeFails)
                throw new IOException("The disk is full.");
        };
        game.Start().LogIn();
        Server.Core.Store.Run("UPDATE accounts SET sync_id = 77");
        game.Ask(static (web, done) => web.RequestMailList(done));
        var present = Assert.Single(Store.Mails.GetMailList());
        game.Ask((web, done) => web.RequestMailOpen([present], done));
        Assert.NotEqual(Server.Core.Store.Id, Store.Sync.SyncedStore);

        storeFails = false;
        game.Upload();
        Assert.Equal(10002, Copy(game).star.finalStage);
        Assert.Null(Server.Core.Mailbox.Find(game.Key, present.id));
    }

    [Fact]
    public void A_lost_synced_copy_costs_nothing_that_the_server_lacks()
    {
        var game = NewPlayer();
        Win(10004);
        game.Upload();
        Win(10008);
        File.Delete(GameCacheFile.GetCachingPath("ptable.json"));
        game.Start().LogIn();
        Assert.Equal((10008, 520L), ((int)Copy(game).star.finalStage, Copy(game).gold.gold));
    }

    [Fact]
    public void An_older_copy_of_the_saves_gives_way_to_newer_progress_and_is_kept()
    {
        var game = NewPlayer();
        Win(10002);
        game.Upload();
        byte[][] older = CopySaves();
        Win(10008);
        game.Upload();

        PutBack(older);
        game.Start();
        Win(10003);
        game.LogIn();
        Assert.Equal((10008, 520L), ((int)Store.Stages.GetBestClearStageNormal(), Store.Purse.GetGoldCount()));
        Assert.Equal((10008, 520L), ((int)Copy(game).star.finalStage, Copy(game).gold.gold));
        Assert.Equal(10003, GameCacheFile.ReadFile<GamePlayFile>("pinfo.json.replaced1")!.stageCache.final);
    }

    [Fact]
    public void An_older_copy_that_has_won_the_same_stages_gives_way_too()
    {
        var game = NewPlayer();
        Win(10008);
        game.Upload();
        byte[][] older = CopySaves();
        Gain(Gold, 300);
        game.Upload();

        PutBack(older);
        game.Start().LogIn();
        Assert.Equal((810L, 810L), (Store.Purse.GetGoldCount(), Copy(game).gold.gold));
        Assert.Equal(510, GameCacheFile.ReadFile<GamePlayFile>("pinfo.json.replaced1")!.inventoryCache.gold.gold);
    }

    [Fact]
    public void Play_on_an_older_copy_stays_when_it_is_more_than_what_was_uploaded_meanwhile()
    {
        var game = NewPlayer();
        Win(10008);
        game.Upload();
        byte[][] older = CopySaves();
        Gain(Gold, 1);
        game.Upload();

        PutBack(older);
        game.Start();
        Gain(Gold, 20);
        Gain(Gold, 20);
        game.LogIn();
        Assert.Equal((550L, 550L), (Store.Purse.GetGoldCount(), Copy(game).gold.gold));
    }

    [Theory]
    [InlineData(10008)]
    [InlineData(10009)]
    public void An_older_copy_that_logs_in_takes_nothing_from_who_plays_on_without_the_server(int nextStage)
    {
        var game = NewPlayer();
        Win(10008);
        game.Upload();
        byte[][] older = CopySaves();
        Win(nextStage);
        game.Upload();
        Gain(Gold, 300);
        byte[][] newer = CopySaves();

        PutBack(older);
        game.Start().LogIn();
        Assert.Equal(520, Store.Purse.GetGoldCount());
        PutBack(newer);
        game.Start().LogIn();
        Assert.Equal((820L, 820L), (Store.Purse.GetGoldCount(), Copy(game).gold.gold));
    }

    [Fact]
    public void Play_with_a_version_that_counts_no_saves_counts_by_its_stages()
    {
        var game = NewPlayer();
        Gain(Gold, 1);
        game.Upload();
        byte[][] older = CopySaves();
        Gain(Gold, 1);
        game.Upload();

        PutBack(older);
        game.Start();
        Store.Hearts.AddUserExp();
        Gain(Gold, 20);
        Store.GameCache.inventoryCache.pice.saves = 0;
        Store.GameCache.Write();
        game.Start().LogIn();
        Assert.Equal((521L, 521L), (Store.Purse.GetGoldCount(), Copy(game).gold.gold));
    }

    [Fact]
    public void Play_after_an_upload_whose_reply_was_lost_is_no_older_copy()
    {
        var game = NewPlayer();
        Gain(Gold, 100);
        game.Upload();
        Gain(Gold, 100);
        Server.Once<RQCacheChangeUploadPacket>(link =>
        {
            link.LoseReply();
            Server.IsDown = true;
        });
        game.Upload();
        game.Start();
        Gain(Gold, 20);
        Assert.Equal(700, Copy(game).gold.gold);

        Server.IsDown = false;
        game.LogIn();
        Assert.Equal((720L, 720L), (Store.Purse.GetGoldCount(), Copy(game).gold.gold));
    }

    [Fact]
    public void Saves_and_a_store_from_before_stores_had_ids_belong_together()
    {
        string file = NewGame().Folder + "/store.db";
        OldStore.Make(file, schemaFiles: 2, "INSERT INTO accounts (key, sync_id) VALUES (7, 7)");

        using var opened = new Brambello.LocalServer.Storage.Store(file);
        Assert.Equal(new GameTableFile().storeId, opened.Id);
    }

    [Fact]
    public void Only_what_differs_from_the_last_sync_is_sent()
    {
        var game = NewPlayer();
        game.Upload();
        Assert.Equal(0, Server.Count<RQCacheChangeUploadPacket>());

        Store.TableCache.userCache.playPass.free = [12, 3];
        Store.GameCache.userCache.playPass.free = [1, 23];
        Gain(Hammer, 1);
        var changes = new ChangeUpload(Store.GameCache, Store.TableCache, isInDoubt: false).Build();
        Assert.Equal((Hammer, 3), (Assert.Single(changes.items!).itemId, changes.items![0].quantity));
        Assert.Equal([[1, 23], []], changes.playpass!.playPass);
        Assert.All((object?[])[changes.gold, changes.heart, changes.diamond, changes.user, changes.themes, changes.challenge], Assert.Null);
    }

    [Fact]
    public void Ad_counts_of_yesterday_do_not_come_back()
    {
        var game = NewPlayer();
        Watch(day: 1, (1, 3), (2, 1), (3, 1));
        Watch(day: 2, (2, 1), (3, 2));
        Assert.Equal([(1, 0), (2, 1), (3, 2)], Copy(game).adreward!.adrewards.Select(static ad => ((int)ad.type, (int)ad.count)).Order());

        void Watch(long day, params (short Type, short Count)[] ads)
        {
            Store.GameCache.adrewardLocalTimeCache = new()
            {
                expire = Clock.Now + day * Day,
                adrewards = ads.ToDictionary(static ad => (int)ad.Type, static ad => new AdrewardApiData { type = ad.Type, count = ad.Count }),
            };
            Gain(Gold, 1);
            game.Upload();
        }
    }

    [Fact]
    public void A_change_that_is_undone_after_a_lost_reply_is_undone_on_the_server_too()
    {
        var game = NewPlayer();
        Gain(Hammer, 1);
        Server.Once<RQCacheChangeUploadPacket>(static link => link.LoseReply());
        game.Upload();
        Assert.Equal(3, CopyOf(game, Hammer));
        Gain(Hammer, -1);
        game.Seconds(5);
        Assert.Equal(2, CopyOf(game, Hammer));
    }

    [Fact]
    public void What_changes_while_an_upload_is_on_its_way_goes_with_the_next()
    {
        var game = NewPlayer();
        Gain(Gold, 1);
        game.Link.IsStalled = true;
        Store.Sync.RequestUploadChangedCache(null);
        Gain(Gold, 2);
        game.Link.IsStalled = false;
        game.Seconds(1);
        Assert.Equal(501, Copy(game).gold.gold);
        game.Upload();
        Assert.Equal(503, Copy(game).gold.gold);
    }

    [Fact]
    public void An_upload_that_times_out_closes_the_socket_and_is_made_up_for()
    {
        var game = NewPlayer();
        var first = game.Link;
        Win(10001);
        Server.Once<RQCacheChangeUploadPacket>(static link => link.IsStalled = true);
        game.Upload();
        Assert.True(first.IsCut);
        game.Seconds(5);
        Assert.False(Store.IsAsyncCaching());
        Assert.Equal(10001, Copy(game).star.finalStage);
    }

    [Fact]
    public void Two_uploads_at_once_are_both_answered()
    {
        var game = NewPlayer();
        Gain(Gold, 1);
        bool? first = null;
        Store.Sync.RequestUploadChangedCache((success, _) => first = success);
        game.Upload();
        Assert.True(first);
        Assert.False(UIIndicator.IsIndicate());
        Assert.Null(Shown<UINetworkErrorPopup>());
    }

    [Fact]
    public void A_new_sync_id_in_another_reply_does_not_pass_changes_off_as_uploaded()
    {
        var game = NewPlayer();
        Gain(Gold, 7);
        Server.Core.Store.Run("UPDATE accounts SET sync_id = 77");
        game.Ask(static (web, done) => web.RequestMailList(done));
        Assert.Equal(77, Store.GetTableSID());
        game.Upload();
        Assert.Equal(507, Copy(game).gold.gold);
    }

    [Fact]
    public void An_upload_onto_another_copy_logs_the_player_out()
    {
        var game = NewPlayer();
        Gain(Gold, 7);
        Server.Core.Store.Run("UPDATE accounts SET sync_id = 77");
        game.Upload();
        Assert.True(GameAccountManager.IsLogout());
        Assert.NotNull(Shown<UIWindowDialogCommon>());
        Assert.Equal(500, Copy(game).gold.gold);
    }

    [Fact]
    public void Logs_that_are_queued_during_an_upload_stay()
    {
        var game = NewPlayer();
        Store.Logs.AddCommonItemLogCache(LogSubType.SHOP_GET, Gold, 1);
        Store.Logs.AddProduceAcireLogCache(LogSubType.PRODUCE, Gold, 2, 0, 10);
        Store.Logs.AddProduceAcireLogCache(LogSubType.PRODUCE, Hammer, 1, 0, 0);
        Store.Sync.RequestUploadLogs(null);
        Store.Logs.AddCommonItemLogCache(LogSubType.SHOP_GET, Gold, 5);
        Store.Logs.AddProduceAcireLogCache(LogSubType.PRODUCE, Gold, 3, 0, 20);
        game.Seconds(1);

        game.Start();
        Assert.Equal([(5, 0), (3, 20)], Store.LogsCache.CommonLogToArray().Select(static entry => ((int)entry.quantity, (int)entry.val2)));
        Assert.True(game.Await<bool>(static done => Store.Sync.RequestUploadLogs(done)));
        Assert.False(Store.LogsCache.HasLogs());
        Assert.Equal(2, Server.Core.Store.Ask<long>("SELECT count(*) FROM logs WHERE account = ?1", game.Key));
    }

    [Fact]
    public void The_logs_of_months_without_a_server_go_in_pieces_that_a_slow_line_carries()
    {
        var game = NewPlayer();
        for (int i = 0; i < 1000; i++)
        {
            Store.Logs.AddCommonItemLogCache(LogSubType.SHOP_GET, Gold, 1);
            Store.LogsCache.newPlays.Add(new() { itemUsedCnt = "0.0.0.0.0.0" });
        }

        Assert.InRange(new LogBatch(Store.LogsCache).Body.ToSerialize().Length, 1, 10_000);
        Assert.True(game.Await<bool>(static done => Store.Sync.RequestUploadLogs(done)));
        Assert.InRange(Store.LogsCache.newPlays.Count, 1, 999);
    }
}
