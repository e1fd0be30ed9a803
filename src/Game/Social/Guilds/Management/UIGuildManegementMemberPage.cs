using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Guilds.Management;

/// <summary>Lists the members but for the leader, who ticks them to hand the lead over or to expel them.</summary>
public sealed class UIGuildManegementMemberPage : UIGuildPageBase
{
    private const int ChooseOne = 1021116, AskToHandOver = 1021030;

    public UIListView? mListView;
    public Label? mMemberCount, mMemberLimit;
    public Node? mEmpty;

    private static GuildManager Guilds => GuildManager.Instance;

    public override void ShowPage(bool show)
    {
        Node.Active = show;
        if (show)
            SetList();
    }

    public override bool OnKeyEscapeExcute() => true;

    [Operation]
    public void OnButtonDelegation()
    {
        if (Guilds.GetMyGuildMarkingMember() is not [long heir])
            UIWindowToast.Show(ChooseOne);
        else
            UIWindowGuildDialogCommon.Ask(AskToHandOver, () => WebManager.Instance.RequestGuildDelegation(heir, OnHandedOver));
    }

    [Operation]
    public void OnButtonFired()
    {
        if (Guilds.GetMyGuildMarkingMember() is not [_, ..] keys)
            return;
        UIWindowGuildDialogCommon.Ask(TextId.AskToExpel, () => WebManager.Instance.RequestGuildFired(Guilds.MyGuildID, keys, _ => SetList()));
    }

    /// <summary>A refusal has taken the ticks too, so the rows are drawn anew.</summary>
    private void OnHandedOver(RSCallBackData answer)
    {
        if (answer.success)
            mUIGuildManagementPopup.Alive()?.OnClose();
        else
            SetList();
    }

    private void SetList()
    {
        if (this.Gone())
            return;

        var members = Guilds.GetMyGuildMemberDatas().FindAll(member => !Guilds.IsMyGuildLeader(member.userKey));
        mListView.ShowRows(members, static (UIScrollItemGuildMember row, GuildMemberData member) => row.SetInfo(member, isLeader: false));
        mEmpty.SetActiveSelf(members.Count == 0);
        mMemberCount.SetNumber(Guilds.GetMyGuildData().memberCnt);
        mMemberLimit.SetText($"/{GuildWidgets.MemberLimit}");
    }
}
