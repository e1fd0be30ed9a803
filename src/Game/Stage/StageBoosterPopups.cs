namespace Brambello.Game.Stage;

// Not built yet.

/// <summary>Applies the items that were ticked before the stage.</summary>
public static class UIStageSkillItemBoosterPopup
{
    public static void Open(Action? closeCallback) => closeCallback?.Invoke();
}

/// <summary>Applies the step that was reached in a live event.</summary>
public static class UIStageEventBoosterPopup
{
    public static void OpenPopup(int index, Action? closeCallback) => closeCallback?.Invoke();
}
