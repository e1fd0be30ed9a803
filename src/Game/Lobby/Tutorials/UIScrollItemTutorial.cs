using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Lobby.Tutorials;

/// <summary>The icon of a page in the help.</summary>
public sealed class UIScrollItemTutorial : Component
{
    /// <summary>The frame of the selected cell, the usual look, and the locked one.</summary>
    public Node? mOnObject, mInfoObjct, mNonObject;
    public AtlasSprite? mIcons;

    private Action<int>? mClickAction;
    private int mIndex;

    public void SetInfo(int index, int selectIndex, TutorialTable row, bool isLocked, Action<int>? clickAction)
    {
        bool isSelected = index == selectIndex && !isLocked;
        mIndex = index;
        mClickAction = isLocked || isSelected ? null : clickAction;
        mIcons.SetSprite(row.iconimg);
        mNonObject.SetActiveSelf(isLocked);
        mInfoObjct.SetActiveSelf(!isLocked);
        mOnObject.SetActiveSelf(isSelected);
    }

    [Operation]
    public void OnClick() => mClickAction?.Invoke(mIndex);
}
