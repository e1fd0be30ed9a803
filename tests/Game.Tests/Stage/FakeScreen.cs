using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Stage;

/// <summary>A stage screen that only records what it was told last.</summary>
public sealed class FakeScreen : Component, IPuzzleScreen
{
    public int Limit { get; private set; }
    public int Phase { get; private set; } = 1;
    public int Score { get; private set; }
    public int Compliment { get; private set; }
    public bool SkipButton { get; private set; }

    /// <summary>What the stage asks for, by block.</summary>
    public Dictionary<int, int> Goals { get; private set; } = [];

    public void InitLevel(StageTableBase stage, StageMapTable mapTable, IReadOnlyList<Goal> goals)
    {
        (Limit, Phase, Goals) = (stage.limitValue, 1, goals.OfType<CollectBlockGoal>().ToDictionary(goal => goal.collect, goal => goal.totalCount));
    }

    public void SetLimit(int amount) => Limit = amount;

    public void SetPhase(int phaseNum) => Phase = phaseNum;

    public void SetScore(int score) => Score = score;

    public bool SetGoalElement(Tile tile) => false;

    public bool SetGoalElementForBlockTarget(Tile tile, IGoalMissionTile goalMissionTile, bool isLastCollect, float delay) => false;

    public void SetCompliment(int consecutiveCount) => Compliment = consecutiveCount;

    public void UpdateGoals(GameState state) { }

    public IGoalElement? GetGoalElement(int collect) => null;

    public void ShowAwardSpecialSkipBtn(bool isShow) => SkipButton = isShow;

    public void ShowStageFinishFrame(bool isShow, Action? callback) => callback?.Invoke();
}
