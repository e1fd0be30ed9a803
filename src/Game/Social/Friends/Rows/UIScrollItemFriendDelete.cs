using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.State.Records;

namespace Brambello.Game.Social.Friends.Rows;

/// <summary>A friend with a tick box that chooses them for removal.</summary>
public sealed class UIScrollItemFriendDelete : UIScrollItemFriendBase
{
    /// <summary>The look while chosen, and the look otherwise.</summary>
    public Node?[] mFriendCheck = [];

    private List<long> mFriendList = [];

    /// <param name="chosen">The window's keys of the chosen friends, which the row changes.</param>
    public void SetInfo(FriendData player, List<long> chosen)
    {
        SetInfo(player);
        mFriendList = chosen;
        ShowCheck();
    }

    [Operation]
    public void OnDeleteClick()
    {
        if (!mFriendList.Remove(mFriendKey))
            mFriendList.Add(mFriendKey);
        ShowCheck();
        UIWindowFriend.Instance?.UpdateBtnDelete();
    }

    private void ShowCheck() => mFriendCheck.ShowGroupArrayObject(mFriendList.Contains(mFriendKey) ? 0 : 1);
}
