using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Puzzle.Pieces.Specials;

namespace Brambello.Game.Puzzle.Board;

/// <summary>
/// One phase of a stage. It reads its level, owns the grid of pieces and plays every move from the touch to the settled board.
/// Each subject has a file of its own; <c>docs/puzzle.md</c> lists them.
/// </summary>
public sealed partial class PuzzleBoard : Component
{
    private const float SpawnAnimationDelay = 1;

    private readonly ComboDetector comboDetector = new();
    private readonly List<MatchDetector> blockDetectors = [];
    private readonly List<TileCollector> blockCollectors = [];

    /// <summary>Pieces on their way into a special, by the id of their tween.</summary>
    private readonly Dictionary<int, MatchSeq> tileMatchingSeqs = [];

    private bool isReserveApplyGravity;
    private BucketBlockController? bucketController;

    /// <summary>The number of explosions of the present move that scored.</summary>
    private int consecutiveCascades;

    public IPuzzleStage? CurrentPuzzleStage { get; private set; }
    public IPuzzleScreen? CurrentPuzzleScreen => CurrentPuzzleStage?.CurrentScreen;
    public PuzzleBoardScroller? CurrentPuzzleScroller => CurrentPuzzleStage?.CurrentScroller;
    public GameState? CurrentGameState => CurrentPuzzleStage?.CurrentScore;

    /// <summary>Moves or seconds left.</summary>
    public int CurrentTurnCount => CurrentPuzzleStage?.CurrentLimit ?? 0;

    public Level? CurrentLevel { get; private set; }
    public PuzzleTileGrid? CurrentPuzzleGrid { get; private set; }
    public PuzzleSuggest? CurrentSuggest { get; private set; }
    public PuzzleBackground? CurrentBackground { get; private set; }

    /// <summary>The number of moves that the player has completed here.</summary>
    public int CurrentTurnAccumulNumber { get; private set; }

    public int CurrentEmptyTileAccumulCount { get; private set; }

    /// <summary>The live event whose marks are on this board, as its row of the collect table; 0 for none.</summary>
    public int CurrentCollectEventId { get; private set; }

    /// <summary>Seconds between the steps of a special's explosion while the award bonus runs.</summary>
    public float AwardedExplodeDelayTime { get; set; } = (float)GameplayConstants.TimeBetweenSpecialBlockExplodeReadyDelay;

    public void Initialize(IPuzzleStage? stage)
    {
        if (stage is null)
            return;

        CurrentPuzzleStage = stage;
        (CurrentPuzzleGrid = Node.GetOrAdd<PuzzleTileGrid>()).Initialize(this);
        (CurrentBackground = Node.GetOrAdd<PuzzleBackground>()).Initialize(this);
        (CurrentSuggest = Node.GetOrAdd<PuzzleSuggest>()).Initialize(this);
        isReserveApplyGravity = false;
        bucketController = null;
        RegisterEvents();
        blockDetectors.Clear();
        blockDetectors.AddRange(CreateDetectors());
        blockCollectors.Clear();
        blockCollectors.AddRange([new GoalBlockCollector(this), new PieceBlockCollector(this), new MoveBlockCollector(this)]);
    }

    /// <summary>Builds a level; the one that it already holds starts again. Returns false, with nothing built, when there is no such level.</summary>
    public bool LoadLevel(int number)
    {
        if (CurrentPuzzleGrid is not { } grid)
            return false;

        CloseLevel();
        bool known = CurrentLevel.IsEqual(number);
        if (known)
            CurrentLevel!.Reset();
        else if ((CurrentLevel = LevelFile.Load(number)) is null)
            return false;

        consecutiveCascades = 0;
        CurrentTurnAccumulNumber = 0;
        CurrentEmptyTileAccumulCount = 0;
        PrepareLevel();
        if (!grid.OnLoadedLevel(!known, CurrentPuzzleScroller?.WorldOffset ?? default))
            return false;

        OpenLevel();
        Start(PlaySpawnAnimRoutine(SpawnAnimationDelay));
        CurrentSuggest?.OnDetectPossibleSwaps();
        return true;
    }

    /// <summary>Stops all that goes on here and gives the pieces back.</summary>
    public void CloseLevel()
    {
        OnStopRegenLevel();
        StopAll();
        SceneWorld.Calls.Cancel(this);
        MatchingSequenceKill();
        RemoveAllListeners();
        CurrentSuggest?.OnClosedLevel();
        CurrentBackground?.OnClosedLevel();
        CurrentPuzzleGrid?.OnClosedLevel();
        PuzzleCamera.OnClosedLevel();
    }

