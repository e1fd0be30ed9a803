using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Stage;

namespace Brambello.Game.Lobby.Tutorials;

/// <summary>Keeps touches from pieces by moving them to a layer that the board's hit test leaves out.</summary>
internal sealed class TutorialBoard
{
    private readonly List<Node> locked = [];

    /// <summary>The event that the board sends when it has come to rest after a move.</summary>
    public static LevelRearrangeEndEvent? Settled => PuzzleStageManager.Instance.CurrentPhaseBoard?.GetEvent<LevelRearrangeEndEvent>();

    public void LockTiles(Vector2[] except)
    {
        RestoreTiles();
        foreach (var tile in PuzzleStageManager.Instance.CurrentPhaseBoard?.CenterLayer ?? [])
        {
            if (tile.Gone() || except.Contains(new(tile.mX, tile.mY)))
                continue;
            tile.Node.SetLayerRecursively(Layers.TutorialBlock);
            locked.Add(tile.Node);
        }
    }

    public void RestoreTiles()
    {
        foreach (var piece in locked)
            piece.SetLayerRecursively(Layers.PuzzleBlock);
        locked.Clear();
    }
}
