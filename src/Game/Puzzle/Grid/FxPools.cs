/*
 * Registers a pool for each listed effect under its own node and names that node as the effect
 * root. OnSyncPosition copies the position of the board it is given, so whatever hangs below the
 * node moves along with it.
 */
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Grid;

/// <summary>The parent of the board's effects, which moves to the board that is played.</summary>
public sealed class FxPools : Component
{
    private static readonly int[] Effects =
    [
        BoardEffects.RainbowTrailFx, BoardEffects.RainbowMatchFx, BoardEffects.BlockWDraggingFx, BoardEffects.BlockHDraggingFx,
        BoardEffects.BlockMatchingLocked, BoardEffects.BlockExplosionLocked, BoardEffects.Hint,
    ];

    public void InitializePools()
    {
        foreach (int effect in Effects)
            PuzzleServices.Instance.AddEffectPool(effect, Node);
        PuzzleServices.Instance.SetEffectRoot(Node);
    }

    public void OnSyncPosition(PuzzleBoard currentBoard) => Node.Position = currentBoard.Node.Position;

    public Node GetFxRoot() => Node;
}