    /// <summary>Resets the board before the grid is built.</summary>
    private void PrepareLevel()
    {
        isDragHandling = isNudgeHandling = isReserveApplyGravity = false;
        CurrentCollectEventId = 0;
        ForgetConditions();
        foreach (var collector in blockCollectors)
            collector.AddListeners();
        CurrentBackground?.OnLoadedLevel();
        CurrentSuggest?.OnLoadedLevel();
        SetCollectEventId();
    }

    /// <summary>Opens the level once the grid is built.</summary>
    private void OpenLevel()
    {
        SetCollectEventTiles();
        GetEvent<LevelLoadedEvent>()?.Raise(CurrentLevel!);
    }

    /// <summary>Lets the movable pieces of the centre layer appear, row by row from the top.</summary>
    private IEnumerator<Wait> PlaySpawnAnimRoutine(float delay)
    {
        if (delay > 0)
            yield return delay;
        for (int y = 0; y < CurrentLevel!.height; y++)
        {
            for (int x = 0; x < CurrentLevel.width; x++)
                if (GetCenterTile(x, y) is { } tile && tile.IsBlockMoveable())
                    tile.PlaySpawn(isShowFX: false, isPlayAnim: true);
            yield return Wait.Frame;
            yield return Wait.Frame;
        }
    }

    public void OnStartGame()
    {
        if (!HandleDetectMatches())
            CurrentSuggest?.OnStartGame();
    }

    public void OnStartPhase(int phaseNum)
    {
        GetEvent<BoardPhaseStarted>()?.Raise(phaseNum);
        if (phaseNum > 1)
            HandleDetectMatches();
        CurrentSuggest?.OnStartPhase(phaseNum);
        CurrentPuzzleScroller?.SyncPositionFxPools(this);
    }

    public void OnEndPhase()
    {
        GetEvent<BoardPhaseEnd>()?.Raise(this);
        RemoveAllListeners();
        OnStopRegenLevel();
        CurrentSuggest?.OnEndPhase();
        CurrentPuzzleGrid?.OnEndPhase();
        MatchingSequenceKill();
        StopAll();
    }

    /// <param name="isEndStage">Whether the stage itself has ended.</param>
    public void OnEndGame(bool isEndStage)
    {
        OnStopRegenLevel();
        if (isEndStage)
            DisableCollectEvent();
        CurrentSuggest?.OnEndGame();
        MatchingSequenceKill();
    }

    /// <summary>Goes on when the player has bought more moves or time.</summary>
    public void OnContinueGame()
    {
        CurrentSuggest?.OnContinueGame();
        CurrentPuzzleStage?.CheckEndGame();
    }

    /// <summary>Called when the board begins to settle.</summary>
    public void OnLevelStartRearrange(bool isPerformMove)
    {
        AddPBCondition(PBCondiType.ApplyGravity);
        GetEvent<LevelRearrangeStartEvent>()?.Raise(isPerformMove);
    }

    /// <summary>Called when the board has settled.</summary>
    public void OnLevelWasRearranged(bool isPerformMove)
    {
        if (CurrentPuzzleStage is not { } stage)
            return;

        GetEvent<LevelRearrangeEndEvent>()?.Raise(isPerformMove);
        if (stage.IsEndGame())
            return;

        GetEvent<LevelRearrangePostEvent>()?.Raise(isPerformMove);
        if (isPerformMove && isReserveApplyGravity)
        {
            isReserveApplyGravity = false;
            CurrentSuggest?.StopSuggestedMatch();
            Start(ApplyGravityWaitAsync(isPerformMove: false, delay: 0));
            return;
        }

        CurrentSuggest?.OnLevelWasRearranged();
        stage.ShowCompliment();
        stage.CheckEndGame();
    }

    public void LoseStage(float delay) => CurrentPuzzleStage?.LoseGame(delay);

    /// <summary>Whether the game is over, or its goals are reached.</summary>
    public bool IsStageEnd() => CurrentPuzzleStage is { } stage && (stage.IsEndGame() || stage.IsGoalsComplete());

    public BucketBlockController GetCurrentBucketController() => bucketController ??= new(this);

    public void InitConsecutiveCascades() => consecutiveCascades = 0;

    public void SetPosition(Vector3 position) => Node.LocalPosition = position;

    public Vector3 GetPosition() => Node.LocalPosition;

    protected override void OnDestroy()
    {
        RemoveAllListeners();
        CurrentBackground?.Destroy();
        CurrentSuggest?.StopSuggestedMatch();
        blockDetectors.Clear();
        blockCollectors.Clear();
    }
}
