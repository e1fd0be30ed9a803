using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Raids;

/// <summary>The raid tab of the guild window: the current boss, and below it the season's other ones. It appears when the server has told them.</summary>
public sealed class UIWindowGuild_Raid : UIGuildPageBase
{
    private const int SentToMailbox = 1011030, NoBattle = 2220019;
    private const string EMPTY_STRING = "-";

    public Label? mRemainSeasonLabel, mBossNameLabel, mBossLevelLabel, mBossHpLabel, mRemainStartLabel, mSummonerLabel;
    public UIRaidBossImageHelper? mBossIcon;
    public Slider? mBossHpBar;
    public AtlasSprite? mWeakIcon;
    public Node? mSummonerGroup;
    public UICustomToggleObject? mStartToggle, mRecrodToggle;
    public Button? mRewardButton;
    public UIListView mListView = null!;

    /// <summary>The current boss comes first; the list view shows the rest.</summary>
    private List<RaidBossData> mRaidList = [];

    /// <summary>The boss whose damage log is on its way, 0 for none.</summary>
    private long mLogBossKey;
    private bool mIsShow;
    private Routine? countdown;

    private RaidBossData? mCurrentMission => mRaidList.FirstOrDefault();

    private static GuildManager Guild => GuildManager.Instance;

    public override void ShowPage(bool show)
    {
        mIsShow = show;
        if (!show)
            Node.Active = false;
        // A quick return to the tab is dropped as a repeat. The bosses are then less than a second old.
        else if (!RequestRaidList(callback: null) && mRaidList.Count > 0)
            SetUI();
    }

    public override bool OnKeyEscapeExcute() => true;

    /// <summary>Shows the bosses that the guild manager holds.</summary>
    public void SetUI()
    {
        MakeRaidBossList();
        Node.Active = true;
        SetSeasonInfoUI();
        mListView.SetItemCount(Math.Max(0, mRaidList.Count - 1), refresh: false);
        mListView.Reset();
    }

    /// <summary>The game has no raid battle, so this only reads the level and says so.</summary>
    [Operation]
    public void OnClickStartGame()
    {
        if (mCurrentMission is not { SecondsToFight: > 0 } boss)
            return;

        if (GameTableManager.GetNullableData<StageMapTable>(boss.mapid) is { mapId: [var level, ..] })
            LevelFile.Load(level);
        UIWindowToast.Show(NoBattle);
    }

    [Operation]
    public void OnClickCurrentRecord()
    {
        if (mCurrentMission is { } boss)
            OnClickRecord(boss.bossKey);
    }

    [Operation]
    public void OnClickCurrentReward()
    {
        if (mCurrentMission is { } boss)
            OnClickReward(boss.bossKey);
    }

    [Operation]
    public void OnClickRule() => UIManager.Instance.OpenModalWindow<UIGuildRaidRulePopup>();

    protected override void OnCreate()
    {
        mListView.OnUpdateItem = OnUpdateScrollItem;
        mListView.Init(itemSizeX: 0, itemSizeY: 0, itemCount: 0, forceItemSize: false);
    }

    /// <summary>Returns false when the request was not accepted; the callback then never runs.</summary>
    private bool RequestRaidList(Action? callback) => WebManager.Instance.RequestRaidList(result =>
    {
        if (this.Gone())
            return;

        if (result.success && mIsShow)
            SetUI();
        callback?.Invoke();
    });

    private void MakeRaidBossList()
    {
        var current = Guild.GetCurrentRaidData();
        var others = Guild.GetRaidList()
            .Where(boss => boss != current)
            .OrderByDescending(static boss => boss.IsClaimable)
            .ThenByDescending(static boss => boss.expire);
        mRaidList = current is null ? [] : [current, .. others];
    }

    private RaidBossData? Find(long bossKey) => mRaidList.Find(boss => boss.bossKey == bossKey);

    private void OnUpdateScrollItem(int index, Node cell)
    {
        if (cell.Get<UIScrollItemGuildMission>() is not { } row)
            return;
        row.SetInfo(mRaidList[index + 1]);
        row.SetCallback(OnClickRecord, OnClickReward);
    }

