/*
 * Shows one guild of the list, and opens its info popup at a press. The popup offers to join only
 * while the player belongs to no guild. When the server has accepted a request, the popup calls
 * back with the guild's id and the row disables its button.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Social.Guilds;

/// <summary>A row of a guild that was recommended or found.</summary>
public sealed class UIScrollItemGuildRecommend : Component
{
    public AtlasSprite? mBadge, mLanguage;
    public Label? mName, mMemberCount;
    public Node? mLock;
    public Button? mJoinButton;

    private GuildData mGuildData = new();

    public void SetInfo(GuildData guild)
    {
        mGuildData = guild;
        mBadge.ShowBadge(guild.badge);
        mLanguage.ShowLanguageCode(guild.language);
        mName.SetText(guild.name);
        mMemberCount.SetNumber(guild.memberCnt);
        mLock.SetActiveSelf(guild.joinType > 0);
        mJoinButton.SetButtonEnable(enable: true);
    }

    [Operation]
    public void OnButtonRequest() => UIGuildInfoPopup.Open(mGuildData.id, showsJoinButton: !GuildManager.Instance.IsGuildJoined(), OnRequestConfirm);

    private void OnRequestConfirm(long guildId)
    {
        // SetInfo may have given the row another guild before the reply came, and that one's
        // button must stay usable.
        if (guildId == mGuildData.id)
            mJoinButton.SetButtonEnable(enable: false);
    }
}
