using Brambello.Game.Account.Options;
using Brambello.Game.Core;
using Brambello.Game.Flow;
using Brambello.Game.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Stage.Results;

/// <summary>Asks twice in the early stages whether the player likes the game: a yes leads to the store, a no to the support.</summary>
public static class RatingPrompt
{
    private const int FirstAskedAt = 10018, AskedAgainAt = 10048;
    private const int AskForReview = 0, AskForAdvice = 1;

    /// <summary>Seconds in which one dialog makes room for the next.</summary>
    private const float Pause = 0.3f;

    private static bool IsSettled => LocalPrefs.GetIntFromKey(LocalPrefs.PREFS_SETTING_APPRAISE, defaultValue: 0) != 0;

    /// <summary>Asks after the first win of certain stages.</summary>
    public static void OnFirstClear(int stageId)
    {
        bool isDue = stageId == FirstAskedAt || (stageId == AskedAgainAt && !IsSettled);
        if (isDue && WebManager.IsConnectInternet() && GameSceneManager.Instance.Configuration is { mAppReview: false })
            UIWindowDialogAppraise.Open(OnRated);
    }

    private static void OnRated(DialogButtonClickType answer)
    {
        bool likesIt = answer == DialogButtonClickType.Confirm;
        if (!likesIt)
            Settle();
        UIUtils.DelayUnScaledTime(Pause, () => UIWindowDialogReview.Open(likesIt ? AskForReview : AskForAdvice, likesIt ? OnReviewAnswer : OnAdviceAnswer));
    }

    private static void OnReviewAnswer(DialogButtonClickType answer)
    {
        if (answer != DialogButtonClickType.Confirm)
            return;
        Settle();
        WebPages.Open(GameSceneManager.Instance.Configuration?.GoogleStoreURL);
    }

    private static void OnAdviceAnswer(DialogButtonClickType answer)
    {
        if (answer == DialogButtonClickType.Confirm)
            UIUtils.DelayUnScaledTime(Pause, static () => UIManager.Instance.OpenModalWindow<UIServiceCenterPopup>());
    }

    private static void Settle() => LocalPrefs.SetIntFromKey(LocalPrefs.PREFS_SETTING_APPRAISE, 1);
}
