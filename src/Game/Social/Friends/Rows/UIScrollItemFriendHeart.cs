using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Core.Logs;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Net;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Friends.Rows;

/// <summary>A friend, with a button that sends a heart and one that claims theirs.</summary>
public sealed class UIScrollItemFriendHeart : UIScrollItemFriendBase
{
    public Node? mHeartDisable, mHeartClaimDisable;

    public override void SetInfo(FriendData player)
    {
        base.SetInfo(player);
        ShowHearts();
    }

    [Operation]
    public void OnSendClick()
    {
        if (HeartDay.GetEnoughSendHeartCount())
            WebManager.Instance.RequestFriendHeartSend(mFriendKey, OnSent);
    }

    [Operation]
    public void OnSendDisable() => UIWindowToast.Show(TextId.HeartIsSentToday);

    [Operation]
    public void OnClaimClick()
    {
        if (Friends.IsCanClaimFromFriend(mFriendKey) && ShopChecks.IsRecivedHeart(1))
            WebManager.Instance.RequestFriendHeartReceive(mFriendKey, OnClaimed);
    }

    private void ShowHearts()
    {
        mObjNew.SetActiveSelf(Friends.Marks.IsNewFriend(mFriendKey) || Friends.Marks.IsNewHeartFriend(mFriendKey));
        mHeartDisable.SetActiveSelf(!HeartDay.GetEnoughSendHeartCount() || Friends.IsSendedToFriend(mFriendKey));
        mHeartClaimDisable.SetActiveSelf(!Friends.IsCanClaimFromFriend(mFriendKey));
    }

    private void OnSent(RSCallBackData result)
    {
        if (!result.success)
        {
            FriendRefusals.ShowAndSynchronize(result.code);
            return;
        }

        LogManager.Send("HeartSend", new() { ["Send"] = new LogData(1L) });
        Friends.SetHeartSend(mFriendKey, sort: true);
        UIWindowFriend.Instance?.SetScrollListCount();
    }

    private void OnClaimed(RSCallBackData result)
    {
        if (!result.success)
        {
            if (result.code == (int)ResponseError.FRIEND_HEART_FULL)
                ServerErrors.WebErrPopup(result.code, callback: null, isSystemMsg: false);
            else
                FriendRefusals.ShowAndSynchronize(result.code);
            return;
        }

        Friends.SetClaimedHeart(mFriendKey);
        LogManager.Send("HeartGet", new() { ["Friend"] = new LogData(1L) });
        if (this.Gone())
            UIWindowFriend.Instance?.SetScrollListCount();
        else
            ShowHearts();
        UIEvent.Invoke<EventFriendBadge>();
    }
}
