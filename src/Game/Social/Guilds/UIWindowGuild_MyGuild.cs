/*
 * Draws the player's guild and its member rows from what GuildManager holds. The window calls
 * ShowPage at each change of tab and after each guild refresh, so nothing is kept here between
 * calls and the whole page is filled again each time.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Guilds;

/// <summary>The page of the player's own guild and its members.</summary>
public sealed class UIWindowGuild_MyGuild : UIGuildPageBase
{
    public AtlasSprite? mBadge;
    public Label? mName, mNotice, mScore, mMemberCount;
    public Node? mLock;
    public UIListView? mListView;

    public override void ShowPage(bool show)
    {
        Node.Active = show;
        if (!show)
            return;

        var guild = GuildManager.Instance.GetMyGuildData();
        // The rows get the leader's mark by comparing keys with the guild record read just above,
        // so both must come from the same refresh.
        mListView.ShowRows(GuildManager.Instance.GetMyGuildMemberDatas(),
            (UIScrollItemGuildMember row, GuildMemberData member) => row.SetInfo(member, isLeader: member.userKey == guild.leader));
        mBadge.ShowBadge(guild.badge);
        mName.SetText(guild.name);
        mNotice.SetText(ComputerWords.Read(guild.memo, guild.leader));
        mScore.SetText(UIUtils.GetCountComma(guild.point));
        mMemberCount.ShowMemberCount(guild);
        mLock.SetActiveSelf(guild.joinType > 0);
    }

    public override bool OnKeyEscapeExcute() => true;
}
