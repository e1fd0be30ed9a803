using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

// Not built yet.

/// <summary>The stage is lost, unless the player buys more moves or seconds.</summary>
public sealed class UIMissionContinuePopup : UIBasePopup
{
    /// <param name="contiinueCount">How often he did so already.</param>
    public void OpenPopup(int contiinueCount) => OpenPopup(null);
}
