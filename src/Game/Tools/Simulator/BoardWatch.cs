using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Tools.Simulator;

/// <summary>Looks at a board once a frame and tells when it has come to rest, or that it never will.</summary>
internal sealed class BoardWatch(Clock clock)
{
    /// <summary>Nothing on a board takes so many seconds of game time.</summary>
    public const int Patience = 300;

    /// <summary>A board may be still for one frame between two things that it does, so the game's stage looks twice as well.</summary>
    private const int FramesToRest = 2;

    private int stillFrames;
    private double deadline;

    public bool IsAtRest => stillFrames == FramesToRest;

    public bool IsOverdue => clock.Until(deadline) == 0;

    /// <summary>The real seconds until it has to look again, unless something happens before.</summary>
    public double DueIn => stillFrames is > 0 and < FramesToRest ? 0 : clock.Until(deadline);

    /// <summary>Starts the wait again, when the board was given something to do.</summary>
    public void Restart()
    {
        stillFrames = 0;
        deadline = clock.Now + Patience;
    }

    public void Look(PuzzleBoard board)
    {
        bool isBusy = board.CurrentlyTlieMoving || board.IsLevelRegening || PuzzleYieldInstruction.IsSettling(board);
        stillFrames = isBusy ? 0 : Math.Min(stillFrames + 1, FramesToRest);
    }
}
