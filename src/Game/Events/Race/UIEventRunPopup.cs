using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Events.Race;

/// <summary>A race track with a reward at every few stages.</summary>
public sealed class UIEventRunPopup : UIEventBasePopup
{
    public Animator? mCharacterAni;
    public Label? mCurrentStageLabel;

    /// <summary>The hidden goal that the others are copied from.</summary>
    public required Node mGoalResource;

    public Node[] mGoalPosList = [];

    protected override int NeededLists => 2;

    protected override void Refresh()
    {
        var goals = RunEvent.Goals().Take(mGoalPosList.Length).ToList();
        if (goals.Count == 0)
        {
            OnClose();
            return;
        }

        int best = CachingManager.Instance.Stages.GetBestClearStageNormalNum();
        mCurrentStageLabel.SetText(UIUtils.StringFormat(TextId.Stage, UIUtils.GetCountComma(best)));
        EventCells.Fill<UIEvnetRunGoalInfo, EventRunTable>(mGoalPosList, mGoalResource, goals,
            (cell, goal) => cell.SetInfo(goal, RunEvent.IsClaimed(mEventData, goal), OnReceiveItem));
        mCharacterAni.Alive()?.SetBool("complete", best >= goals.Max(static goal => goal.stage));
    }

    private void OnReceiveItem(EventRunTable goal)
    {
        if (IsBusy)
            return;

        if (new EventRunMsg(EventId, goal).Send())
            Reward(goal.rewardId, goal.rewardCount);
        ReloadOrTellEnd();
    }

    [GallerySample]
    internal static void Sample()
    {
        CachingManager.Instance.Stages.SetFinalStage(10033);
        EventSamples.Open<UIEventRunPopup>(LimitedEvent.RUN, static record => record.data[1].AddRange([1, 2]));
    }
}
