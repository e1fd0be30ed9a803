using Brambello.Engine.Time;

namespace Brambello.Game.Puzzle.Board;

// Not built yet: nobody waits.

/// <summary>Waits on a board, to be played as parts of other routines: <c>yield return Wait.For(...)</c>.</summary>
public static class PuzzleYieldInstruction
{
    public static IEnumerator<Wait> WaitWhileRegenSync(PuzzleBoard? board) => Nothing();

    public static IEnumerator<Wait> WaitWhileTileMoving(PuzzleBoard? board) => Nothing();

    /// <param name="callback">Gets the seconds that were waited.</param>
    public static IEnumerator<Wait> WaitWhileRearrangingSync(PuzzleBoard? board, Action<float>? callback = null) => Nothing();

    /// <summary>Until the board has settled.</summary>
    /// <param name="callback">Gets the seconds that were waited.</param>
    public static IEnumerator<Wait> WaitWhileApplyGravitySync(PuzzleBoard? board, Action<float>? callback = null) => Nothing();

    public static IEnumerator<Wait> WaitWhilePauseSync(PuzzleBoard? board) => Nothing();

    private static IEnumerator<Wait> Nothing()
    {
        yield break;
    }
}
