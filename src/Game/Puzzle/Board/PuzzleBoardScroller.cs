using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>
/// The boards of a stage side by side, one for each phase. It moves itself so that the board that is played is in view: the boards stand
/// still within it, and each builds its cells while it stands in the scroller's middle.
/// </summary>
public sealed class PuzzleBoardScroller : Component
{
    private const string BoardTemplate = "puzzle_game_board";
    private const double Look = 0.5, Slide = 1.2;

    private FxPools? fxPools;
    private int mPhaseSize;
    private PhaseWayType mPhaseWay = PhaseWayType.Right;
    private Routine? mMoveRoutine;
    private Tween? slide;

    /// <summary>The number of the current phase, from 1.</summary>
    public int CurrentPhaseNum { get; set; } = 1;

    /// <summary>The place in the world around which the boards' cells lie.</summary>
    public Vector3 WorldOffset { get; set; }

    /// <summary>Where the scroller stands when it shows the first board.</summary>
    public Vector3 RelativeOffset { get; set; }

    public List<PuzzleBoard> PuzzleBoards { get; } = [];

    public PuzzleBoard? GetPhaseBoard(int phaseNum) => PuzzleBoards.IsInOfRange(phaseNum - 1) ? PuzzleBoards[phaseNum - 1] : null;

    public PuzzleBoard? GetCurPhaseBoard() => GetPhaseBoard(CurrentPhaseNum);

    public int GetPhaseTotalCount() => PuzzleBoards.Count;

    public bool IsLastPhase() => PuzzleBoards.Count > 0 && PuzzleBoards.Count == CurrentPhaseNum;

    /// <summary>
    /// Builds a board for each level of the stage and shows the last one. Returns false, with nothing built, when one of them can't be made.
    /// </summary>
    public bool CreateBoards(IPuzzleStage puzzleStage)
    {
        (WorldOffset, RelativeOffset) = (Node.Position, Node.LocalPosition);
        SetPhaseWay(PhaseWayType.Right);
        GetFxPools()?.InitializePools();
        foreach (int level in puzzleStage.CurrentMap.mapId ?? [])
        {
            if (CreateBoard(puzzleStage, level, PuzzleBoards.Count + 1))
                continue;

            Log.Error($"Stage {puzzleStage.CurrentStage.index}: the board of level {level} can't be made.");
            RemoveAllBoards();
            return false;
        }

        Reposition();
        return PuzzleBoards.Count > 0;
    }

    private bool CreateBoard(IPuzzleStage puzzleStage, int level, int phaseNum)
    {
        if (SceneWorld.Builder.Build(BoardTemplate, Node) is not { } node || node.GetBelow<PuzzleBoard>() is not { } board)
            return false;

        PuzzleBoards.Add(board);
        board.Initialize(puzzleStage);
        if (!Load(board, level, phaseNum))
            return false;
        board.SetPosition(GetPhasePosition(phaseNum));
        return true;
    }

    private bool Load(PuzzleBoard board, int level, int phaseNum)
    {
        if (PuzzleServices.Instance.Resumed is not { Level: { } saved } resumed || resumed.PhaseNum != phaseNum)
            return board.LoadLevel(level);
        CurrentPhaseNum = phaseNum;
        return board.LoadLevelFromCache(saved);
    }

    /// <summary>Passes all boards on the way from the last one to the one that is played.</summary>
    public void StartPhase(Action? callback)
    {
        if (PuzzleBoards.Count == 0)
            return;
        Stop(mMoveRoutine);
        mMoveRoutine = Start(PhaseMoveRoutine(callback));
    }

    private IEnumerator<Wait> PhaseMoveRoutine(Action? callback)
    {
        for (int phase = PuzzleBoards.Count - 1; phase >= CurrentPhaseNum; phase--)
        {
            yield return Look;
            yield return Wait.For(SlideTo(PuzzleBoards[phase - 1]));
        }

        callback?.Invoke();
    }

