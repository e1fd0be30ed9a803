/*
 * Fills a row from one member record and turns its buttons into calls for that record. Ticks go to
 * GuildManager, while approving and refusing go to the server. Whoever owns the list can set a
 * callback, which the row runs after such a reply so that the list can be drawn again.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.Game.Ui;

namespace Brambello.Game.Social.Guilds;

/// <summary>A row of a member or an applicant. Its template decides whether it has a tick box, or buttons to approve and refuse.</summary>
public sealed class UIScrollItemGuildMember : Component
{
    public Label? mName, mStage, mScore, mLastLogin;
    public Node? mLeaderIcon, mCheckMark;
    public Button? mCheckBox;

    private GuildMemberData mGuildMemberData = new();
    private Action? mRefreshCallback;

    private static GuildManager Guilds => GuildManager.Instance;

    public void SetInfo(GuildMemberData member, bool isLeader)
    {
        mGuildMemberData = member;
        mLeaderIcon.SetActiveSelf(isLeader);
        mName.SetText(member.name);
        mScore.SetText(UIUtils.GetCountComma(member.point));
        mStage.ShowStageAfter(member.finalStage);
        mLastLogin.ShowLastSeen(member.time);
        // The leader's own row can't be ticked.
        mCheckBox.SetButtonEnable_State(!Guilds.IsMyGuildLeader(member.userKey));
        mCheckMark.SetActiveSelf(member.isMark);
    }

    /// <summary>
    /// Null keeps the callback that was set before; it doesn't clear it.
    /// </summary>
    public void SetRefreshCallback(Action? callback) => mRefreshCallback = callback ?? mRefreshCallback;

    public void InvokeRefreshCallback()
    {
        // The reply may come after the row has been destroyed.
        if (!this.Gone())
            mRefreshCallback?.Invoke();
    }

    [Operation]
    public void OnCheckBox()
    {
        Guilds.SetMyGuildMemberMarking(mGuildMemberData.userKey, !mGuildMemberData.isMark);
        // Read again from the record after the manager's call, so the tick follows what the record
        // now says, not what was asked for.
        mCheckMark.SetActiveSelf(mGuildMemberData.isMark);
    }

    [Operation]
    public void OnButtonUserDetail()
    {
        if (mGuildMemberData.userKey != 0)
            UIUserInfoPopup.Open(mGuildMemberData.userKey, mGuildMemberData.name, mGuildMemberData.charId);
    }

    /// <summary>
    /// The answer isn't looked at, so the callback runs after a refusal by the server too.
    /// </summary>
    [Operation]
    public void OnButtonApprove() => WebManager.Instance.RequestGuildApprove(Guilds.MyGuildID, mGuildMemberData.userKey, _ => InvokeRefreshCallback());

    [Operation]
    public void OnButtonRefuse() => WebManager.Instance.RequestGuildRefuse(Guilds.MyGuildID, mGuildMemberData.userKey, _ => InvokeRefreshCallback());
}
