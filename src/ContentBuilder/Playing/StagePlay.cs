using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Core.Extensions;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Stage;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Playing;

/// <summary>How a try ended.</summary>
/// <param name="Used">Moves or seconds.</param>
/// <param name="Trouble">What the game did wrong on the way.</param>
internal readonly record struct StageResult(bool Won, int Used, int Score, int Phase, string? Trouble = null);

/// <summary>Plays a stage once, by the moves that the game would hint at. It keeps limit and score, and needs neither windows nor a player's state.</summary>
internal sealed class StagePlay : IPuzzleStage, IPuzzleScreen
{
    /// <summary>What a person takes for a move; only clocks notice it.</summary>
    private const double Thinking = 1;

    /// <summary>Nothing on a board takes so long.</summary>
    private const double Longest = 300;

    private readonly SceneWorld world;
    private readonly Hopping hopping;
    private readonly PuzzleBoardScroller scroller;
    private readonly double started;
    private bool isLost, isAwarded;
    private int reshuffles;

    private StagePlay(SceneWorld world, NormalStageTable stage)
    {
        (this.world, CurrentStage, CurrentLimit) = (world, stage, stage.limitValue);
        CurrentMap = GameTableManager.GetNullableData<StageMapTable>(stage.stage)!.Value;
        scroller = world.AddRoot("stage").Add<PuzzleBoardScroller>();
        hopping = new(world);
        CurrentScore.SetBoardScroller(scroller);
        if (!scroller.CreateBoards(this)) throw new InvalidOperationException(string.Join('\n', Log.Entries));
        CurrentScore.InitLevel(scroller);
        started = world.Clock.Now;
    }

    public int CurrentLimit { get; private set; }
    public int ContinueRegenCount => 0;
    public GameState CurrentScore { get; } = new();
    public StageTableBase CurrentStage { get; }
    public StageMapTable CurrentMap { get; }
    public PuzzleBoardScroller CurrentScroller => scroller;
    public IPuzzleScreen CurrentScreen => this;

    private PuzzleBoard Board => scroller.GetCurPhaseBoard()!;
    private bool IsTimed => CurrentStage.limitType == LimitType.Time;

    public static StageResult Play(SceneWorld world, NormalStageTable stage, int seed)
    {
        Run.Set<RandomSource>(new(seed));
        string? trouble = null;
        Log.Sink = entry => trouble ??= entry.Level == LogLevel.Info ? null : entry.ToString();
        var play = new StagePlay(world, stage);
        var result = play.Play();
        return result with { Trouble = trouble };
    }

    private StageResult Play()
    {
        Begin(1);
        while (true)
        {
            Settle();
            bool isComplete = IsGoalsComplete();
            if (isComplete && scroller.IsLastPhase()) return new(true, CurrentStage.limitValue - CurrentLimit, ScoreWithAward(), scroller.CurrentPhaseNum);
            if (isLost || CurrentLimit <= 0) return new(false, CurrentStage.limitValue, CurrentScore.score, scroller.CurrentPhaseNum);
            if (isComplete) GoOn();
            else if (Board.IsNeedRegenLevel()) Reshuffle();
            else Move();
        }
    }

    private void Begin(int phase)
    {
        Board.OnStartPhase(phase);
        if (phase == 1) Board.OnStartGame();
    }

    private void Settle() => Until(() => Board is { CurrentlyHandleInput: true, IsLevelRegening: false });

    private void Until(Func<bool> holds)
    {
        double end = world.Clock.Now + Longest;
        do
        {
            double before = world.Clock.Now;
            hopping.Play();
            if (IsTimed) CurrentLimit -= (int)(world.Clock.Now - started) - (int)(before - started);
        }
        while (!holds() && world.Clock.Now < end);
        if (world.Clock.Now < end) return;
        Log.Error("The board never comes to rest.");
        isLost = true;
    }

    /// <summary>Of equally good moves any one, so that the player doesn't stay in a corner.</summary>
    private void Move()
    {
        reshuffles = 0;
        if (IsTimed)
        {
            double ready = world.Clock.Now + Thinking;
            Until(() => world.Clock.Now >= ready);
        }
        Board.CurrentSuggest!.PossibleColorSwaps.ShuffleRandom();
        Board.CurrentSuggest.PossibleSpecialSwaps.ShuffleRandom();
        Board.SimulatorInput();
    }

    private void Reshuffle()
    {
        isLost = ++reshuffles > GameTableManager.Instance.SystemConf!.regenLimitCount;
        if (isLost) Log.Error("No reshuffle finds a move.");
        else Board.OnStartRegenLevel(Board.OnEndRegenLevel, false, 0);
    }

    private void GoOn()
    {
        Board.OnEndPhase();
        bool isThere = false;
        scroller.NextPhase(() => isThere = true);
        Until(() => isThere);
        Begin(scroller.CurrentPhaseNum);
    }

    private int ScoreWithAward()
    {
        if (IsTimed || CurrentLimit <= 0) return CurrentScore.score;
        Board.OnEndGame(true);
        Board.AwardSpecialBlocks();
        Until(() => isAwarded);
        return CurrentScore.score;
    }

    public bool IsEndGame() => isLost;

    public bool IsGoalsComplete() => CurrentScore.CheckCollectGoalsComplete(Board.CurrentLevel!);

    public void LoseGame(float delay) => isLost = true;

    public void SetLimit(int limit) => CurrentLimit = limit;

    public void UpdateScore(int score) => CurrentScore.score += score;

    public int UpdateBonusScore(int turnCount)
    {
        int bonus = PuzzleCoreExtensions.CalcStageClearBonusScore(GameTableManager.Instance.SystemConf, turnCount);
        UpdateScore(bonus);
        return bonus;
    }

    public void OpenResultPopup(short result, Action? callback) => isAwarded = true;

    public void CheckEndGame() { }
    public void StopCheckEndGame() { }
    public void StartRegenLevel() { }
    public void SuggestedMatch() { }

    /// <summary>Praise is worth points.</summary>
    public void ShowCompliment()
    {
        var tables = GameTableManager.Instance;
        UpdateScore(tables.GetComplimentTypeByScore(tables.GetComplimentTypeByCount(CurrentScore.consecutiveMaxCombo)));
    }

    public void UpdateCompliment(int consecutiveCount) => CurrentScore.consecutiveMaxCombo = consecutiveCount;

    void IPuzzleScreen.InitLevel(StageTableBase stage, StageMapTable mapTable, List<CollectBlockGoal> goals) { }
    void IPuzzleScreen.SetLimit(int amount) { }
    void IPuzzleScreen.SetPhase(int phaseNum) { }
    void IPuzzleScreen.SetScore(int score) { }
    bool IPuzzleScreen.SetGoalElement(Tile tile) => false;
    bool IPuzzleScreen.SetGoalElementForBlockTarget(Tile tile, IGoalMissionTile goalMissionTile, bool isLastCollect, float delay) => false;
    void IPuzzleScreen.SetCompliment(int consecutiveCount) { }

    void IPuzzleScreen.UpdateGoals(GameState state)
    {
        foreach (var goal in Board.CurrentLevel!.goals.OfType<DestroyAllProliferationGoal>()) goal.completed |= goal.destroyedAllBlocks;
    }

    IGoalElement? IPuzzleScreen.GetGoalElement(int collect) => null;
    void IPuzzleScreen.ShowAwardSpecialSkipBtn(bool isShow) { }
    void IPuzzleScreen.ShowStageFinishFrame(bool isShow, Action? callback) => callback?.Invoke();
}
