/*
 * Shows a guild with its rules and members, and lets the player ask to join it. Open fetches the
 * guild and creates the popup only after a good reply; SetInfo then fills it through ShowGuild of
 * the base class, which also stores the guild that the confirm button uses. OnClickConfirm checks
 * that guild and passes the request to AskToJoin, whose reply calls the opener's callback on
 * success and closes the popup.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Guilds;

/// <summary>Shows any guild with its rules and members.</summary>
public sealed class UIGuildInfoPopup : UIGuildJoinPopup
{
    private const int AlreadyWaiting = 11011006, Full = 1021015;

    public Label? mNotice, mJoinType, mJoinStage;
    public UIListView? mListView;
    public Node? mJoinButton;

    /// <summary>
    /// Handed on to AskToJoin, so it runs with the guild's id when the server has accepted the
    /// request, not at the press of the button.
    /// </summary>
    private Action<long>? mOnConfirm;

    /// <summary>The guild that was asked since this opening.</summary>
    private long mJoinRequestId;

    /// <summary>Asks the server about the guild, and opens with its reply.</summary>
    public static void Open(long guildId, bool showsJoinButton, Action<long>? onJoined) => WebManager.Instance.RequestGuildGetInfo(guildId, answer =>
    {
        if (answer is { success: true, body: RSGuildGetInfoPacketBody info })
        {
            UIManager.Instance.OpenModalWindow<UIGuildInfoPopup>()?.SetInfo(info, showsJoinButton, onJoined);
            return;
        }

        ServerErrors.WebErrPopup(answer.code, callback: null, isSystemMsg: false);
        if (answer.code != (int)ResponseError.GUILD_UNAVAILABLE)
            return;
        // The guild leaves the list before the event is raised, because the guild window redraws
        // its recommendations from that list while it handles the event.
        GuildManager.Instance.RemoveRecommendGuildData(guildId);
        UIEvent.Invoke<EventGuildRefresh>();
    });

    public void SetInfo(RSGuildGetInfoPacketBody info, bool showsJoinButton, Action<long>? onConfirm)
    {
        // An id of 0 means that there is no guild. It becomes null here, which shows dashes, marks
        // no row as the leader's and leaves the confirm button without effect.
        var guild = info.departmentData.id > 0 ? info.departmentData : null;
        mOnConfirm = onConfirm;
        mJoinRequestId = 0;
        ShowGuild(guild);
        mJoinButton.SetActiveSelf(showsJoinButton);
        mNotice.SetText(guild is null ? "-" : ComputerWords.Read(guild.memo, guild.leader));
        mJoinStage.SetText(guild?.joinLv > 0 ? UIUtils.GetCountComma(guild.joinLv) : "-");
        if (guild is null)
            mJoinType.SetText("-");
        else
            mJoinType.ShowJoinType(guild.joinType);
        // Applicants are left out. The highest score comes first, and members with equal scores
        // keep the order of the reply.
        mListView.ShowRows([.. info.members.Where(member => member.state == (short)GuildJoinState.JOINED).OrderByDescending(member => member.point)],
            (UIScrollItemGuildMember row, GuildMemberData member) => row.SetInfo(member, isLeader: member.userKey == guild?.leader));
    }

    [Operation]
    public void OnClickConfirm()
    {
        if (mGuildData is not { } guild)
            return;

        // The first check that fails decides the message. AcceptStage shows its own toast, so its
        // branch only returns. The id is noted only once the request is accepted for sending, so a
        // second press does nothing, while a request that was turned down can be tried again.
        if (GuildManager.Instance.IsWaitingForApproval())
            UIWindowToast.Show(AlreadyWaiting);
        else if (!AcceptStage(guild))
            return;
        else if (guild.memberCnt >= GuildWidgets.MemberLimit)
            UIWindowToast.Show(Full);
        else if (mJoinRequestId != guild.id && AskToJoin(guild, mOnConfirm))
            mJoinRequestId = guild.id;
    }

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIGuildInfoPopup>()
        ?.SetInfo(new() { departmentData = GuildSamples.Guild(), members = GuildSamples.Members() }, showsJoinButton: true, onConfirm: null);
}
