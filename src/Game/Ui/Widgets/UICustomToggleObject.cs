using Brambello.Engine.Scenes;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Shows one group of objects while it is active and another while it is not.</summary>
public sealed class UICustomToggleObject : Component
{
    public List<Node> mActivate = [], mDeactivate = [];
    public bool mIsActive = true;

    public void SetToggleActive(bool active)
    {
        mIsActive = active;
        Set(mActivate, mIsActive);
        Set(mDeactivate, !mIsActive);
    }

    public void Toggle() => SetToggleActive(!mIsActive);

    /// <summary>Hides both groups until the next change.</summary>
    public void SetDisableAll()
    {
        Set(mActivate, shown: false);
        Set(mDeactivate, shown: false);
    }

    internal static void Set(List<Node> nodes, bool shown)
    {
        foreach (var node in nodes)
            node.SetActiveSelf(shown);
    }
}

/// <summary>Shows one group of objects while it is active and another while it is not; a third replaces both while something is complete.</summary>
public class UICustomToggleObject3 : Component
{
    public List<Node> mActivate = [], mDeactivate = [], mComplete = [];
    public bool mIsActive = true, mIsComplete;

    public void SetToggleActive(bool active)
    {
        mIsActive = active;
        ToggleObjectSetting();
    }

    public void SetToggleComplete(bool complete)
    {
        mIsComplete = complete;
        ToggleObjectSetting();
    }

    /// <summary>The game doesn't use it yet.</summary>
    public void ToggleActive() => SetToggleActive(!mIsActive);

    /// <summary>The game doesn't use it yet.</summary>
    public void ToggleComplete() => SetToggleComplete(!mIsComplete);

    protected virtual void ToggleObjectSetting()
    {
        UICustomToggleObject.Set(mComplete, mIsComplete);
        UICustomToggleObject.Set(mActivate, !mIsComplete && mIsActive);
        UICustomToggleObject.Set(mDeactivate, !mIsComplete && !mIsActive);
    }
}
