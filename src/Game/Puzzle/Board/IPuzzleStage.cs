using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>The stage as its boards see it: whoever plays a board stands behind this.</summary>
public interface IPuzzleStage
{
    /// <summary>The stage is being played: it has begun, is not paused and not over.</summary>
    bool TakesMoves { get; }

    bool IsEndGame();

    /// <summary>Those of the phase that is played.</summary>
    bool IsGoalsComplete();

    void LoseGame(float delay);

    /// <summary>Asks whether the game goes on, after every settled move.</summary>
    void CheckEndGame();

    void StopCheckEndGame();

    void SetLimit(int limit);

    /// <summary>Adds to the score.</summary>
    void UpdateScore(int score);

    /// <summary>No move is left: asks for a reshuffle.</summary>
    void StartRegenLevel();

    /// <summary>A move was shown or made, so the next reshuffle is the first in a row again.</summary>
    void SuggestedMatch();

    /// <summary>Adds what the award bonus gives for its n-th move, and answers it.</summary>
    int UpdateBonusScore(int turnCount);

    void ShowCompliment();

    void UpdateCompliment(int consecutiveCount);

    /// <param name="result">1 won, 0 failed, -1 left.</param>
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
