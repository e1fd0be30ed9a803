using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>A stage and its screen that only record what a board asks of them.</summary>
public sealed class FakeStage : IPuzzleStage, IPuzzleScreen
{
    /// <summary>Every call with its arguments, as "SetLimit 9".</summary>
    public List<string> Calls { get; } = [];

    public bool Ended { get; set; }
    public bool TakesMoves { get; set; } = true;
    public int CurrentLimit { get; set; } = 10;
    public int ContinueRegenCount { get; set; }
    public GameState CurrentScore { get; } = new();
    public StageTableBase CurrentStage { get; } = new NormalStageTable { index = 1 };
    public StageMapTable CurrentMap { get; set; }
    public PuzzleBoardScroller? CurrentScroller { get; set; }
    public IPuzzleScreen CurrentScreen => this;

    /// <summary>Icons on their way to a piece; without a list they arrive at once.</summary>
    public List<(IGoalMissionTile To, bool IsLast, float Delay)>? Flights { get; set; }

    public int Count(string call) => Calls.Count(made => made == call || made.StartsWith(call + " "));

    public bool IsEndGame() => Ended;

    public bool IsGoalsComplete() => CurrentScroller?.GetCurPhaseBoard()?.CurrentLevel is { } level && CurrentScore.CheckCollectGoalsComplete(level);

    public void LoseGame(float delay) => Note($"LoseGame {delay}");

    public void CheckEndGame() => Note("CheckEndGame");

    public void StopCheckEndGame() => Note("StopCheckEndGame");

    public void SetLimit(int limit)
    {
        CurrentLimit = Math.Max(0, limit);
        Note($"SetLimit {CurrentLimit}");
    }

    public void UpdateScore(int score)
    {
        CurrentScore.score += score;
        Note($"UpdateScore {score}");
    }

    public void StartRegenLevel() => Note("StartRegenLevel");

    public void SuggestedMatch()
    {
        ContinueRegenCount = 0;
        Note("SuggestedMatch");
    }

    public int UpdateBonusScore(int turnCount)
    {
        int bonus = (int)Math.Round(500 * Math.Pow(1.1, turnCount - 1), MidpointRounding.AwayFromZero);
        UpdateScore(bonus);
        return bonus;
    }

    public void ShowCompliment() => Note("ShowCompliment");

    public void UpdateCompliment(int consecutiveCount)
    {
        CurrentScore.consecutiveMaxCombo = consecutiveCount;
        Note($"UpdateCompliment {consecutiveCount}");
    }

    public void OpenResultPopup(short result, Action? callback) => Note($"OpenResultPopup {result}");

    public void InitLevel(StageTableBase stage, StageMapTable mapTable, IReadOnlyList<Goal> goals) => Note("InitLevel");

    void IPuzzleScreen.SetLimit(int amount) { }

    public void SetPhase(int phaseNum) => Note($"SetPhase {phaseNum}");

    public void SetScore(int score) { }

    public bool SetGoalElement(Tile tile)
    {
        Note($"SetGoalElement {tile.BlockID}");
        return false;
    }

    public bool SetGoalElementForBlockTarget(Tile tile, IGoalMissionTile goalMissionTile, bool isLastCollect, float delay)
    {
        Note($"SetGoalElementForBlockTarget {tile.BlockID}");
        Flights?.Add((goalMissionTile, isLastCollect, delay));
        return Flights is not null;
    }

    public void SetCompliment(int consecutiveCount) { }

    public void UpdateGoals(GameState state)
    {
        foreach (var goal in CurrentScroller?.GetCurPhaseBoard()?.CurrentLevel?.goals ?? [])
            if (goal is DestroyAllProliferationGoal { destroyedAllBlocks: true } spread)
                spread.completed = true;
    }

    public IGoalElement? GetGoalElement(int collect) => null;

    public void ShowAwardSpecialSkipBtn(bool isShow) => Note($"ShowAwardSpecialSkipBtn {isShow}");

    public void ShowStageFinishFrame(bool isShow, Action? callback)
    {
        Note($"ShowStageFinishFrame {isShow}");
        callback?.Invoke();
    }

    private void Note(string call) => Calls.Add(call);
}
