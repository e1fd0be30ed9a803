using Brambello.Engine.Drawing;
using Brambello.Game.Flow;
using Brambello.Game.Stage;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Ui.Dialogs;

public sealed class DialogTests : ContentWindowTest
{
    private const int Question = 100000089, NetworkError = 100000094, Notice = 100000099, Confirm = 100000079;

    private readonly List<DialogButtonClickType> answers = [];

    private UIWindowDialogCommon Ask() => UIWindowDialogCommon.BaseOpen(Question, answers.Add)!;

    [Theory]
    [InlineData("mButtonText", DialogButtonClickType.Confirm)]
    [InlineData("button", DialogButtonClickType.Cancel)]
    [InlineData(null, DialogButtonClickType.Cancel)]
    public void The_answer_comes_when_the_dialog_is_gone_also_while_the_game_stands_still(string? tapped, DialogButtonClickType answer)
    {
        SceneWorld.Clock.Scale = 0;
        var dialog = Ask();
        Seconds(0.5);

        if (tapped is null)
            PressBack();
        else if (tapped == "button")
            Tap(402, 270);
        else
            Tap(tapped);

        Assert.Empty(answers);
        Seconds(0.5);
        Assert.False(dialog.Node.Active);
        Assert.Equal([answer], answers);
        Assert.Empty(Problems);
    }

    [Fact]
    public void It_says_what_it_was_given()
    {
        var dialog = UIWindowDialogCommon.BaseOpen("first", "second", null)!;
        Assert.Equal((Text(Notice), "first", "second", Text(Confirm)),
            (dialog.mTitle!.Text, dialog.mDescription!.Text, dialog.mSubDescription!.Text, dialog.mButtonText!.Text));
        Frames(2);
        Assert.True(dialog.mDescription.Node.Position.Y > dialog.mSubDescription.Node.Position.Y + 100);
        Assert.False(dialog.IsResendPopup);

        var other = UIWindowDialogCommon.SystemMessageOpen(NetworkError, null)!;
        Assert.False(other.mSubDescription!.Node.Active);
        Assert.True(other.mCard!.Height < dialog.mCard!.Height);
        Assert.True(other.IsResendPopup);
        Assert.Equal((SortingLayer.Top, 900), (other.mPanel!.SortingLayer, other.mPanel.SortingOrder));
    }

    [Fact]
    public void A_dialog_that_stays_reports_each_press_and_the_next_one_closes_again()
    {
        var dialog = Ask();
        dialog.SetDontClose(true, true);
        dialog.OnConfirmClick();
        dialog.OnClose();
        Seconds(0.5);
        Assert.True(dialog.Node.Active);
        PressBack();
        Seconds(0.5);
        Assert.Equal([DialogButtonClickType.Confirm, DialogButtonClickType.Cancel, DialogButtonClickType.Cancel], answers);

        Assert.Same(dialog, Ask());
        dialog.OnConfirmClick();
        Seconds(0.5);
        Assert.False(dialog.Node.Active);
    }

    [Fact]
    public void The_back_key_closes_the_next_dialog_after_one_that_ignored_it()
    {
        var dialog = Ask();
        dialog.IgnoreBackKey();
        PressBack();
        Seconds(0.5);
        Assert.True(dialog.Node.Active);
        dialog.OnConfirmClick();
        Seconds(0.5);

        Assert.Same(dialog, Ask());
        PressBack();
        Seconds(0.5);
        Assert.False(dialog.Node.Active);
    }

    [Fact]
    public void Each_of_two_dialogs_tells_its_own_opener()
    {
        var first = Ask();
        var second = UIWindowDialogCommon.BaseOpen(Question, null)!;
        Assert.NotSame(first, second);
        Seconds(0.5);
        PressBack();
        Seconds(0.5);
        Assert.Equal((true, false), (first.Node.Active, second.Node.Active));
        Assert.Empty(answers);
    }

    [Fact]
    public void Only_the_first_answer_counts_while_it_closes()
    {
        Ask();
        Seconds(0.5);
        Tap("mButtonText");
        PressBack();
        Tap(402, 270);
        Seconds(0.5);
        Assert.Equal([DialogButtonClickType.Confirm], answers);
    }

    [Fact]
    public void System_messages_outlive_their_scene()
    {
        var notice = Ask();
        var message = UIWindowDialogCommon.SystemMessageOpen(Question, answers.Add)!;
        Windows.RemoveUISubTopLayer();
        Assert.Equal((true, false), (notice.Destroyed, message.Destroyed));
        message.OnConfirmClick();
        Seconds(0.5);
        Assert.Equal([DialogButtonClickType.Confirm], answers);
    }

    [Fact]
    public void One_network_error_is_enough()
    {
        int closed = 0;
        var popup = UINetworkErrorPopup.Open(Notice, NetworkError, Confirm, () => closed++, 1004)!;
        Assert.Equal(Text(NetworkError) + "[1004]", popup.mDescription!.Text);
        Assert.Null(UINetworkErrorPopup.OpenModal(Notice, Question, Confirm, null));
        Seconds(0.5);
        Tap("mButtonName");
        Seconds(0.5);
        Assert.Equal(1, closed);
        Assert.Same(popup, UINetworkErrorPopup.OpenModal(Notice, NetworkError, Confirm, null));
        Assert.Equal(Text(NetworkError), popup.mDescription.Text);
        Assert.Empty(Problems);
    }
}

public sealed class NetworkErrorInStageTests : GameTest
{
    [Theory]
    [InlineData(StageState.Started, StageState.Paused, StageState.Started)]
    [InlineData(StageState.Paused, StageState.Paused, StageState.Paused)]
    [InlineData(StageState.Finished, StageState.Finished, StageState.Finished)]
    public void Only_a_stage_that_is_played_stands_still(StageState before, StageState meanwhile, StageState after)
    {
        UseContent();
        var game = Launch();
        Until(() => game.GetCurSceneType() == GameSceneType.LoginScene);
        game.ChangeScene(GameSceneType.StageScene, null, false);
        Until(() => game.GetCurSceneType() == GameSceneType.StageScene);

        var stage = PuzzleStageManager.Instance;
        stage.OnChangeStageState(before);
        var popup = UINetworkErrorPopup.Open(0, 0, 0, null, -1)!;
        Assert.Equal(meanwhile, stage.CurrentStageState);
        popup.OnConfirm();
        Assert.Equal(after, stage.CurrentStageState);
    }
}
