using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Hints, and new colours when no move is left.</summary>
public sealed partial class PuzzleBoard
{
    private Routine? levelRegenRoutine;

    public bool IsLevelRegening => levelRegenRoutine is { Ended: false };

    public bool IsNeedRegenLevel() => CurrentSuggest?.IsPossibleRandomMatch(true) == false;

    public void RequestRegenLevel() => CurrentPuzzleStage?.StartRegenLevel();

    /// <summary>Shows a hint: each piece with the direction of its animation.</summary>
    public void OnSuggestedMatch(IReadOnlyDictionary<Tile, BlockAnchor> match)
    {
        foreach (var (tile, direction) in match)
            tile.GetAvailableTile()?.PlayAnimation(BlockAnimType.SuggestedMatch, direction);
        if (match.Count > 0)
            PuzzleServices.Instance.ShowSuggestion();
        CurrentPuzzleStage?.SuggestedMatch();
    }

    /// <summary>Starts a reshuffle, in place of one that is running; only the last completion is called.</summary>
    /// <param name="isBooster">Whether to reshuffle even when moves are left.</param>
    /// <param name="effect">The item's effect on every new piece, 0 for none.</param>
    public void OnStartRegenLevel(Action? completion, bool isBooster, int effect)
    {
        OnStopRegenLevel();
        levelRegenRoutine = Start(RegenLevelRoutine(completion, isBooster, effect));
    }

    public void OnStopRegenLevel()
    {
        Stop(levelRegenRoutine);
        levelRegenRoutine = null;
    }

    /// <summary>Lets the board go on, when the stage has shown the new colours.</summary>
    public void OnEndRegenLevel()
    {
        if (HandleDetectMatches())
            return;

        CurrentSuggest?.OnEndRegenLevel();
        if (IsStageEnd())
            CurrentPuzzleStage?.CheckEndGame(); // it may have collected the last pieces of a goal
    }

    private IEnumerator<Wait> RegenLevelRoutine(Action? completion, bool isBooster, int effect)
    {
        yield return Wait.For(PuzzleYieldInstruction.WaitWhileApplyGravitySync(this));
        yield return Wait.Until(() => !PuzzleYieldInstruction.IsSettling(this)); // a finger may have begun a move in the last frame
        using (Hold(PBCondiType.Rearranging))
        {
            int marked = new EventBlockCollector(this).Collect(completed: false).Count;
            List<Tile>? made = null;
            WaitWhileLevelRegen.Excute(this, tiles => made = tiles, isBooster);
            if (made is not null)
            {
                if (effect > 0)
                    foreach (var tile in made)
                        if (PuzzleServices.Instance.CreateSkillEffect(effect) is { } shown)
                            shown.Position = tile.Node.Position;
                yield return Wait.For(PlaySpawnAnimRoutine(delay: 0));
                if (marked > 0)
                    ReplaceCollectEvent(marked);
            }
        }

        levelRegenRoutine = null;
        completion?.Invoke();
    }
}
