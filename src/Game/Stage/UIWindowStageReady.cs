using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

/// <summary>Shown before every stage and every new try.</summary>
public sealed class UIWindowStageReady : UIBaseWindow
{
    private Action? mStageEnterCallBack, mCancelEvent;

    /// <param name="retry">A stage that is being played begins anew.</param>
    public void SetStageEnterEvent(bool retry, Action? callback) => mStageEnterCallBack = callback;

    public void SetStageCancelEvent(Action? callback) => mCancelEvent = callback;
}
