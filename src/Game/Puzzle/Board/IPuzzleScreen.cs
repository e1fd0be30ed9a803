using System.Numerics;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>The window above the board: limit, score, goals.</summary>
public interface IPuzzleScreen
{
    void InitLevel(StageTableBase stage, StageMapTable mapTable, IReadOnlyList<Goal> goals);

    void SetLimit(int amount);

    void SetPhase(int phaseNum);

    void SetScore(int score);

    /// <summary>Lets the piece's icon fly to its goal; returns false when no goal asks for it.</summary>
    bool SetGoalElement(Tile tile);

    /// <summary>Lets the piece's icon fly to another piece, which is told when it arrives; returns false when nothing flies.</summary>
    bool SetGoalElementForBlockTarget(Tile tile, IGoalMissionTile goalMissionTile, bool isLastCollect, float delay);

    void SetCompliment(int consecutiveCount);

    /// <summary>Shows the goals as they stand. It also completes a <see cref="DestroyAllProliferationGoal"/> whose last block is gone.</summary>
    void UpdateGoals(GameState state);

    IGoalElement? GetGoalElement(int collect);

    void ShowAwardSpecialSkipBtn(bool isShow);

    void ShowStageFinishFrame(bool isShow, Action? callback);
}

/// <summary>One goal on the screen.</summary>
public interface IGoalElement
{
    void SetCollectAmount(int count);
}

/// <summary>A piece that flying goal icons go to.</summary>
public interface IGoalMissionTile
{
    Vector3 GetGoalPosition();

    void OnCompleteGoalMovement(bool isLastCollect);
}
