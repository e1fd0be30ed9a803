using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.State.Records;

namespace Brambello.Game.Social.Friends.Rows;

/// <summary>A player who asked to be friends. The row leaves the list when the invitation lapses.</summary>
public sealed class UIScrollItemFriendInvited : UIScrollItemFriendBase
{
    public Node? mDisableApprove;

    private FriendData? mFriendData;
    private Routine? mCorUpdateExpire;

    public override void SetInfo(FriendData player)
    {
        base.SetInfo(player);
        mFriendData = player;
        var inNetwork = Friends.Network.GetFacebookFriendUserData(player.facebook);
        if (inNetwork is not null)
            mLabelUserName.SetText(inNetwork.nickName);
        mObjNew.SetActiveSelf(Friends.Marks.IsNewInvite(mFriendKey));
        mDisableApprove.SetActiveSelf(inNetwork is null ? !Friends.IsAddableFriend : !Friends.IsAddableSNSFriend);
        if (Node.Shown)
            RestartCountdown();
    }

    [Operation]
    public void OnAcceptClick() => WebManager.Instance.RequestFriendApprove(mFriendKey, accept: true, result =>
    {
        if (!result.success)
        {
            FriendRefusals.CheckRequestErrorAndProcess(result.code, mFriendKey, FriendRefusals.ApproveErrorProcess);
            return;
        }

        if (mFriendData is not null)
            Friends.SetAddFriend(mFriendData);
        DropInvitation();
    });

    [Operation]
    public void OnRefuseClick() => WebManager.Instance.RequestFriendApprove(mFriendKey, accept: false, result =>
    {
        if (result.success)
            DropInvitation();
        else
            FriendRefusals.ShowAndSynchronize(result.code);
    });

    protected override void OnEnable() => RestartCountdown();

    private void RestartCountdown()
    {
        Stop(mCorUpdateExpire);
        if (mFriendData is null)
            return;

        long seconds = mFriendData.expire - TimeManager.Instance.GetCurrentRealTimeAndCurrentTimeLong;
        if (seconds > 0)
            mCorUpdateExpire = Start(LapseIn(seconds));
    }

    private IEnumerator<Wait> LapseIn(long seconds)
    {
        yield return Wait.Real(seconds);
        DropInvitation();
    }

    private void DropInvitation()
    {
        Friends.SetRemoveInviteFriend(mFriendKey);
        UIWindowFriend.Instance?.SetScrollListCount();
    }
}
