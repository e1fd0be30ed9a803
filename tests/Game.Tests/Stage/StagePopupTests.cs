using Brambello.Game.Assets.Media;
using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.Stage.Popups;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Stage;

/// <summary>The windows over a stage. Buttons of a closing one can still be pressed, and what they do costs something.</summary>
public sealed class StagePopupTests : StageWindowTest
{
    private const string Closing = "layer=\"Middle\" animator=\"slow\"";

    public StagePopupTests()
    {
        Define("slow", """
            <animator name="slow" time="unscaled">
              <when on="true" seconds="0.1" scale="0.8>1"/>
              <when on="false" seconds="0.3" alpha="1>0" end="CloseAction"/>
            </animator>
            """);
    }

    private void Play()
    {
        Level("RRGYB\nBYRGY\nGBYBG", reds: 30);
        Enter();
        Settle();
    }

    [Fact]
    public void Continues_get_dearer_and_end()
    {
        Define<UIMissionContinuePopup>(Closing, "<group name=\"mBtnYes\"/>");
        Play();
        Store.Items.AddItem((int)GoodsType.Diamond, 200);
        var left = new List<long>();
        for (int i = 0; i <= 5; i++)
        {
            Session.EndGame(false);
            var popup = Windows.OpenModalWindow<UIMissionContinuePopup>()!;
            popup.OpenPopup(Session.ContinueCount);
            for (int presses = 0; presses < 2 && popup.mBtnYes!.Active; presses++)
                popup.OnClickOkeyEvent();
            left.Add(Store.Purse.GetDiamondCount());
            Seconds(0.5);
        }

        Assert.Equal([191, 172, 153, 134, 115, 115], left);
    }

    [Theory]
    [InlineData(LimitedEvent.BOOSTER, "special_small_bomb")]
    [InlineData(LimitedEvent.BOMB, "special_small_missile")]
    public void A_player_who_would_lose_something_of_an_event_is_warned_before_leaving(LimitedEvent kind, string loss)
    {
        Define<UIStagePausePopup>(Closing);
        Define<UIWindowDialogStageEventCacel>(content: "<sprite name=\"mIcon\"/>");
        Play();
        TimeManager.Instance.HasLoginSession = true;
        TimeManager.Instance.SetRealServerTime(1000, isSetDayExpire: false);
        Store.GameCache.eventCache.eventMasterDatas.Add(new() { name = kind.ToString(), id = 1, begin = 1, end = 5000 });
        Store.GameCache.eventCache.events[1] = new() { last = 2 };
        Store.Stages.SetNormalMaxStage();
        QuestManager.Instance.AddBlockData(5140);
        Session.OnPauseButtonPressed();

        Shown<UIStagePausePopup>().OnClickRetryEvent();
        Assert.Equal(loss, Shown<UIWindowDialogStageEventCacel>().mIcon!.SpriteName);
        Shown<UIWindowDialogStageEventCacel>().OnClose();
        Shown<UIStagePausePopup>().OnClickQuitEvent();
        Assert.Empty(Store.LogsCache.newPlays);
        Shown<UIWindowDialogStageEventCacel>().OnConfirmClick();
        Assert.Single(Store.LogsCache.newPlays);
    }

    [Fact]
    public void Each_switch_of_the_pause_silences_what_it_shows()
    {
        DefineReal<UIStagePausePopup>();
        Play();
        Session.OnPauseButtonPressed();
        var pause = Shown<UIStagePausePopup>();
        pause.mSound!.Value = false;
        Assert.Equal((true, false), (SoundManager.FXSoundMute, SoundManager.BGMSoundMute));
        (pause.mSound.Value, pause.mMusic!.Value) = (true, false);
        Assert.Equal((false, true), (SoundManager.FXSoundMute, SoundManager.BGMSoundMute));
    }

    /// <summary>Pieces may still fall meanwhile.</summary>
    [Fact]
    public void A_stage_is_left_once_and_not_offered_again()
    {
        Define<UIStagePausePopup>(Closing);
        Play();
        Swap(2, 1, 2, 0);
        Seconds(0.2);
        Session.OnPauseButtonPressed();
        var popup = Shown<UIStagePausePopup>();
        popup.OnClickQuitEvent();
        popup.OnClickQuitEvent();
        Seconds(3);
        Assert.Equal(-1, Assert.Single(Store.LogsCache.newPlays).result);
        Assert.Null(StageCachingFile.Read());
    }
}
