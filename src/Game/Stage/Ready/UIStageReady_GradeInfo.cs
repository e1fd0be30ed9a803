using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.Events.Streak;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Stage.Ready;

/// <summary>Which stage it is, and what events and the pass promise for it.</summary>
public sealed class UIStageReady_GradeInfo : Component
{
    private const int ChallengeMedals = 3;

    /// <summary>One for each mode, from <see cref="StageModeType.Normal"/> on.</summary>
    public Node?[] mGradeObject = [];
    public Label?[] mStage = [];

    public Node? mEventBoosterGroup;

    /// <summary>The first group is shown without a step, the second with one.</summary>
    public Node?[] mEventStepGrounp = [];
    public AtlasSprite? mEventStepIcon;
    public Label? mEvnetStepLabel;

    public Node?[] mPlayPassMedal = [];

    /// <summary>What only the first win brings; hidden when that is nothing.</summary>
    public Node? mFirstWin;
    public UIitemAndCount?[] mFirstWinItems = [];
    public Table? mFirstWinTable;

    private bool isRetry;

    private static CachingManager Store => CachingManager.Instance;

    /// <param name="retry">The steps of the booster event are lost with the try before.</param>
    public void SetStageIndex(StageModeType mode, int stageIndex, bool retry)
    {
        if (GameTableManager.Instance.GetStageTable(mode, stageIndex) is not { } stage)
            return;

        isRetry = retry;
        ShowBoosterEvent(mode, stageIndex);
        ShowFirstWin(stage, isFirst: mode == StageModeType.Challenge || Store.Stages.GetBestClearStageNormal() < stageIndex, CountMedals(mode, stageIndex));

        int place = (int)mode - 1;
        mGradeObject.ShowGroupArrayObject(place);
        int number = mode == StageModeType.Challenge ? Store.Challenge.GetChallengeStep() : GameTableManager.ConvertStageNum(stageIndex);
        if (mStage.IsInOfRange(place))
            mStage[place].SetText(UIUtils.StringFormat(TextId.Stage, number));
    }

    /// <summary>Explains the event. The stored record keeps its steps until the retry begins, so a retry shows an empty one.</summary>
    [Operation]
    public void OnBoosterEventClick() => EventWindows.CreateEventUI<UIEventBoosterPopup>(LimitedEvent.BOOSTER, isRetry ? new() : null);

    private void ShowFirstWin(StageTableBase stage, bool isFirst, int medals)
    {
        for (int i = 0; i < mPlayPassMedal.Length; i++)
            mPlayPassMedal[i].SetActiveSelf(i < medals);
        ReadOnlySpan<(int Item, int Count)> rewards = [((int)GoodsType.Heart, stage.heart), (stage.rewardId, stage.rewardCnt)];
        bool any = medals > 0;
        for (int i = 0; i < mFirstWinItems.Length; i++)
        {
            bool isGiven = isFirst && i < rewards.Length && rewards[i] is { Item: > 0, Count: > 0 };
            mFirstWinItems[i].SetActiveSelf(isGiven);
            if (isGiven)
                mFirstWinItems[i]?.SetItemInfo(rewards[i].Item, rewards[i].Count);
            any |= isGiven;
        }

        mFirstWin.SetActiveSelf(any);
        mFirstWinTable.Alive()?.Reposition();
    }

    /// <summary>Only the next normal stage begins with the specials of the booster event.</summary>
    private void ShowBoosterEvent(StageModeType mode, int stageIndex)
    {
        long id = Store.Events.IsOpenedEvent(LimitedEvent.BOOSTER);
        bool counts = id > 0 && mode == StageModeType.Normal && UIUtils.IsNoticeLobbyOpen() && stageIndex == Store.Stages.GetBestStageNormal();
        mEventBoosterGroup.SetActiveSelf(counts);
        if (!counts)
            return;

        int step = isRetry ? 0 : Store.Events.GetEventData(id)?.last ?? 0;
        mEventStepGrounp.ShowGroupArrayObject(step > 0 ? 1 : 0);
        mEvnetStepLabel.SetText(UIUtils.StringFormat(TextId.Step, step));
        mEventStepIcon.SetSprite(UIUtils.GetBoosterSpriteName(step));
    }

    /// <summary>Returns the medals that a win would bring now: fewer with each try.</summary>
    private static int CountMedals(StageModeType mode, int stageIndex)
    {
        if (!UIUtils.IsNoticeLobbyOpen() || TimeManager.Instance.GetRealServerTimeLong == 0)
            return 0;

        return mode switch
        {
            StageModeType.Challenge => ChallengeMedals,
            StageModeType.Normal when Store.Stages.GetBestClearStageNormal() < stageIndex => Math.Clamp(3 - Store.Stages.GetTryCount(), 1, 3),
            _ => 0,
        };
    }
}
