using Brambello.Game.Core.Messages;
using Brambello.Game.Stage;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.State;

/// <summary>The game is killed at every moment in which it has its hands on a file.</summary>
public sealed class KilledGameTests : StateTest
{
    private static (long Diamonds, int Stage, bool CanGoOn) Kept =>
        (Store.Items.GetItemCount(6), Store.Stages.GetBestClearStageNormal(), StageCachingFile.Read() is { mCrashPuzzleCache.CurrentLimit: > 0 });

    private void PlayUntilTheLastMove()
    {
        Start();
        Store.GameCache.inventoryCache.diamond.diamond = 50;
        Store.GameCache.stageCache.final = 0;
        Store.WriteGameCaching(true);
        new StageCachingFile { mCrashPuzzleCache = { CurrentLimit = 1 } }.Write();
    }

    [Fact]
    public void A_win_is_kept_whole_or_not_at_all_and_never_twice()
    {
        var seen = new List<(long, int, bool)>();
        for (int steps = 0; ; steps++)
        {
            PlayUntilTheLastMove();
            Start(new DyingDisk(steps));
            PuzzleStageManager.Instance.LastSelectedStage = 10001;
            bool survived = Record.Exception(static () => Send(new StageEndMsg(StageModeType.Normal, true, 10001, 1, 1000, 0))) is not Killed;
            Start();
            if (seen.LastOrDefault() != Kept)
                seen.Add(Kept);
            if (survived)
                break;
        }

        Assert.Equal([(50, 0, true), (50, 0, false), (65, 10001, false)], seen);
    }

    [Fact]
    public void A_purchase_is_kept_with_its_price_or_not_at_all_and_never_logged_without_it()
    {
        Tables["shop.csv"] = "index,onSale,limitType,itemId,itemCount,moneyType,price\n1,1,Day,9010,3,6,15";
        var seen = new List<(long Diamonds, long Hammers, int Counted, int Logged)>();
        for (int steps = 0; ; steps++)
        {
            Start();
            Store.WriteDownloadCaching(1, new() { diamond = { diamond = 50 } }, null);
            Start(new DyingDisk(steps));
            bool survived = Record.Exception(static () =>
            {
                Send(new ShopBuyMsg(1));
                Store.WriteDirtyCaching();
            }) is not Killed;
            Start();
            var kept = (Store.Items.GetItemCount(6), Store.Items.GetItemCount(9010), Store.Purchases.GetLimitUseCount(1), Store.LogsCache.shops.Count);
            if (seen.LastOrDefault() != kept)
                seen.Add(kept);
            if (survived)
                break;
        }

        Assert.Equal([(50, 0, 0, 0), (35, 3, 1, 0), (35, 3, 1, 1)], seen);
    }

    /// <summary>Otherwise the next upload would send old values over the account.</summary>
    [Fact]
    public void The_servers_copy_is_never_newer_than_the_state_beside_it()
    {
        var seen = new List<(long, long)>();
        for (int steps = 0; ; steps++)
        {
            Start();
            Store.WriteDownloadCaching(1, new() { gold = { gold = 1 } }, null);
            Start(new DyingDisk(steps));
            bool survived = Record.Exception(static () => Store.WriteDownloadCaching(2, new() { gold = { gold = 2 } }, null)) is not Killed;
            Start();
            Assert.True(Store.IsAsyncCaching());
            var kept = (Store.Purse.GetGoldCount(), Store.GetTableSID());
            if (seen.LastOrDefault() != kept)
                seen.Add(kept);
            if (survived)
                break;
        }

        Assert.Equal([(1, 1), (2, 2)], seen);
    }
}
