using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Guilds.Management;

/// <summary>Lists the players who wait for the leader's approval.</summary>
public sealed class UIGuildManegementJoinWaitPage : UIGuildPageBase
{
    public UIListView? mListView;
    public Label? mApplicantCount;
    public Node? mEmpty;

    public override void ShowPage(bool show)
    {
        Node.Active = show;
        if (show)
            SetList();
    }

    public override bool OnKeyEscapeExcute() => true;

    private void SetList()
    {
        var applicants = GuildManager.Instance.GetMyGuildJoinWaitMemberDatas();
        mListView.ShowRows(applicants, (UIScrollItemGuildMember row, GuildMemberData applicant) =>
        {
            row.SetInfo(applicant, isLeader: false);
            row.SetRefreshCallback(OnRefresh);
        });
        mEmpty.SetActiveSelf(applicants.Count == 0);
        mApplicantCount.SetNumber(applicants.Count);
    }

    private void OnRefresh()
    {
        SetList();
        mUIGuildManagementPopup?.SetTabBadge();
    }
}