    /// <summary>Goes on to the next board, if there is one.</summary>
    public void NextPhase(Action? callback)
    {
        if (GetPhaseBoard(CurrentPhaseNum + 1) is { } next)
        {
            CurrentPhaseNum++;
            SlideTo(next).OnEnd(() => callback?.Invoke());
        }

        PuzzleServices.Instance.PlaySound(BoardSounds.GoalReached);
    }

    private Tween SlideTo(PuzzleBoard board)
    {
        DimAllBut(board);
        return slide = Tween.MoveLocal(Node, RelativeOffset - board.GetPosition(), Slide, Curve.ExpoOut);
    }

    /// <summary>A wide window shows the neighbouring boards, which must not look playable.</summary>
    private void DimAllBut(PuzzleBoard shown)
    {
        foreach (var board in PuzzleBoards)
            board.CurrentBackground?.Shade.SetAside(board != shown);
    }

    /// <summary>Resets all boards, so that the stage begins again.</summary>
    public void ResetBoards()
    {
        if (PuzzleBoards.Count == 0)
            return;

        SetPosition(default);
        for (int i = 0; i < PuzzleBoards.Count; i++)
        {
            var board = PuzzleBoards[i];
            board.CloseLevel();
            board.SetPosition(default);
            if (board.CurrentLevel is { } level)
                board.LoadLevel(level.id);
            board.SetPosition(GetPhasePosition(i + 1));
        }

        CurrentPhaseNum = 1;
        Reposition();
    }

    public void RemoveAllBoards()
    {
        CurrentPhaseNum = 1;
        Stop(mMoveRoutine);
        mMoveRoutine = null;
        foreach (var board in PuzzleBoards)
        {
            board.CloseLevel();
            board.Node.Destroy();
        }

        PuzzleBoards.Clear();
        SetPosition(default);
    }

    /// <summary>Lists what all phases collect. The first goal for a block has the sum as its total.</summary>
    public List<CollectBlockGoal> GetPhaseTotalGoalList()
    {
        var totals = new List<CollectBlockGoal>();
        foreach (var goal in PuzzleBoards.SelectMany(static board => board.CurrentLevel?.goals ?? []).OfType<CollectBlockGoal>())
        {
            if (totals.Find(known => known.collect == goal.collect) is { } first)
            {
                first.totalCount += goal.amount;
                continue;
            }

            if (goal is DestroyAllProliferationGoal)
                goal.Reset();
            goal.totalCount = goal.amount;
            totals.Add(goal);
        }

        return totals;
    }

    /// <summary>Returns the position of the phase's board within the scroller.</summary>
    public Vector3 GetPhasePosition(int phaseNum)
    {
        int distance = mPhaseSize * Math.Max(0, phaseNum - 1);
        return mPhaseWay switch
        {
            PhaseWayType.Right => new(distance, 0, 0),
            PhaseWayType.Left => new(-distance, 0, 0),
            PhaseWayType.Up => new(0, distance, 0),
            PhaseWayType.Down => new(0, -distance, 0),
            _ => default,
        };
    }

    public void SetPhaseWay(PhaseWayType way)
    {
        mPhaseWay = way;
        if (GameTableManager.Instance.SystemConf is { } conf)
            mPhaseSize = conf.puzzlePhaseDistance + conf.puzzleBlockSize * conf.puzzleMaxWidth;
    }

    /// <summary>Shows the last board.</summary>
    public void Reposition()
    {
        if (PuzzleBoards.Count == 0)
            return;
        SetPosition(-PuzzleBoards[^1].GetPosition());
        DimAllBut(PuzzleBoards[^1]);
    }

    public void SetPosition(Vector3 position)
    {
        slide?.Kill();
        Node.LocalPosition = position + RelativeOffset;
    }

    /// <summary>Moves the effects' parent to this board.</summary>
    public void SyncPositionFxPools(PuzzleBoard board) => GetFxPools()?.OnSyncPosition(board);

    public FxPools? GetFxPools() => fxPools ??= Node.GetBelow<FxPools>(hiddenToo: true);
}
