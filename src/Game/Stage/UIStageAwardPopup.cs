using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

// Not built yet.

/// <summary>Announces the bonus for the moves that are left, and closes by itself.</summary>
public sealed class UIStageAwardPopup : UIBasePopup
{
    public override void OpenPopup(Action? closeCallback)
    {
        base.OpenPopup(closeCallback);
        Close();
    }
}
