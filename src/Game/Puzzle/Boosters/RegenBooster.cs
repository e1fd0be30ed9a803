using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Boosters;

/// <summary>Gives the colour blocks new colours.</summary>
public sealed class RegenBooster : Booster
{
    /// <param name="effectIndex">The effect on each new piece.</param>
    public void Resolve(PuzzleBoard? board, int effectIndex, Action? callback)
    {
        if (board is null)
            callback?.Invoke();
        else
            board.OnStartRegenLevel(() =>
            {
                board.OnEndRegenLevel();
                callback?.Invoke();
            }, isBooster: true, effectIndex);
    }
}
