using Brambello.Game.Net;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Puzzle.Spawners;
using Brambello.Game.Stage;
using Brambello.Game.State.Records;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;
using MessagePack;

namespace Brambello.Game.Tests.State;

public sealed class SaveFileTests : StateTest
{
    private const int Gold = 10;

    private void Write(long syncId, long gold)
    {
        Store.GameCache.syncId = syncId;
        Store.GameCache.inventoryCache.gold.gold = gold;
        Store.WriteGameCaching(false);
    }

    [Fact]
    public void A_new_account_begins_as_configured_and_is_kept()
    {
        Start();
        Assert.Equal((5, 50, 100, 2),
            (Store.Items.GetItemCount(5), Store.Items.GetItemCount(6), Store.Items.GetItemCount(Gold), Store.Items.GetItemCount(9010)));
        Store.Items.AddItem(Gold, 11);
        Store.DirtyCaching();
        UIEvent.Invoke<UIWriteCacingEvent>();
        Start();
        Assert.Equal(111, Store.Items.GetItemCount(Gold));
        Assert.Equal(Noon, Store.GameCache.syncId);
    }

    [Fact]
    public void Only_a_changed_state_is_written()
    {
        Start();
        UIEvent.Invoke<UIWriteCacingEvent>();
        Assert.False(GamePlayFile.IsExistCache());
        Store.WriteGameCaching(false);
        Assert.True(GamePlayFile.IsExistCache());
        Assert.Equal(0, Store.GameCache.syncId);
    }

    /// <summary>A crash may have come in the middle of a change.</summary>
    [Theory]
    [InlineData(true, 111)]
    [InlineData(false, 100)]
    public void An_orderly_end_writes_what_has_changed_and_a_crash_does_not(bool isOrderly, long gold)
    {
        Start();
        Store.WriteGameCaching(changeId: false);
        Store.Items.AddItem(Gold, 11);
        Store.DirtyCaching();
        if (isOrderly)
            Store.SceneWorld.Pause(true);
        Store.SceneWorld.Quit();
        Start();
        Assert.Equal(gold, Store.Items.GetItemCount(Gold));
    }

    [Fact]
    public void A_file_that_was_cut_anywhere_reads_as_missing()
    {
        Start();
        Write(1, 1);
        byte[] whole = File.ReadAllBytes(PathOf("pinfo.json"));
        for (int length = 0; length < whole.Length - Checksum.Length; length++)
        {
            File.WriteAllBytes(PathOf("pinfo.json"), whole.AsSpan(0, length));
            Assert.Null(GamePlayFile.Read());
        }
    }

    [Fact]
    public void What_the_server_had_stands_in_for_a_lost_state()
    {
        Start();
        Write(syncId: 77, gold: 3000);
        Assert.NotNull(new GameTableFile(77, Store.GameCache).Overwrite());
        File.WriteAllText(PathOf("pinfo.json"), "damaged");
        Start();
        Store.Items.AddItem(Gold, 5);
        Assert.Equal((3005, 77), (Store.Items.GetItemCount(Gold), Store.GameCache.syncId));
        Assert.Equal(3000, Store.TableCache.inventoryCache.gold.gold);
    }

    [Fact]
    public void The_servers_copy_is_one_of_its_own()
    {
        Start();
        var synced = new GameTableFile(5, Store.GameCache).Overwrite()!;
        Store.Items.AddItem(5, -1);
        Assert.Equal((4, 5), (Store.GameCache.inventoryCache.heart.heart, synced.inventoryCache.heart.heart));
    }

    [Fact]
    public void A_download_replaces_the_state_but_keeps_friends()
    {
        Start();
        Store.GameCache.friendCache.friends.Add(new() { name = "Ida" });
        Store.Logs.AddMailFailLogCache(1);

        var download = new RSCacheDownloadAllPacket
        {
            star = { finalStage = 10007 },
            item = { items = { new() { itemId = 9020, quantity = 4 } } },
            attend = new() { battlePass = [[1, 2], [3]] },
        };
        Store.WriteDownloadCaching(900, download, null);

        Assert.Equal(10007, Store.Stages.GetBestClearStageNormal());
        Assert.Equal((4, 900, 900), (Store.Items.GetItemCount(9020), Store.GetTableSID(), Store.GameCache.syncId));
        Assert.Equal([3], Store.GameCache.userCache.attend.paid);
        Assert.Equal("Ida", Store.GameCache.friendCache.friends[0].name);
        Assert.False(Store.LogsCache.HasLogs());
        Assert.False(Store.IsAsyncCaching());
    }

