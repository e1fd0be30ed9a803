using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Boosters;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Skills;

/// <summary>Puts the bombs on the board that the player's step in the booster event brings. It closes when both they and its show are done.</summary>
public sealed class UIStageEventBoosterPopup : UIBasePopup
{
    private const double ReplaceTime = 0.5, ShowTime = 1.2;

    private readonly ReplaceBoosterEvent mReplaceBoosterEvent = new();

    public int mBossterSound = 600;
    public Node? mReplaceFxObject;
    public Animator? mBoosterAni;
    public Label? mStep;

    /// <summary>Stands on the first piece that is replaced.</summary>
    public Node? mReplaceGroup;

    private bool mEndReplace, mEndAction;

    /// <param name="index">The step.</param>
    public static void OpenPopup(int index, Action? closeCallback)
    {
        if (UIManager.Instance.OpenModalWindow<UIStageEventBoosterPopup>() is { } popup)
            popup.Open(index, closeCallback);
        else
            closeCallback?.Invoke();
    }

    public void Open(int grade, Action? closeCallback)
    {
        mEndReplace = mEndAction = false;
        OpenPopup(closeCallback);
        if (PuzzleStageManager.Instance.CurrentPhaseBoard is not { } board || mReplaceBoosterEvent.StartBoosterEvent(board, grade) is not [var first, ..])
        {
            Close();
            return;
        }

        SoundManager.Instance.PlaySound(mBossterSound);
        ShowStep(grade);
        mReplaceGroup?.Position = first;
        mReplaceGroup.SetActiveSelf(true);
        Start(Show(board));
    }

    /// <summary>Closing early would take away the bombs that the player has earned.</summary>
    public override bool OnKeyEscapeExcute() => true;

    [Operation]
    public void BackGroundDisable() => mReplaceGroup.SetActiveSelf(false);

    [Operation]
    public void CallBackInvoke()
    {
        if (mEndReplace && mEndAction && !mIsClose)
            Close();
    }

    private IEnumerator<Wait> Show(PuzzleBoard board)
    {
        yield return ReplaceTime;
        mReplaceBoosterEvent.Resolve(board, OnReplaced);
        PuzzleStageManager.Instance.StreakStep = 0;
        yield return ShowTime - ReplaceTime;
        mEndAction = true;
        CallBackInvoke();
    }

    private void OnReplaced()
    {
        mEndReplace = true;
        CallBackInvoke();
    }

    private void ShowStep(int grade)
    {
        mReplaceFxObject.SetActiveSelf(true);
        mBoosterAni.SetIntegerEvent("step", grade);
        mStep.SetText(UIUtils.StringFormat(TextId.BoosterStep, grade));
    }

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIStageEventBoosterPopup>()?.ShowStep(grade: 3);
}
