using Brambello.Engine.Widgets;
using Brambello.Game.State;
using Brambello.Game.Tables;

namespace Brambello.Game.Social.Raids.Rankings;

public sealed class UIScrollItemGuildRankIndividual : UIScrollItemGuildRankBase
{
    public Label? mRegionLabel;

    /// <param name="memberData">Null in the player's own line before any ranking has come.</param>
    public void SetInfo(UserRankData? memberData, Action<long>? onDetail)
    {
        var player = memberData ?? new() { name = "-", country = "-" };
        SetDetail(player.userKey, onDetail);
        ShowPlace(player.rank, player.name, player.point, isMine: player.name == CachingManager.Instance.Player.GetUserName());
        var avatar = GameTableManager.GetNullableData<ItemTable>(player.avatar);
        mIcon.SetActiveSelf(avatar is not null);
        if (avatar is { icon: var picture })
            mIcon.SetSprite(picture);
        mRegionLabel.SetText(player.country);
        mRegionLabel.SetActiveSelf(!string.IsNullOrEmpty(player.country));
    }
}
