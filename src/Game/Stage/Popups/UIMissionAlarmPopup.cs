using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Stage.Screen;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Stage.Popups;

/// <summary>Shows at the beginning what the stage asks for, or its boss, and closes by itself.</summary>
public sealed class UIMissionAlarmPopup : UIBasePopup
{
    private const string GoalTemplate = "stage_mission_element";
    private const double GoalsShown = 1.5, BossShown = 2;

    public Table? mMissionGroup;
    public Node? mBaseGroup, mBossGroup, mBossParent;

    private Node? mBossObject;

    /// <param name="isBoss">1 shows the boss in place of the goals.</param>
    public void OpenPopup(int isBoss, IReadOnlyList<Goal> goals, Action? closeCallback)
    {
        OpenPopup(closeCallback);
        mBaseGroup.SetActiveSelf(isBoss == 0);
        mBossGroup.SetActiveSelf(isBoss == 1);
        if (isBoss == 1)
            ShowBoss(goals);
        else
            ShowGoals(goals);
        Start(CloseAfter(isBoss == 1 ? BossShown : GoalsShown));
    }

    private void ShowBoss(IReadOnlyList<Goal> goals)
    {
        mBossObject.Alive()?.DestroyNow();
        mBossObject = goals.OfType<CollectBlockGoal>().FirstOrDefault(IsBoss) is { } boss ? UIUtils.GetAlramBossCharacter(boss.collect) : null;
        if (mBossObject is null)
            return;
        mBossObject.SetParent(mBossParent, keepWorldPlace: false);
        mBossObject.ResetPlace();
    }

    private void ShowGoals(IReadOnlyList<Goal> goals)
    {
        if (mMissionGroup is null)
            return;

        foreach (var old in mMissionGroup.Node.GetAllBelow<UIGoalElement>(hiddenToo: true))
            old.Node.DestroyNow();
        foreach (var goal in goals)
            SceneWorld.Builder.Build(GoalTemplate, mMissionGroup.Node)?.Get<UIGoalElement>()?.Fill(goal);
        mMissionGroup.Reposition();
        mMissionGroup.Get<UIAdjustSize>()?.Refresh();
    }

    private IEnumerator<Wait> CloseAfter(double seconds)
    {
        yield return seconds;
        if (!mIsClose)
            Close();
    }

    private static bool IsBoss(CollectBlockGoal goal) =>
        goal is CollectObstacleBlockGoal && GameTableManager.GetNullableData<BlockData>(goal.collect) is { sub: BlockSubType.Generator };

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIMissionAlarmPopup>()?.OpenPopup(isBoss: 0, StageSamples.Goals(), closeCallback: null);

    [GallerySample("boss", Seconds = 1)]
    internal static void BossSample() =>
        UIManager.Instance.OpenModalWindow<UIMissionAlarmPopup>()?.OpenPopup(isBoss: 1, StageSamples.Goals(StageSamples.BossStage), closeCallback: null);
}
