using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

// Not built yet.

/// <summary>Shows at the beginning what the stage asks for, and closes by itself.</summary>
public sealed class UIMissionAlarmPopup : UIBasePopup
{
    /// <param name="isBoss">1 shows the boss in place of the goals.</param>
    public void OpenPopup(int isBoss, List<CollectBlockGoal> goals, Action? closeCallback)
    {
        base.OpenPopup(closeCallback);
        Close();
    }
}
