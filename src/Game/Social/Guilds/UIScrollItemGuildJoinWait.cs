using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Social.Guilds;

/// <summary>The row of the guild that the player has asked to join and whose leader has not decided yet.</summary>
public sealed class UIScrollItemGuildJoinWait : Component
{
    public AtlasSprite? mBadge;
    public Label? mName, mMemberCount;

    private GuildData mGuildData = new();

    public void SetInfo(GuildData guild)
    {
        mGuildData = guild;
        mBadge.ShowBadge(guild.badge);
        mName.SetText(guild.name);
        mMemberCount.SetNumber(guild.memberCnt);
    }

    /// <summary>The reply itself has the window redrawn.</summary>
    [Operation]
    public void OnButtonCancel() => WebManager.Instance.GuildCancelWebService(mGuildData.id, callback: null);
}
