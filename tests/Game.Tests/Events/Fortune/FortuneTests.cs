using Brambello.Game.Account.Ads;
using Brambello.Game.Events;
using Brambello.Game.Events.Fortune;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Events.Fortune;

public sealed class FortuneTests() : BoothTest<UIEventFortunePopup>(LimitedEvent.FORTUNE, param1: 600)
{
    [Fact]
    public void An_ad_breaks_a_cookie_and_the_next_comes_after_the_wait()
    {
        long wealth = Wealth;
        var popup = Open();
        Game.Play("tap mAdViewObject");
        WatchAd();
        TakePrize();
        Assert.True(Wealth > wealth);
        Assert.Equal((1001, FortuneState.Delivery, false), (Record.last, popup.mState, HasBadge));
        Assert.Equal(1, AdManager.Instance.GetAdRecord(AdApiType.EVENT_FORTUNE)!.UsedCount);
        Assert.Equal("10:00", Text(popup.mCoolTimeLabel));

        PassSeconds(601);
        Game.Frame();
        Assert.Equal((FortuneState.Cookie, UIUtils.StringFormat(UIEventFortunePopup.LevelText, 2), true), (popup.mState, Text(popup.mLevelLabel), HasBadge));
    }

    [Fact]
    public void An_ad_that_ends_after_midnight_opens_the_new_days_first_cookie()
    {
        Record.last = 1002;
        Open().OnAdView();
        Game.Seconds(0.5);
        PassDays(1);
        Game.Seconds(0.3);
        Assert.Equal(1001, Record.last);
        Assert.InRange(FortuneEvent.WaitOf(Record), 595, 600);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(8, true)]
    public void Only_the_event_s_end_brings_a_dialog_and_no_mere_midnight(int days, bool hasEnded)
    {
        var popup = Open();
        PassDays(days);
        popup.OnAdView();
        Assert.Equal(hasEnded, Shown<UIWindowDialogCommon>() is not null);
    }

    [Theory]
    [InlineData(0, FortuneState.Cookie)]
    [InlineData(1007, FortuneState.SoldOut)]
    public void The_window_closes_with_either_picture(int last, FortuneState state)
    {
        Record.last = last;
        Assert.Equal(state, Open().mState);
        Game.Play("tap btn_close\nwait 0.5");
        Assert.Null(Shown<UIEventFortunePopup>());
    }

    [Fact]
    public void Closing_before_the_ad_begins_shows_none_and_frees_the_touches()
    {
        var popup = Open();
        popup.OnAdView();
        popup.Close();
        Game.Seconds(0.6);
        Assert.False(AdManager.Instance.IsPlayingRewardedAd() || UIUtils.GetClickLock());
    }
}
