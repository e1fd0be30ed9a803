using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Account;
using Brambello.Game.State.Records;

namespace Brambello.Game.Social.Friends.Rows;

/// <summary>A player who was recommended or found, with a button that asks them.</summary>
public sealed class UIScrollItemFriendRequest : UIScrollItemFriendBase
{
    public Node? mDisableRequest;

    public override void SetInfo(FriendData player)
    {
        base.SetInfo(player);
        UpdateRequestBtn();
    }

    public void SetInfo(RSFriendFindPacketBody found) =>
        SetInfo(new FriendData { friendKey = found.friendKey, buddy = found.buddy, name = found.name, lastStage = found.lastStage, lastTime = found.lastTime });

    public void UpdateRequestBtn()
    {
        if (GameAccountManager.IsLogging())
            mDisableRequest.SetActiveSelf(Friends.IsRequestedFriend(mFriendKey));
    }

    [Operation]
    public void OnRequestClick()
    {
        if (mFriendKey > 0 && !FriendRefusals.CheckCantRequestAndPopup(mFriendKey))
            FriendRefusals.Ask(mFriendKey, UpdateRequestBtn);
    }
}
