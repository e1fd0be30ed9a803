using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends.Rows;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Friends;

/// <summary>The view of the friends window that offers players: recommended ones, one found by name, or those from the social network.</summary>
public sealed class UIFriendAddView : Component
{
    private const int SignInFailed = 100000107, SearchSound = 110000001;
    private const long RecommendationsLast = 86400;

    /// <summary>Indices into <see cref="mAddItemResource"/>.</summary>
    private const int FindTitle = 0, NobodyFound = 1, RecommendTitle = 2, RequestRow = 3, NetworkRow = 4, NetworkTitle = 5;

    public enum RecommandFriendTab { GameFriend, FacebookFriend, TwitterFriend }

    public RowTable mAddTable = null!;
    public TextInput mInputFindUser = null!;
    public Node[] mAddItemResource = [];
    public Toggle[] mRecommandFriendTab = [];
    public Node? mBtnClearFind, mObjEmptyRecommend, mBtnConnect, mBtnShare;

    private RecommandFriendTab mRecommandTabIndex;
    private Node? mTitleFindResult;
    private UIScrollItemFriendRequest? mFindedUser;
    private string mPreUser = "";

    public bool IsShowingFindedUser => mFindedUser.Alive() is { Node.Shown: true };

    private static FriendManager Friends => FriendManager.Instance;

    /// <summary>Begins with the recommendations, whatever was searched before.</summary>
    public void Open()
    {
        mAddTable.Clear();
        mInputFindUser.Value = "";
        OnClickRefreshRecommend();
    }

    /// <summary>Builds the list anew. The result of a search stays until the player clears it.</summary>
    public void UpdateAddList()
    {
        if (!mTitleFindResult.Gone())
        {
            mFindedUser.Alive()?.UpdateRequestBtn();
            return;
        }

        ClearList();
        if (mRecommandTabIndex == RecommandFriendTab.GameFriend)
            ListRecommended();
        if (mRecommandTabIndex == RecommandFriendTab.FacebookFriend)
            ListNetworkFriends();
        mAddTable.Arrange();
    }

    /// <summary>Picks other players from the stored ones, and asks the server for new ones once a day.</summary>
    [Operation]
    public void OnClickRefreshRecommend()
    {
        Friends.RandomRecommends();
        UpdateAddList();
        long storedAt = CachingManager.Instance.GameCache.friendRecommendCache.time;
        if (!Calendar.IsPast(storedAt + RecommendationsLast, TimeManager.Instance.GetCurrentServerTimeLong) || !WebManager.IsConnectInternet())
            return;
        if (WebManager.Instance.RequestFriendRecommend(OnRecommended))
            mObjEmptyRecommend.SetActiveSelf(false);
    }

    [Operation]
    public void OnChangeRecommandTabClick()
    {
        if (Toggle.Current is not { Value: true } toggle)
            return;

        mRecommandTabIndex = (RecommandFriendTab)Array.IndexOf(mRecommandFriendTab, toggle);
        if (mRecommandTabIndex == RecommandFriendTab.FacebookFriend)
            Friends.Network.GetFacebookFriends(_ => this.Alive()?.UpdateAddList());
        else
            UpdateAddList();
    }

    [Operation]
    public void OnChangeFindUser(string text)
    {
        mInputFindUser.Accept(text, ref mPreUser, allowsEmoji: true);
        mBtnClearFind.SetActiveSelf(mPreUser.Length > 0);
        if (mPreUser.Length > 0 || mTitleFindResult.Gone())
            return;
        mTitleFindResult = null;
        UpdateAddList();
    }

    [Operation]
    public void OnSubmitFindUser()
    {
        string name = mInputFindUser.Value.Trim();
        if (name.Length == 0)
            return;
        WebManager.Instance.RequestFriendFind(name, OnFound);
        SoundManager.Instance.PlaySound(SearchSound);
    }

    [Operation]
    public void OnClearFindClick() => mInputFindUser.Value = "";

    [Operation]
    public void OnConnectFacebookClick() => GameAccountManager.Instance.OnSignInAuth(LoginType.Facebook, authenticated: false, (_, code) =>
    {
        if (code != AuthErrorCode.SUCCESS)
            UIWindowToast.Show(SignInFailed);
        else
            Friends.Network.GetFacebookFriends(OnConnected);
    });

    [Operation]
    public void OnShareFacebookClick()
    {
        if (GameTableManager.Instance.ContentsConf is { } conf)
            SystemManager.Instance.ShareText(title: "", conf.friendInviteFb);
    }

    private void OnConnected(bool hasFriends)
    {
        if (!hasFriends || this.Gone())
            return;

        mRecommandTabIndex = RecommandFriendTab.FacebookFriend;
        mBtnConnect.SetActiveSelf(false);
        UIWindowFriend.Instance?.SetScrollListCount();
    }

    private void OnRecommended(RSCallBackData result)
    {
        this.Alive()?.UpdateAddList();
        if (!result.success)
            ServerErrors.WebErrPopup(result.code, callback: null, isSystemMsg: false);
    }

    private void OnFound(RSCallBackData result)
    {
        if (this.Gone())
            return;

        ClearList();
        mTitleFindResult = mAddTable.Add(mAddItemResource[FindTitle]);
        if (result.body is RSFriendFindPacketBody found && CanBeAdded(found))
        {
            mFindedUser = mAddTable.AddRow<UIScrollItemFriendRequest>(mAddItemResource[RequestRow]);
            mFindedUser.SetInfo(found);
        }
        else
        {
            mAddTable.Add(mAddItemResource[NobodyFound]);
        }

        mAddTable.Arrange();
        if (!result.success && result.code != (int)ResponseError.USER_NOT_FOUND)
            ServerErrors.WebErrPopup(result.code, callback: null, isSystemMsg: false);
    }

    private static bool CanBeAdded(RSFriendFindPacketBody found) =>
        !string.IsNullOrEmpty(found.name) && found.friendKey != GameAccountManager.Instance.GetUserKey() && !Friends.IsMyFriend(found.friendKey);

    private void ClearList()
    {
        mAddTable.Clear();
        mBtnConnect.SetActiveSelf(false);
        mBtnShare.SetActiveSelf(false);
        mObjEmptyRecommend.SetActiveSelf(false);
    }

    private void ListRecommended()
    {
        mAddTable.Add(mAddItemResource[RecommendTitle]);
        foreach (var player in Friends.mListRecommend)
            mAddTable.AddRow<UIScrollItemFriendRequest>(mAddItemResource[RequestRow]).SetInfo(player);
        mObjEmptyRecommend.SetActiveSelf(Friends.mListRecommend.Count == 0);
    }

    private void ListNetworkFriends()
    {
        mBtnShare.SetActiveSelf(true);
        Friends.Network.SetFacebookListWrapping();
        var offered = Friends.Network.GetFacebookFriend();
        if (offered.Count > 0)
            mAddTable.Add(mAddItemResource[NetworkTitle]);
        foreach (var friend in offered)
            mAddTable.AddRow<UIScrollItemFriendFacebook>(mAddItemResource[NetworkRow]).SetInfo(friend);
    }
}
