using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Popups;

/// <summary>Tells that the board gets new colours.</summary>
public sealed class UIRegenLevelPopup : UIBasePopup
{
    private const int Shuffling = 1200002, MostDots = 3;
    private const double DotTime = 0.4, OpenDelay = 0.1, CloseDelay = 0.2;

    public Label? mTextLabel;
    public Animator? mAnimator;

    private Routine? mAnimateTextRoutine;

    /// <param name="openCallback">Runs a little later: the board may begin.</param>
    public void OpenPopup(Action? openCallback, Action? closeCallback)
    {
        OpenPopup(closeCallback);
        Stop(mAnimateTextRoutine);
        if (mTextLabel is not null)
            mAnimateTextRoutine = Start(AnimateText(mTextLabel));
        SoundManager.Instance.PlaySound(StageSounds.Reshuffle);
        SceneWorld.Calls.After(this, OpenDelay, () => openCallback?.Invoke());
    }

    /// <summary>Closes the popup when the board is done.</summary>
    public void CloseTrigger()
    {
        mAnimator.Alive()?.SetTrigger("Close");
        Stop(mAnimateTextRoutine);
        SceneWorld.Calls.After(this, CloseDelay, Close);
    }

    /// <summary>Nobody can leave before the board is done: the stage would stand still for good.</summary>
    public override bool OnKeyEscapeExcute() => true;

    private static IEnumerator<Wait> AnimateText(Label label)
    {
        string text = GameTableManager.GetText(Shuffling);
        for (int dots = 1; ; dots = dots % MostDots + 1)
        {
            label.Text = text + new string('.', dots);
            yield return DotTime;
        }
    }

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIRegenLevelPopup>()?.OpenPopup(openCallback: null, closeCallback: null);
}
