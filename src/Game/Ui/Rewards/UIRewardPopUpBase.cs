using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.Ui.Rewards;

/// <summary>A popup that is opened with <see cref="UIRewardPopUpData"/>, and tells its opener when the player has seen it.</summary>
public abstract class UIRewardPopUpBase : UIBaseWindow
{
    /// <summary>Says that the reward was changed into another one.</summary>
    public Node? mReplaceText;

    [Operation]
    public void OnConfirm() => OnClose();

    [Operation]
    public void OnClose()
    {
        if (mIsClose)
            return;

        var closed = (mData as UIRewardPopUpData?)?.mCloseCallback;
        Close();
        closed?.Invoke();
        OnDismissed();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnClose();
        return true;
    }

    protected virtual void OnDismissed() { }
}
