using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Matches;

// Not built yet.

/// <summary>Knows the moves that are possible, and shows one when the player waits.</summary>
public sealed class PuzzleSuggest : Component
{
    public void Initialize(PuzzleBoard board) { }

    public void OnLoadedLevel() { }

    public void OnClosedLevel() { }

    public void OnStartGame() { }

    public void OnEndGame() { }

    public void OnContinueGame() { }

    public void OnStartPhase(int phaseNum) { }

    public void OnEndPhase() { }

    public void OnLevelWasRearranged() { }

    public void OnEndRegenLevel() { }

    /// <summary>Searches anew.</summary>
    public void OnDetectPossibleSwaps() { }

    public bool IsPossibleColorSwaps(Tile? a, Tile? b) => false;

    /// <summary>Some move can be made.</summary>
    public bool IsPossibleRandomMatch(bool searchFirst) => true;

    public List<Swap> GetMatchableSpecialSwaps() => [];

    public List<Swap> GetMatchableColorSwaps() => [];

    /// <param name="delay">Seconds; 0 for the usual wait.</param>
    public void StartSuggestedMatch(float delay) { }

    public void StopSuggestedMatch() { }

    public void ClearSuggestedMatch() { }

    public bool ContainsSuggestedMatch(int x, int y) => false;
}
