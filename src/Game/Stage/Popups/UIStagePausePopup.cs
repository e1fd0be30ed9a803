using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Stage.Ready;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Popups;

/// <summary>Shown while the stage stands still: the player goes on, begins again, or leaves.</summary>
[GallerySample]
public sealed class UIStagePausePopup : UIBasePopup
{
    /// <summary>Seconds in which a confirmed warning makes room for the next window.</summary>
    private const float AfterWarning = 0.3f;

    public Toggle? mSound, mMusic, mVibrate;

    private Routine? mClosePopupRoutine;

    protected override void OnCreate()
    {
        base.OnCreate();
        var sounds = SoundManager.Instance;
        mSound?.Set(!sounds.mIsFXSoundMute);
        mMusic?.Set(!sounds.mIsBGMSoundMute);
        mVibrate?.Set(VibrationManager.IsVibrate);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        mClosePopupRoutine = null;
        TimeManager.Instance.StopTime();
    }

    protected override void OnDisable() => TimeManager.Instance.ResetTimeScale();

    public override bool OnKeyEscapeExcute()
    {
        OnClickContinueEvent();
        return true;
    }

    [Operation]
    public void OnEffectSound(bool on) => SoundManager.Instance.SetEffectSoundMute(!on);

    [Operation]
    public void OnBGMSound(bool on) => SoundManager.Instance.SetBGMMute(!on);

    [Operation]
    public void OnVibration(bool on) => VibrationManager.Instance.SetVibrate(on);

    [Operation]
    public void OnClickContinueEvent()
    {
        if (!mIsClose)
            mClosePopupRoutine ??= Start(CloseNextFrame());
    }

    [Operation]
    public void OnClickRetryEvent()
    {
        if (!mIsClose && !StageWarnings.Warn(() => UIUtils.DelayUnScaledTime(AfterWarning, Retry)))
            Retry();
    }

    [Operation]
    public void OnClickQuitEvent()
    {
        if (!mIsClose && !StageWarnings.Warn(Quit))
            Quit();
    }

    /// <summary>Restarts the stage by way of its ready window; when that can't open, at once.</summary>
    private void Retry()
    {
        if (mIsClose || !Running)
            return;

        if (UIManager.Instance.OpenModalWindow<UIWindowStageReady>() is not { } ready)
        {
            Restart();
            return;
        }

        ready.SetStageEnterEvent(retry: true, Restart);
        ready.SetStageCancelEvent(Quit);
    }

    private void Quit()
    {
        if (mIsClose)
            return;

        var stage = PuzzleStageManager.Instance;
        TutorialManager.Instance.TutorialStepStop();
        // Pieces may still fall: a stage that goes on would be saved once more, and offered again.
        stage.EndGame(isEndStage: true);
        new StageEndMsg(stage.LastStageType, IsHome: true, stage.LastSelectedStage, StageResult.Left, score: 0, eventScore: 0).Send();
        Close();
    }

    [Operation]
    public void OnHelpClik()
    {
        if (!mIsClose)
            UIManager.Instance.OpenModalWindow<UITutorialList>();
    }

    private static void Restart()
    {
        UIManager.Instance.InActiveWindowSubTopLayer();
        PuzzleStageManager.Instance.RestartGame();
    }

    private IEnumerator<Wait> CloseNextFrame()
    {
        yield return Wait.Frame;
        mClosePopupRoutine = null;
        Close();
    }
}
