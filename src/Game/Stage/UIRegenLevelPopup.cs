using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

// Not built yet.

/// <summary>Tells that the board gets new colours.</summary>
public sealed class UIRegenLevelPopup : UIBasePopup
{
    /// <param name="openCallback">Runs 0.1 s later: the board may begin.</param>
    public void OpenPopup(Action? openCallback, Action? closeCallback)
    {
        OpenPopup(closeCallback);
        World.Calls.After(this, 0.1, () => openCallback?.Invoke());
    }

    /// <summary>The board is done.</summary>
    public void CloseTrigger() => Close();
}
