using Brambello.Engine.Time;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Stage.Popups;

/// <summary>Announces the bonus for the moves that are left, and closes by itself.</summary>
[GallerySample]
public sealed class UIStageAwardPopup : UIBasePopup
{
    private const double Shown = 1.8;

    public override void OpenPopup(Action? closeCallback)
    {
        UIEvent.SendExpression(ExpressionAni.PROGRESS);
        base.OpenPopup(closeCallback);
        SoundManager.Instance.PlaySound(StageSounds.Award);
        SoundManager.Instance.PlaySound(SoundManager.mAwardBgmSound);
        Start(CloseLater());
    }

    private IEnumerator<Wait> CloseLater()
    {
        yield return Shown;
        if (!mIsClose)
            Close();
    }
}
