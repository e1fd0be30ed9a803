using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Game.Puzzle.Board;

/// <summary>
/// Waits on a board, to be played as parts of other routines: <c>yield return Wait.For(...)</c>. A wait also ends when its board is destroyed.
/// </summary>
public static class PuzzleYieldInstruction
{
    public static IEnumerator<Wait> WaitWhileRegenSync(PuzzleBoard? board)
    {
        yield return Wait.Until(() => board.Alive()?.IsLevelRegening != true);
    }

    public static IEnumerator<Wait> WaitWhileTileMoving(PuzzleBoard? board)
    {
        yield return Wait.Until(() => board.Alive()?.CurrentlyTlieMoving != true);
    }

    /// <param name="callback">Gets the seconds that were waited.</param>
    public static IEnumerator<Wait> WaitWhileRearrangingSync(PuzzleBoard? board, Action<float>? callback = null)
    {
        double begun = SceneWorld.Current.Clock.Now;
        yield return Wait.Until(() => board.Alive()?.CurrentlyRearranging != true);
        callback?.Invoke((float)(SceneWorld.Current.Clock.Now - begun));
    }

    /// <summary>Waits until the board has settled, with one frame before and one after.</summary>
    /// <param name="callback">Gets the seconds that were waited.</param>
    public static IEnumerator<Wait> WaitWhileApplyGravitySync(PuzzleBoard? board, Action<float>? callback = null)
    {
        double begun = SceneWorld.Current.Clock.Now;
        yield return Wait.Frame;
        yield return Wait.Until(() => !IsSettling(board.Alive()));
        yield return Wait.Frame;
        callback?.Invoke((float)(SceneWorld.Current.Clock.Now - begun));
    }

    /// <summary>Waits while game time stands still.</summary>
    public static IEnumerator<Wait> WaitWhilePauseSync(PuzzleBoard? board)
    {
        yield return Wait.Until(() => board.Gone() || board.SceneWorld.Clock.Scale > 0);
    }

    public static bool IsSettling(PuzzleBoard? board) => board is not null
        && (board.HasPBCondition(PBCondiType.Unsettled) || board.CurrentlyMatching || board.CurrentPuzzleGrid?.IsExistRearrangingTile() == true);
}
