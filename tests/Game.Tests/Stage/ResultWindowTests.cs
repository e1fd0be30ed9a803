using Brambello.Game.Lobby.Shop;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Ready;
using Brambello.Game.Stage.Results;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Stage;

public sealed class ResultWindowTests : StageWindowTest
{
    public ResultWindowTests()
    {
        Define<UIWindowDialogCommon>();
        DefineReal<UIWindowStageReady>();
        DefineReal<UIWindowGameResultNormal>();
        Level(Rows, reds: 10);
        Files["config_BE.csv"] = $"index,keyword,value\n1,mainStageRange,\"{{{FirstStage},{FirstStage + 1}}}\"";
        Files["stage_schedule.csv"] = "index,openStage,openTime\n";
    }

    private static UIWindowGameResultNormal Win(int stage = FirstStage, short hearts = 0, short rate = 0, params ReadOnlySpan<(int Item, int Count)> rewards)
    {
        Store.Stages.SetLastSelectStage(StageModeType.Normal, stage);

        var result = new UIGameReultData
        {
            mMode = StageModeType.Normal,
            mResult = 1,
            mGrade = 2,
            mStageId = (short)stage,
            mFirstClear = true,
            mHartCount = hearts,
            mEventRate = rate,
            mScore = 1200,
            mEvnetScore = 34,
        };
        foreach (var (item, count) in rewards)
            result.AddReceived(item, count);

        return Windows.OpenModalWindow<UIWindowGameResultNormal>(result)!;
    }

    [Fact]
    public void Rewards_stand_in_order_and_an_event_marks_only_the_diamonds_that_it_multiplied()
    {
        EnterWithWindows(",heart", ",3");
        var window = Win(hearts: 3, rate: 2, rewards: [((int)GoodsType.Gold, 1500), ((int)GoodsType.Diamond, 20)]);
        Seconds(3);
        var shown = window.mRewardGroupArray.Where(static slot => slot!.Node.Active).ToList();
        Assert.Equal(["3", "20", "1,500"], shown.Select(static slot => slot!.mCountLabel!.mLabel!.Text));
        Assert.Equal([false, true, false], shown.Select(static slot => slot!.mEventGroup!.Active));
        Assert.Equal((UIUtils.StringFormat(1019114, 1), "1,234", 2),
            (window.mStageText!.Text, window.mScoreLabel!.mLabel!.Text, window.mGradeAni!.GetInt("star")));
    }

    [Fact]
    public void Rewards_have_their_room_while_they_grow()
    {
        Define("reward", """<animator><state name="come" seconds="1" scale="0>1"/></animator>""");
        EnterWithWindows();
        UIGameResultRewardItem?[] slots = [];
        SceneWorld.Calls.After(PuzzleStageManager.Instance, 0.1, () =>
            slots = Win(rewards: [((int)GoodsType.Diamond, 20), ((int)GoodsType.Gold, 1500)]).mRewardGroupArray);
        Seconds(2);
        Assert.True(slots[1]!.Node.LocalPosition.X - slots[0]!.Node.LocalPosition.X >= 176);
    }

    [Fact]
    public void After_the_last_stage_there_are_confetti_and_only_the_way_home()
    {
        EnterWithWindows();
        var window = Win();
        Assert.Equal((true, false), (window.mBtnGroup[1]!.Active, window.mAllWon!.Active));
        window = Win(FirstStage + 1);
        Assert.Equal((false, true), (window.mBtnGroup[1]!.Active, window.mAllWon!.Active));
    }

    [Fact]
    public void Touches_wait_for_the_window_but_never_longer_than_it_is_there()
    {
        EnterWithWindows();
        Win();
        Assert.True(UIUtils.GetClickLock());
        Seconds(1.1);
        Assert.False(UIUtils.GetClickLock());
        Win().InActive();
        Assert.False(UIUtils.GetClickLock());
    }

    [Fact]
    public void Next_leads_to_the_next_stage_if_there_is_a_heart()
    {
        Define<UIWindowShopHeart>();
        EnterWithWindows();
        int hearts = Hearts;
        Store.Items.AddItem((int)GoodsType.Heart, -hearts);
        var window = Win();
        window.OnNext();
        Shown<UIWindowShopHeart>().Close();
        Assert.Null(Windows.FindUIWindow<UIWindowStageReady>(active: true));

        Store.Items.AddItem((int)GoodsType.Heart, 1);
        window.OnNext();
        Shown<UIWindowStageReady>();
        Store.Stages.GetLastSelectStage(out _, out short stage);
        Assert.Equal(FirstStage + 1, stage);
    }

    [Theory]
    [InlineData(0, 3, false, "", "", 0)]
    [InlineData(2, 3, true, "1", "3/5", 0.6f)]
    [InlineData(2, 5, true, "2", "0/10", 0)]
    [InlineData(2, 14, true, "2", "9/10", 0.9f)]
    [InlineData(2, 15, true, "Full", "", 1)]
    public void New_medals_bring_the_pass_further(int gained, int owned, bool isShown, string level, string value, float bar)
    {
        Settings["playpassTicket"] = "950301";
        Files["e_playpass.csv"] = "index,month,medal,medalTotal\n1,0,5,5\n2,0,10,15";
        EnterWithWindows();
        GameTableManager.Instance.LoadAttendanceTable();
        Store.Items.AddItem(950301, owned);
        var pass = Win().mPassLevel!;
        pass.Show(gained);
        Assert.Equal(isShown, pass.Node.Active);
        if (!isShown)
            return;
        Assert.Equal((level, bar), (pass.mPlayPassLevel!.Text, pass.mLevelPersentSlider!.Value));
        Assert.Equal(value, pass.mPlayPassValue!.Node.Active ? pass.mPlayPassValue.Text : "");
    }
}
