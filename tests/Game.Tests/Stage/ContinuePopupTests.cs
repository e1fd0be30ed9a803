using Brambello.Engine.Widgets;
using Brambello.Game.Account.Ads;
using Brambello.Game.Assets.Media;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Popups;
using Brambello.Game.Stage.Ready;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Languages;
using Brambello.Game.Tests.Lobby;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Stage;

/// <summary>The popup of a stage that was just lost, with its own template.</summary>
public sealed class ContinuePopupTests : LobbyWindowTest
{
    private const int Diamond = (int)GoodsType.Diamond;

    private readonly UIMissionContinuePopup popup;

    public ContinuePopupTests() : base(isOnline: true)
    {
        Store.GameCache.eventCache.eventMasterDatas.Clear();
        Play(ToStage);
        Session.EndGame(false);
        popup = UIManager.Instance.OpenModalWindow<UIMissionContinuePopup>()!;
        popup.OpenPopup(Session.ContinueCount);
        Play("wait 0.5");
    }

    private static PuzzleStageManager Session => PuzzleStageManager.Instance;

    [Fact]
    public void An_event_sells_the_first_continue_at_its_price_and_no_other()
    {
        Store.Events.SetEventMasterData([new() { name = nameof(LimitedEvent.CONTINUE), id = 1, end = int.MaxValue, param1 = 33, param2 = 6 }]);
        Store.Items.AddItem(Diamond, 50);
        long diamonds = Count(Diamond);

        popup.OpenPopup(Session.ContinueCount);
        Assert.Equal(("", "6", true), (popup.mPriceLabel!.Text, popup.mEventPriceLabel!.Text, popup.mEventPriceLabel.Node.Active));
        var badge = popup.mEventPersentLabel!.Node.Parent!.Get<Widget>()!;
        Assert.True(AreaOf(badge).OverlapWith(AreaOf(Labelled(GameTableManager.GetText(1200106)))) < 0);
        popup.OnClickOkeyEvent();
        Play("wait 1");
        Assert.Equal(diamonds - 6, Count(Diamond));

        Session.EndGame(false);
        var second = UIManager.Instance.OpenModalWindow<UIMissionContinuePopup>()!;
        second.OpenPopup(Session.ContinueCount);
        string usual = $"{GameTableManager.Instance.ContentsConf!.continueCost![1]}";
        Assert.Equal((usual, false), (second.mPriceLabel!.Text, second.mEventPriceLabel!.Node.Active));
    }

    [Fact]
    public void The_price_on_the_button_is_taken_even_when_its_event_has_ended()
    {
        Store.Events.SetEventMasterData([new() { name = nameof(LimitedEvent.CONTINUE), id = 1, end = int.MaxValue, param1 = 33, param2 = 6 }]);
        Store.Items.AddItem(Diamond, 500);
        long diamonds = Count(Diamond);
        popup.OpenPopup(Session.ContinueCount);

        Store.Events.SetEventMasterData([]);
        popup.OnClickOkeyEvent();
        Assert.Equal(diamonds - 6, Count(Diamond));
    }

    private Rectangle AreaOf(Widget widget) => Rectangle.Of(widget, popup.Node);

    private Label Labelled(string text) => popup.Node.GetAllBelow<Label>().Single(label => label.Text == text);

    [Fact]
    public void The_jingle_of_a_loss_and_the_music_after_it_do_not_reach_into_the_continued_stage()
    {
        Assert.True(IsHeard("lost"));
        popup.OnClickContinueAd();
        Play("wait 0.5");
        Shown<UIAdLoadingPopup>()!.OnClose();
        Play("wait 1");

        Assert.Equal(StageState.Started, Session.CurrentStageState);
        Assert.False(IsHeard("lost"));
        Play("wait 7");
        Assert.False(IsHeard("lobby"));

        static bool IsHeard(string clip) => SoundManager.Instance.Node.GetAllBelow<AudioInfo>(hiddenToo: false)
            .Any(source => source.mAudio is { Playing: true } && source.GetAudioClip()!.Name == clip);
    }

    [Fact]
    public void The_offer_makes_way_for_the_ready_window()
    {
        Play("tap mReTry\nuntil UIWindowStageReady\ngone mBtnHome");
        Assert.False(popup.mFaileAni!.Node.Active);
    }

    [Fact]
    public void An_ad_continues_once_and_costs_no_diamonds()
    {
        var (diamonds, ads) = (Count(Diamond), AdManager.Instance.GetRewardAdRemainCount(AdApiType.STAGE_CONTINUE));

        Play("tap btn_ad\nuntil UIAdLoadingPopup\nwait 0.5");
        Shown<UIAdLoadingPopup>()!.OnClose();
        popup.OnClickContinueAd();
        Play("wait 1");

        Assert.Null(Shown<UIAdLoadingPopup>());
        Assert.Equal((1, StageState.Started), (Session.ContinueCount, Session.CurrentStageState));
        Assert.Equal((diamonds, ads - 1), (Count(Diamond), AdManager.Instance.GetRewardAdRemainCount(AdApiType.STAGE_CONTINUE)));
    }

    [Fact]
    public void Declining_warns_of_what_an_event_would_lose()
    {
        Store.GameCache.eventCache.eventMasterDatas.Add(new() { name = nameof(LimitedEvent.BOMB), id = 1, begin = 1, end = long.MaxValue / 2 });
        QuestManager.Instance.AddBlockData(5140);

        Play("tap btn_no\nuntil UIWindowDialogStageEventCacel\nwait 0.5");
        Shown<UIWindowDialogStageEventCacel>()!.OnClose();
        Play("wait 0.5");
        Assert.Empty(Store.LogsCache.newPlays);

        Play("tap btn_no\nuntil UIWindowDialogStageEventCacel\nwait 0.5");
        Shown<UIWindowDialogStageEventCacel>()!.OnConfirmClick();
        Assert.Single(Store.LogsCache.newPlays);
        Assert.NotNull(Shown<UIWindowStageReady>());
    }

    [Fact]
    public void A_stage_that_was_given_up_is_lost_once_and_sells_no_more_moves()
    {
        long diamonds = Count(Diamond);

        popup.OnStageRestart();
        popup.OnStageRestart();
        popup.OnClickOkeyEvent();
        popup.OnClickContinueAd();

        Assert.Single(Store.LogsCache.newPlays);
        Assert.Equal(diamonds, Count(Diamond));
        Assert.Null(Shown<UIAdLoadingPopup>());
    }
}
