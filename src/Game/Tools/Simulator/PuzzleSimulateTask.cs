using Brambello.Engine.Hosting;
using Brambello.Game.Assets;
using Brambello.Game.Core.Messages;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Skills;
using Brambello.Game.Tables;
using Brambello.Game.Tools.Simulator.Reports;

namespace Brambello.Game.Tools.Simulator;

public enum SimulateTaskState { Idle, Running, Terminated }

/// <summary>Plays each stage of a selection so many times. This file leads from play to play and from stage to stage.</summary>
public sealed partial class PuzzleSimulateTask
{
    /// <summary>The bosses that have attacked in this play.</summary>
    private readonly HashSet<Tile> attackers = [];

    /// <summary>Where in an assigned list the present stage stands. A list may name a stage twice.</summary>
    private int listPosition;

    /// <summary>Whether the stage can't be played, so that the next step goes on without it.</summary>
    private bool isAbandoned;

    private string? trouble;

    public int LastSelectedStage { get; set; } = 1;
    public SimulateTaskState CurrentTaskState { get; set; }
    public PuzzleSimulateProperty CurrentProperty { get; init; } = new();
    public PuzzleSimulateAnalytics CurrentAnalytics { get; } = new();
    public PuzzleSimulateSerialize CurrentSerialize { get; } = new();

    /// <summary>The limit with which each play begins.</summary>
    public int AllocatedLimit => CurrentProperty.GetStageLimitTurnCount(Host.CurrentConfig);

    /// <summary>The real seconds until <see cref="Run"/> has something to do, unless something happens before.</summary>
    internal double DueIn => isAbandoned ? 0 : IsHeld ? double.PositiveInfinity : watch.DueIn;

    private static PuzzleSimulator Host => PuzzleSimulator.Instance;

    /// <param name="stage">0 stands for the first stage of the selection.</param>
    public void Initialize(int stage)
    {
        ResetCounts();
        CurrentTaskState = SimulateTaskState.Idle;
        CurrentStageState = StageState.Idle;
        CurrentStage = null;
        isAbandoned = false;
        if (stage == 0)
        {
            listPosition = CurrentProperty.mStageStepType == StageStepType.Assignment ? Math.Max(0, NextListPosition(from: 0)) : 0;
            stage = CurrentProperty.mStageStepRange.ElementAtOrDefault(listPosition);
        }

        LastSelectedStage = stage;
        CurrentProperty.Initialize(this);
        CurrentAnalytics.Initialize(this);
        CurrentSerialize.Initialize(this);
    }

    /// <summary>Builds the boards of the present stage and begins its first play.</summary>
    public void OnStageStart()
    {
        CurrentStage = GameTableManager.Instance.GetStageTable(CurrentProperty.mStageModeType, LastSelectedStage);
        CurrentMap = GameTableManager.GetNullableData<StageMapTable>(CurrentStage?.stage ?? 0) ?? default;
        CurrentScroller = Host.SceneWorld.Find<PuzzleBoardScroller>();
        if (CurrentStage is null)
            AbandonGap();
        else if (CurrentMap.mapId.IsNullOrEmpty())
            Abandon("it has no phases.");
        else if (CurrentScroller is null)
            Abandon("the scene has no board scroller.");
        else
            Guarded(static task => task.BeginFirstPlay());
    }

    /// <summary>The host calls it every frame.</summary>
    public void Run()
    {
        if (isAbandoned)
            LeaveStage();
        else if (CurrentTaskState == SimulateTaskState.Running)
            Guarded(static task => task.Step());
    }

    /// <summary>Leaves the present stage for the next one of the selection. Returns false when there is none.</summary>
    public bool NextSequenceStage()
    {
        if (TakeNextStage() is not { } next)
            return false;

        Terminate(serialize: !Host.IsMeasuring, unloadAssets: !Host.IsMeasuring);
        Initialize(next);
        return true;
    }

    /// <param name="serialize">Writes the statistics file of the stage.</param>
    public void Terminate(bool serialize, bool unloadAssets)
    {
        CurrentTaskState = SimulateTaskState.Terminated;
        isAbandoned = false;
        if (serialize)
            CurrentSerialize.OnSerialize(this);
        CurrentPhaseBoard = null;
        CurrentScroller?.RemoveAllBoards();
        CurrentScroller = null;
        if (unloadAssets)
            Host.Start(ResourcesManager.UnloadUnusedAssets(GCCollect: true));
    }

    public void OnStageEnd()
    {
        if (!IsEndGame())
            EndGame(isEndStage: true);
        CurrentStageState = StageState.Idle;
        CurrentPhaseBoard = null;
        CurrentScroller?.RemoveAllBoards();
    }

