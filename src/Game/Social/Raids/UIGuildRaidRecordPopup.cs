using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Raids;

/// <summary>The damage log: how hard each member has hit one boss.</summary>
public sealed class UIGuildRaidRecordPopup : UIBasePopup
{
    public AtlasSprite? mBossIcon;
    public Label? mBossNameLabel, mBossLevelLabel, mBossRemainHpRatioLabel, mBossHpLabel, mSommonerLabel, mJoinMemberCountLabel, mGuildMemberCountLabel;
    public Slider? mBossHpBar;
    public UIListView mListView = null!;

    /// <summary>All that tells of the boss. It is hidden for one that the tables don't know.</summary>
    public Node? mBossPanel;

    private List<RaidBossLogData> mRecordList = [];
    private long maxHp;

    /// <summary>Is called right after the opening.</summary>
    public void SetInfo(RaidBossData raidData, IEnumerable<RaidBossLogData> recrodList)
    {
        mRecordList = [.. recrodList.OrderByDescending(static entry => entry.damage)];
        maxHp = raidData.maxHp;
        ShowBoss(raidData);
        mListView.SetItemCount(mRecordList.Count, refresh: false);
        mListView.Reset();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        mListView.OnUpdateItem = OnUpdateScrollItem;
        mListView.Init(itemSizeX: 0, itemSizeY: 0, itemCount: 0, forceItemSize: false);
    }

    private void ShowBoss(RaidBossData boss)
    {
        var kind = GameTableManager.IsContainsData<RaidLevelTable>(boss.lv) ? GameTableManager.Instance.GetRaidBossTableByBossId(boss.bossId) : null;
        mBossPanel.SetActiveSelf(kind is not null);
        if (kind is not { } known)
            return;

        int percentLeft = RaidBosses.Percent(boss.remainHp, boss.maxHp);
        mBossIcon.SetSprite(known.img);
        mBossNameLabel.SetText(GameTableManager.GetText(known.name));
        mBossLevelLabel.SetText(boss.LevelLabel);
        mBossHpLabel.SetText(boss.HpLabel);
        mBossRemainHpRatioLabel.SetText(UIUtils.GetCountPersent(percentLeft));
        mBossHpBar.SetValue(percentLeft / 100f);
        mSommonerLabel.SetText(boss.summoner ?? "");
        mJoinMemberCountLabel.SetNumber(mRecordList.Count);
        mGuildMemberCountLabel.SetText($"/{GuildManager.Instance.GetMyGuildMemberCount()}");
    }

    private void OnUpdateScrollItem(int index, Node cell) =>
        cell.Get<UIScrollItemGuildRaidRecord>()?.SetInfo(mRecordList[index], maxHp, maxDamage: mRecordList[0].damage);

    [GallerySample]
    internal static void Sample() => RaidSamples.OpenLog();
}
