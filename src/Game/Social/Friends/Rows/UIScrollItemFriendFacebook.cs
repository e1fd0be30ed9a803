using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Net;

namespace Brambello.Game.Social.Friends.Rows;

/// <summary>A friend from the social network who is not yet one in the game.</summary>
public sealed class UIScrollItemFriendFacebook : UIScrollItemFriendBase
{
    public Label? mFacebookUserName;
    public Node? mDisableRequest;

    private long userId;

    public void SetInfo(FacebookFriendData friend)
    {
        userId = friend.userId;
        mFacebookUserName.SetText(friend.nickName);
        ShowPicture(friend);
        UpdateRequestBtn();
    }

    [Operation]
    public void OnRequestClick()
    {
        if (userId > 0)
            WebManager.Instance.RequestFriendRequest(userKey: 0, userId, OnAsked);
    }

    private void OnAsked(RSCallBackData result)
    {
        if (!result.success)
        {
            FriendRefusals.CheckRequestErrorAndProcess(result.code, mFriendKey, FriendRefusals.RequestErrorProcess);
            return;
        }

        Friends.SetRequestedFacebookFriend(userId);
        UpdateRequestBtn();
    }

    private void UpdateRequestBtn()
    {
        if (!GameAccountManager.IsLogging())
            return;
        mDisableRequest.SetActiveSelf(!Friends.IsAddableSNSFriend || Friends.IsRequestedFacebookFriend(userId) || Friends.IsMyFacebookFriend(userId));
    }
}
