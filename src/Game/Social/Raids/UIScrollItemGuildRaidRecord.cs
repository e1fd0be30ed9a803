using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Social.Raids;

/// <summary>A member's line in the damage log. A tap opens their card.</summary>
public sealed class UIScrollItemGuildRaidRecord : Component
{
    public AtlasSprite? mCharacterThumbnale;
    public Label? mNicknameLabel, mHpPercentLabel, mTryCountLabgel, mRaidPointLabel;
    public Slider? mHpBar;
    public Node? mLeaderObj;

    private RaidBossLogData? mRecordData;

    /// <param name="maxDamage">The most that any member dealt, which fills the bar.</param>
    public void SetInfo(RaidBossLogData recordData, long maxHp, int maxDamage)
    {
        mRecordData = recordData;
        mCharacterThumbnale.ShowAvatar(recordData.charId);
        mNicknameLabel.SetText(recordData.userName);
        mHpPercentLabel.SetText(UIUtils.GetCountPersent(RaidBosses.Percent(recordData.damage, maxHp)));
        mHpBar.SetValue(RaidBosses.Share(recordData.damage, maxDamage));
        mTryCountLabgel.SetNumber(recordData.battlecnt);
        mRaidPointLabel.SetNumber(recordData.damage);
        mLeaderObj.SetActiveSelf(GuildManager.Instance.IsMyGuildLeader(recordData.userName));
    }

    [Operation]
    public void OnButtonUserDetail()
    {
        if (mRecordData is { userKey: not 0 } member)
            UIUserInfoPopup.Open(member.userKey, member.userName, member.charId);
    }
}
