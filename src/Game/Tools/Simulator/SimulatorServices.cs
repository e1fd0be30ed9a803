using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Tools.Simulator;

/// <summary>Simulated boards have no sounds, effects or quests. What they count goes to the running task.</summary>
internal sealed class SimulatorServices(PuzzleSimulator host) : PuzzleServices
{
    public override Node? CreatePiece(string resource, Node parent)
    {
        var piece = base.CreatePiece(resource, parent);
        // The only animation that a rule waits for is the launch of a missile.
        if (host.IsWatched || piece is null || piece.Get<MissileBomb>() is not null)
            return piece;

        foreach (var animator in piece.GetAllBelow<Animator>(hiddenToo: true))
            animator.Destroy();
        return piece;
    }

    public override void CountPerformedBomb()
    {
        if (host.GetRunningTask() is { } task)
            task.CurrentPerformBomb++;
    }

    public override void CountMatch(Match match) => host.GetRunningTask()?.OnPuzzleMatche(match);

    public override void CountAttack(Tile boss) => host.GetRunningTask()?.OnBossAttack(boss);

    public override void CountRandomColor(BlockColor color) => host.GetRunningTask()?.OnPuzzleRandomColor(color);
}
