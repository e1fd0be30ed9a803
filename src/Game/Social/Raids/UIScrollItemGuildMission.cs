using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Raids;

/// <summary>An earlier boss of the season, with the way to its damage log and its reward.</summary>
public sealed class UIScrollItemGuildMission : Component
{
    public AtlasSprite? mBossIcon;
    public Label? mLevelLabel, mSummonerLabel, mHpLabel;
    public Slider? mHpBar;
    public Node? mSummonerGroup;
    public UICustomToggleObject? mLiveToggle, mRecordToggle;
    public Button? mRewardButton;

    private long bossKey;
    private Action<long>? mOnClickRecrod, mOnClickReward;

    /// <summary>Sets the buttons' callbacks, which both get the key of the boss.</summary>
    public void SetCallback(Action<long> onRecord, Action<long> onReward)
    {
        mOnClickRecrod = onRecord;
        mOnClickReward = onReward;
    }

    public void SetInfo(RaidBossData boss)
    {
        bossKey = boss.bossKey;

        var kind = GameTableManager.Instance.GetRaidBossTableByBossId(boss.bossId);
        mBossIcon.SetActiveSelf(kind is not null);
        if (kind is { img: var picture })
            mBossIcon.SetSprite(picture);

        // The manager gives a boss its hit points from the table of levels, and none without a row there.
        bool hasLevel = boss.maxHp > 0;
        mHpLabel.SetText(hasLevel ? boss.HpLabel : "0/0");
        mHpBar.SetValue(RaidBosses.Share(boss.remainHp, boss.maxHp));
        mLiveToggle?.SetToggleActive(hasLevel);
        mRecordToggle?.SetToggleActive(hasLevel);
        mRewardButton.SetActiveSelf(boss.IsClaimable);
        mLevelLabel.SetText(UIUtils.StringFormat(RaidBosses.LevelText, hasLevel ? boss.lv : 0));
        mSummonerLabel.SetText(boss.summoner ?? "");
        mSummonerGroup.SetActiveSelf(!string.IsNullOrEmpty(boss.summoner));
    }

    [Operation]
    public void OnRecordClick() => mOnClickRecrod?.Invoke(bossKey);

    [Operation]
    public void OnRewardClick() => mOnClickReward?.Invoke(bossKey);
}