    public void OnPuzzleMatche(Match match) =>
        CurrentAnalytics.CurrentMatchedCounts[match.matchIndex] = CurrentAnalytics.CurrentMatchedCounts.GetValueOrDefault(match.matchIndex) + 1;

    public void OnPuzzleRandomColor(BlockColor color) =>
        CurrentAnalytics.CurrentRandomColorCounts[color] = CurrentAnalytics.CurrentRandomColorCounts.GetValueOrDefault(color) + 1;

    public void OnBossAttack(Tile boss) => attackers.Add(boss);

    public void OnUsedCharSkill() => CurrentAnalytics.CurrentUsedSkillCount++;

    /// <summary>Does nothing: the automatic player casts no skills.</summary>
    public void StartCharSkill() { }

    public void EndCharSkill() => SkillManager.Instance.ClearSkill();

    internal void NoteTrouble(LogEntry entry) => trouble ??= entry.ToString();

    private void BeginFirstPlay()
    {
        CurrentTaskState = SimulateTaskState.Running;
        watch = new(Host.SceneWorld.Clock);
        PreparePlay();
        CurrentScore.SetBoardScroller(CurrentScroller);
        if (CurrentScroller!.CreateBoards(this))
            StartGame();
        else
            Abandon("its boards can't be built.");
    }

    private void RestartGame()
    {
        EndGame(isEndStage: true);
        PreparePlay();
        CurrentScroller!.ResetBoards();
        StartGame();
    }

    private void PreparePlay()
    {
        ResetCounts();
        trouble = null;
        attackers.Clear();
        CurrentAnalytics.OnStageStart();
        CurrentLimit = AllocatedLimit;
    }

    private void OnGameResult(int result)
    {
        CurrentStageState = StageState.Paused;
        CurrentAnalytics.OnGameResult(result);
        CurrentSerialize.OnGameResult(result);
        double goalLeft = PlayResult.ShareLeft(CurrentScroller!, CurrentScore);
        Host.PlayFinished.Raise(
            new(result == StageResult.Won, playerMoves, CurrentScore.score, CurrentScroller!.CurrentPhaseNum, CurrentRegenCount, goalLeft, trouble)
            {
                Bosses = PlayResult.CountBosses(CurrentScroller),
                Attackers = attackers.Count,
            });

        if (CurrentTaskState != SimulateTaskState.Running)
            return; // A listener has stopped the run.
        if (CurrentAnalytics.mTotalStageLoopCount < CurrentProperty.GetStageLoopCount())
            RestartGame();
        else
            LeaveStage();
    }

    private void LeaveStage()
    {
        if (NextSequenceStage())
        {
            OnStageStart();
            return;
        }

        Terminate(serialize: !Host.IsMeasuring, unloadAssets: !Host.IsMeasuring);
        Host.OnTerminateTask(this);
    }

    private int? TakeNextStage()
    {
        int[] range = CurrentProperty.mStageStepRange;
        if (CurrentProperty.mStageStepType == StageStepType.Sequence)
            return LastSelectedStage < range.ElementAtOrDefault(1) ? Math.Max(1, LastSelectedStage + 1) : null;
        if (CurrentProperty.mStageStepType != StageStepType.Assignment)
            return null;

        int next = NextListPosition(from: listPosition + 1);
        if (next < 0)
            return null;
        listPosition = next;
        return range[next];
    }

    private int NextListPosition(int from) => Array.FindIndex(CurrentProperty.mStageStepRange, from, static stage => stage > 0);

    /// <summary>Runs a step. An error in it ends the present stage, and not the rest of a long batch.</summary>
    private void Guarded(Action<PuzzleSimulateTask> work)
    {
        try
        {
            work(this);
        }
        catch (Exception e)
        {
            Abandon(e.ToString());
        }
    }

    /// <summary>Leaves out missing stages. A range may lead far beyond the last one, so all that are missing in a row are one error.</summary>
    private void AbandonGap()
    {
        int first = LastSelectedStage;
        while (CurrentProperty.mStageStepType == StageStepType.Sequence && TakeNextStage() is { } next
            && GameTableManager.Instance.GetStageTable(CurrentProperty.mStageModeType, next) is null)
        {
            LastSelectedStage = next;
        }

        Abandon(first == LastSelectedStage ? "there is no such stage." : $"there is none from {first} to {LastSelectedStage}.");
    }

    private void Abandon(string reason)
    {
        Log.Error($"Stage {LastSelectedStage} can't be played: {reason}");
        isAbandoned = true;
    }
}
