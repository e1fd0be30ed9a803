using Brambello.Game.Account.Ads;
using Brambello.Game.Events;
using Brambello.Game.Events.MagicPot;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Events.MagicPot;

public sealed class MagicPotTests() : BoothTest<UIEventMagicpotPopup>(LimitedEvent.MAGICPOT)
{
    private const int Whale = 101, Frog = 102;

    [Fact]
    public void Blocks_of_won_stages_bring_reagent_that_outlasts_the_day()
    {
        GameTableManager.Instance.ContentsConf!.eMagicpotRequire = [300, 800];
        EndStage(won: false, (Whale, 500));
        EndStage(won: true, (Whale, 450), (Frog, 400));
        var popup = Open();
        popup.OnClickGetByBreakBlockCount();
        Assert.Equal("850/800", Text(popup.mBreaklBlockRatioLabels[0]));
        popup.OnClickGetByBreakBlockCount();
        popup.OnClickGetByBreakBlockCount();
        Assert.Equal(("800/800", "20", true), (Text(popup.mBreaklBlockRatioLabels[0]), Text(popup.mReagentCountLabel), popup.mToggleBlockButton.mIsComplete));

        PassDays(1);
        Assert.Equal([[20], [0, 0, 0]], Record.data[1..]);
    }

    [Fact]
    public void The_days_blocks_are_capped()
    {
        Record.data[MagicPotEvent.Counters] = [32000, 0, 0];
        EndStage(won: true, (Whale, 1000));
        Assert.Equal(short.MaxValue, MagicPotEvent.Count(Record, MagicPotEvent.Blocks));
    }

    [Fact]
    public void The_third_ad_is_the_last()
    {
        Record.data[MagicPotEvent.Counters] = [0, 0, 2];
        var popup = Open();
        popup.OnClickGetByAd();
        WatchAd();
        Assert.Equal(("10", true), (Text(popup.mReagentCountLabel), popup.mToggleAdButton.mIsComplete));
        Assert.Equal(0, AdManager.Instance.GetRewardAdRemainCount(AdApiType.EVENT_MAGICPOT));
    }

    [Fact]
    public void A_draw_takes_its_price_once_and_needs_it()
    {
        Record.data[MagicPotEvent.Reagent] = [MagicPotEvent.PriceOf(MagicPotEvent.GOLD_GACHA_INDEX) + 5];
        long gold = Count(Gold);
        var popup = Open();
        popup.OnClickGoldGacha();
        popup.OnClickGoldGacha();
        TakePrize();
        popup.OnClickGoldGacha();
        Game.Seconds(2.5);
        Assert.Equal(5, MagicPotEvent.ReagentOf(Record));
        Assert.True(Count(Gold) > gold);
    }

    [Fact]
    public void Closing_while_the_pot_boils_drops_the_draw()
    {
        int price = MagicPotEvent.PriceOf(MagicPotEvent.BOOSTER_GACHA_INDEX);
        Record.data[MagicPotEvent.Reagent] = [price];
        long wealth = Wealth;
        var popup = Open();
        popup.OnClickBoosterGacha();
        Game.Seconds(1.9);
        popup.OnClose();
        Game.Seconds(1);
        Assert.Equal((wealth, price, false), (Wealth, MagicPotEvent.ReagentOf(Record), UIUtils.GetClickLock()));
    }
}
