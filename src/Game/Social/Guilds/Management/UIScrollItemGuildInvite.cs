using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.Game.State.Records;

namespace Brambello.Game.Social.Guilds.Management;

/// <summary>A row of a friend who may be invited.</summary>
public sealed class UIScrollItemGuildInvite : Component
{
    public Label? mName, mStage, mLastLogin;

    /// <summary>One is shown: for a friend without a guild, in another guild, and in this one or just invited.</summary>
    public Node? mInviteButton, mDisabledButton, mOffButton;

    private FriendData mFriendData = new();

    private static long MyGuildID => GuildManager.Instance.MyGuildID;

    public void SetInfo(FriendData friend)
    {
        mFriendData = friend;
        mName.SetText(friend.name);
        mStage.ShowStageAfter(friend.lastStage);
        mLastLogin.ShowLastSeen(friend.lastTime);
        ShowButton(friend.departmentId <= 0 ? mInviteButton : friend.departmentId == MyGuildID ? mOffButton : mDisabledButton);
    }

    [Operation]
    public void OnButtonInvite()
    {
        var invited = mFriendData;
        WebManager.Instance.RequestGuildInvite(MyGuildID, invited.friendKey, answer =>
        {
            // The list may have given this row to another friend meanwhile.
            if (answer.success && mFriendData == invited)
                ShowButton(mOffButton);
            if (!answer.success && !this.Gone())
                Node.GetAbove<UIGuildInvitePopup>()?.Synchronize();
        });
    }

    private void ShowButton(Node? shown)
    {
        foreach (var button in new[] { mInviteButton, mDisabledButton, mOffButton })
            button.SetActiveSelf(button == shown);
    }
}
