/*
 * Shows the inviting guild with a message that names the sender, and sends a join request if the
 * player's best stage is high enough. The base class keeps the guild and closes the popup when the
 * server has answered.
 */
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui;

namespace Brambello.Game.Social.Guilds;

/// <summary>Shows the guild of an invitation that came by mail.</summary>
public sealed class UIGuildInviteMailPopup : UIGuildJoinPopup
{
    private const int InvitesYou = 1021038;

    public Label? mMessage;

    public void SetInfo(GuildData guild, string senderName)
    {
        ShowGuild(guild);
        mMessage.SetText(UIUtils.StringFormat(InvitesYou, senderName));
    }

    [Operation]
    public void OnButtonRequest()
    {
        if (mGuildData is { } guild && AcceptStage(guild))
            AskToJoin(guild, asked: null);
    }

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIGuildInviteMailPopup>()?.SetInfo(GuildSamples.Guild(), "Juniper");
}