    [Fact]
    public void A_failed_write_loses_nothing()
    {
        Start();
        Write(1, 500);
        Directory.CreateDirectory(PathOf("pinfo.json.new"));
        Store.Items.AddItem(Gold, 1);
        Store.DirtyCaching();
        Store.WriteDirtyCaching();
        Assert.Single(Store.LogsCache.savefailLogs);
        Assert.True(Store.GameCache.IsDirty);
        Assert.Equal(500, GamePlayFile.Read()!.inventoryCache.gold.gold);
        Directory.Delete(PathOf("pinfo.json.new"));
        Store.WriteDirtyCaching();
        Assert.Equal(501, GamePlayFile.Read()!.inventoryCache.gold.gold);
    }

    [Fact]
    public void A_running_stage_keeps_its_pieces_as_what_they_were()
    {
        Start();
        var stage = new StageCachingFile { mCrashPuzzleCache = { CurrentLimit = 7, mLastSelectStageMode = StageModeType.Challenge } };
        stage.level.tiles[TileLayer.Center] = new() { [4] = new ObstacleTileCache { index = 101, transStep = 2 } };
        stage.level.spawner[1] = [new SpawnerCache { index = 3 }];
        Assert.True(stage.Write());
        var read = StageCachingFile.Read()!;
        Assert.Equal(2, Assert.IsType<ObstacleTileCache>(read.level.tiles[TileLayer.Center][4]).transStep);
        Assert.Equal(3, read.level.GetSpawner(1, 3)!.index);
        Assert.Equal((7, StageModeType.Challenge), (read.mCrashPuzzleCache.CurrentLimit, read.mCrashPuzzleCache.mLastSelectStageMode));
    }

    /// <summary>Otherwise the lobby would fail at it in every run.</summary>
    [Fact]
    public void No_damage_in_a_running_stage_stops_the_game()
    {
        Start();
        var blocks = new QuestBlockConditionData { mCeremonyData = { [1] = 2 }, mBlockData = { [BlockType.Normal] = new() { [4] = new() { mCount = 3 } } } };
        var stage = new StageCachingFile { mCrashPuzzleCache = { CurrentLimit = 7, mBlockConditionData = blocks } };
        stage.level.tiles[TileLayer.Center] = new() { [4] = new ObstacleTileCache { index = 101 } };
        stage.Write();

        byte[] whole = File.ReadAllBytes(PathOf("pstage.json"))[..^Checksum.Length];
        for (int i = 0; i < whole.Length; i++)
        {
            byte[] damaged = [.. whole];
            damaged[i] = MessagePackCode.Nil;
            File.WriteAllBytes(PathOf("pstage.json"), damaged);

            if (StageCachingFile.Read() is { } read)
                Assert.DoesNotContain(null, read.level.tiles.Values);
        }
    }

    [Fact]
    public void A_change_in_the_second_of_a_sync_is_still_to_be_uploaded()
    {
        Start();
        Store.WriteDownloadCaching(Clock.Now, new(), null);
        Store.DirtyCaching();
        Store.WriteDirtyCaching();
        Assert.True(Store.IsAsyncCaching());
    }

    [Fact]
    public void A_download_that_can_not_be_written_is_no_success()
    {
        Start();
        Write(1, 500);
        Directory.CreateDirectory(PathOf("pinfo.json.new"));
        bool? success = null;
        Store.WriteDownloadCaching(900, new(), (done, _) => success = done);
        Assert.Equal((false, 500, 1), (success, Store.Items.GetItemCount(Gold), Store.GetCachingSID()));
    }

    [Fact]
    public void A_second_copy_of_the_game_gets_no_saves()
    {
        Start();
        using (SaveLock.Take())
            Assert.Throws<IOException>(SaveLock.Take);
        SaveLock.Take().Dispose();
    }

    [Fact]
    public void A_shop_log_without_date_takes_its_other()
    {
        var logs = new GameLogFile { shops = { new ShopLogData { pDate = 4 }, new ShopLogData { pDate = 4, date = 5 } } };
        Assert.Equal([4, 5], logs.GetShopLog()!.Select(static entry => entry.date));
    }
}
