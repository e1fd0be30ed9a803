using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Core;
using Brambello.Game.Lobby;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Friends;

/// <summary>The lobby's way to the friends. Its badge tells of hearts to claim and of new invitations.</summary>
public sealed class UIFriendButton : Component
{
    public Node? mFriendBadge;

    [Operation]
    public void OnFriendClick() => LobbyShortcuts.CreateFriendUI();

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<EventFriendBadge>(ShowBadge);
        ShowBadge(null);
    }

    private void ShowBadge(IEvent? data)
    {
        var friends = FriendManager.Instance;
        mFriendBadge.SetActiveSelf(friends.Marks.IsExistNewInvite() || friends.mListFriend.Exists(static friend => HeartDay.IsValidHeart(friend.received)));
    }
}
