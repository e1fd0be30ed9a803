using Brambello.Engine.Platform;
using Brambello.Game.Core;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Stage.Results;
using Brambello.Game.Tests.Lobby.Shop;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Ui;

public sealed class QuestionTests : ShopTest
{
    private readonly List<DialogButtonClickType> answers = [];

    private static int Appraised => LocalPrefs.GetIntFromKey(LocalPrefs.PREFS_SETTING_APPRAISE, 0);

    [Fact]
    public void Two_quick_presses_on_a_warning_leave_the_stage_once()
    {
        UIWindowDialogStageEventCacel.Open("", "", "special_small_missile", 3, answers.Add);
        var warning = Shown<UIWindowDialogStageEventCacel>();
        warning.OnConfirmClick();
        warning.OnConfirmClick();
        Assert.Equal([DialogButtonClickType.Confirm], answers);
        Assert.Equal(("x3", true), (warning.mCount!.Text, warning.mIsClose));
    }

    [Fact]
    public void The_answer_to_one_question_may_ask_the_next()
    {
        List<int> buttons = [];
        var first = UICommonPopupTwoButton.Open(100000168, 100000169, 100000171, 100000170, button =>
        {
            buttons.Add(button);
            UICommonPopupTwoButton.Open(100000172, 100000173, 100000078, 100000079, buttons.Add);
        })!;
        PressBack();
        first.OnYesClick();
        Settle();
        Shown<UICommonPopupTwoButton>().OnYesClick();
        Settle();
        Assert.Equal([0, 1], buttons);
    }

    [Fact]
    public void The_download_question_needs_its_data()
    {
        Assert.True(Windows.OpenModalWindow<UIWindowDialogUpdate>()!.mIsClose);
        var dialog = Windows.OpenModalWindow<UIWindowDialogUpdate>(new UIWindowDialogUpdateData(100000090, 12, mVersion: null, answers.Add))!;
        PressBack();
        Assert.Equal(UIUtils.StringFormat(100000092, "12"), dialog.mDescription!.Text);
        Assert.Equal([DialogButtonClickType.Cancel], answers);
    }

    [Fact]
    public void A_servers_refusal_is_told_with_its_code_and_an_unknown_one_counts_as_confirmed()
    {
        Assert.False(ServerErrors.WebErrPopup(2016, answers.Add, isSystemMsg: false));
        Assert.Equal([DialogButtonClickType.Confirm], answers);
        Assert.True(ServerErrors.WebErrPopup(3007, callback: null, isSystemMsg: false));
        Assert.Equal($"{Text(1200011)}[3007]", ConfirmDialog());
        Assert.True(ServerErrors.LackErrorCheck(2000));
        Assert.Equal(Text(11000255), ConfirmDialog());
        Assert.True(IsShown<UIWindowShopHeart>());
    }

    [Theory]
    [InlineData(10018, 1, false, true)]
    [InlineData(10048, 0, false, true)]
    [InlineData(10048, 1, false, false)]
    [InlineData(10018, 0, true, false)]
    [InlineData(10019, 0, false, false)]
    public void The_rating_prompt_comes_after_two_stages(int stage, int appraised, bool isInReview, bool comes)
    {
        GameSceneManager.Instance.Configuration = new() { mAppReview = isInReview };
        LocalPrefs.SetIntFromKey(LocalPrefs.PREFS_SETTING_APPRAISE, appraised);
        RatingPrompt.OnFirstClear(stage);
        Assert.Equal(comes, IsShown<UIWindowDialogAppraise>());
    }

    [Fact]
    public void A_player_who_likes_the_game_is_led_to_the_store_and_not_asked_again()
    {
        GameSceneManager.Instance.Configuration = new() { mAppReview = false, mGoogleStoreURL = "https://store.example/" };
        RatingPrompt.OnFirstClear(10018);
        Shown<UIWindowDialogAppraise>().OnConfirmClick();
        Settle();
        Assert.Equal((0, true), (Appraised, Shown<UIWindowDialogReview>().mViewObject[0]!.Active));
        Shown<UIWindowDialogReview>().OnConfirmClick();
        Assert.Equal((1, "https://store.example/"), (Appraised, PlatformServices.Instance.Browser.Opened.Single()));
    }

    [Fact]
    public void The_back_key_on_the_rating_prompt_only_notes_the_wish()
    {
        UIWindowDialogAppraise.Open(answers.Add);
        PressBack();
        Assert.Equal((1, true), (Appraised, IsShown<UIWindowDialogAppraise>()));
        Assert.Empty(answers);
    }
}