    private void SetSeasonInfoUI()
    {
        var season = Guild.GetRaidSeasonBossData();
        mRemainSeasonLabel.SetText(season is null ? EMPTY_STRING : UIUtils.GetRemainTime(Guild.GetRaidSeasonRemainSeconds(), oneLine: true));
        mBossNameLabel.SetText(season is { name: var name } ? GameTableManager.GetText(name) : EMPTY_STRING);
        mBossIcon?.SetInfo(season?.bossId ?? 0);
        var weakness = season is { attribution: var block } ? GameTableManager.GetNullableData<BlockData>(block) : null;
        mWeakIcon.SetActiveSelf(weakness is not null);
        if (weakness is { icon: var icon })
            mWeakIcon.SetSprite(icon);
        mRecrodToggle?.SetToggleActive(season is null || mCurrentMission is { lv: > 0 });
        ShowBoss(season is null ? null : mCurrentMission);
    }

    private void ShowBoss(RaidBossData? boss)
    {
        mSummonerLabel.SetText(boss?.summoner ?? EMPTY_STRING);
        mSummonerGroup.SetActiveSelf(!string.IsNullOrEmpty(boss?.summoner));
        mBossLevelLabel.SetText(boss?.LevelLabel ?? EMPTY_STRING);
        mBossHpLabel.SetText(boss?.HpLabel ?? EMPTY_STRING);
        mBossHpBar.SetValue(boss is null ? 0 : RaidBosses.Share(boss.remainHp, boss.maxHp));
        mRewardButton.SetActiveSelf(boss is { IsClaimable: true });
        Stop(countdown);
        if (UpdateRemainTime(boss) && Node.Shown)
            countdown = Start(CountDown(boss));
    }

    /// <summary>Whether the boss can be fought.</summary>
    private bool UpdateRemainTime(RaidBossData? boss)
    {
        long seconds = boss?.SecondsToFight ?? 0;
        mRemainStartLabel.SetText(seconds > 0 ? UIUtils.GetRemainTimeChallenge(seconds) : EMPTY_STRING);
        if (boss is { IsClaimable: true })
            mStartToggle?.SetDisableAll();
        else
            mStartToggle?.SetToggleActive(seconds > 0);
        return seconds > 0;
    }

    private IEnumerator<Wait> CountDown(RaidBossData? boss)
    {
        do
            yield return Wait.Real(1);
        while (UpdateRemainTime(boss));
    }

    private void OnClickRecord(long bossKey)
    {
        if (mLogBossKey > 0)
            return;

        mLogBossKey = bossKey;
        if (!WebManager.Instance.RequestRaidBossLog(bossKey, OnLog))
            mLogBossKey = 0;
    }

    private void OnLog(RSCallBackData result)
    {
        if (this.Gone() || result is not { success: true, body: RSRaidBossLogPacketBody { raidBossLogs: var log } })
        {
            mLogBossKey = 0;
            FetchAfterRefusal(result);
            return;
        }

        // The current boss may have been hit since its hit points were fetched.
        long damage = log.Sum(static entry => (long)entry.damage);
        bool isStale = mCurrentMission is { } boss && boss.bossKey == mLogBossKey && Math.Max(0, boss.maxHp - damage) != boss.remainHp;
        if (!isStale || !RequestRaidList(() => OpenLog(log)))
            OpenLog(log);
    }

    private void OpenLog(List<RaidBossLogData> log)
    {
        var boss = Find(mLogBossKey);
        mLogBossKey = 0;
        if (boss is not null && mIsShow)
            UIManager.Instance.OpenModalWindow<UIGuildRaidRecordPopup>()?.SetInfo(boss, log);
    }

    private void OnClickReward(long bossKey)
    {
        if (Find(bossKey) is not { IsClaimable: true } boss)
            return;
        WebManager.Instance.RequestRaidReward(bossKey, boss.lv, boss.season, result => OnReward(result, bossKey));
    }

    /// <summary>The reward may have been collected already, with a reply that was lost, or the season may be over.</summary>
    private void FetchAfterRefusal(RSCallBackData result)
    {
        if (result.code != RSCallBackData.NoReply && !this.Gone())
            RequestRaidList(callback: null);
    }

    private void OnReward(RSCallBackData result, long bossKey)
    {
        if (result is not { success: true, body: RSRaidRewardPacketBody { received: var received } })
        {
            FetchAfterRefusal(result);
            return;
        }

        Guild.SetRewardedRaidBoss(bossKey);
        UIEvent.Invoke<EventGuildBadgeRefresh>();
        if (!this.Gone() && mIsShow)
            SetUI();
        RewardItem[] granted = [.. received.Where(static item => item.byMail == 0)];
        if (granted.Length > 0)
            RewardPopups.Show(new() { mRewards = granted });
        if (received.Exists(static item => item.byMail != 0))
            UIWindowToast.Show(SentToMailbox);
    }
}
