using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Social.Guilds;

namespace Brambello.Game.Social.Raids.Rankings;

public sealed class UIScrollItemGuildRankGuild : UIScrollItemGuildRankBase
{
    public Label? mMemberCountLabel;
    public AtlasSprite? mLanguage;
    public Node? mPrivateObj;

    /// <summary>All that stands in the line only when there is a guild.</summary>
    public Node? mGuildGroup;

    /// <param name="guildData">Null in the own line of a player without a guild.</param>
    public void SetInfo(GuildRankData? guildData, Action<long>? onDetail)
    {
        SetDetail(guildData?.id ?? 0, onDetail);
        mGuildGroup.SetActiveSelf(guildData is not null);
        if (guildData is null)
        {
            ShowPlace(rank: 0, name: "", points: 0, isMine: false);
            return;
        }

        ShowPlace(guildData.rank, guildData.name, guildData.point, GuildManager.Instance.IsMyGuild(guildData.id));
        mIcon.ShowBadge(guildData.badge);
        mMemberCountLabel.SetText($"{guildData.memberCnt}/{GuildWidgets.MemberLimit}");
        mPrivateObj.SetActiveSelf(guildData.joinType == 1);
        mLanguage.ShowLanguageCode(guildData.language);
    }
}
