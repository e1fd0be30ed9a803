using Brambello.Game.Core.Messages;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>The stage as its boards see it: the game's, a simulated one or a test's.</summary>
public interface IPuzzleStage
{
    /// <summary>Whether the stage is being played: it has begun, is not paused and not over.</summary>
    bool TakesMoves { get; }

    bool IsEndGame();

    /// <summary>Whether the goals of the current phase are reached.</summary>
    bool IsGoalsComplete();

    void LoseGame(float delay);

    /// <summary>Checks whether the game goes on, after every settled move.</summary>
    void CheckEndGame();

    void StopCheckEndGame();

    void SetLimit(int limit);

    /// <summary>Adds to the score.</summary>
    void UpdateScore(int score);

    /// <summary>Asks for a reshuffle, since no move is left.</summary>
    void StartRegenLevel();

    /// <summary>Tells that a move was shown or made, so that the next reshuffle is the first in a row again.</summary>
    void SuggestedMatch();

    /// <summary>Adds what the award bonus gives for its n-th move, and returns it.</summary>
    int UpdateBonusScore(int turnCount);

    void ShowCompliment();

    void UpdateCompliment(int consecutiveCount);

    /// <param name="result">A <see cref="StageResult"/>.</param>
    void OpenResultPopup(short result, Action? callback);

    /// <summary>Moves or seconds left.</summary>
    int CurrentLimit { get; }

    /// <summary>Reshuffles in a row.</summary>
    int ContinueRegenCount { get; }

    GameState CurrentScore { get; }

    StageTableBase CurrentStage { get; }

    StageMapTable CurrentMap { get; }

    PuzzleBoardScroller? CurrentScroller { get; }

    IPuzzleScreen? CurrentScreen { get; }
}
