using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Gives the colour blocks new colours until a move is possible.</summary>
public static class WaitWhileLevelRegen
{
    private const int RegenLimitCount = 10;

    /// <param name="completion">Gets the new pieces, unless nothing had to be done.</param>
    /// <param name="isBooster">Whether to do so even when a move is possible.</param>
    public static void Excute(PuzzleBoard board, Action<List<Tile>> completion, bool isBooster)
    {
        if (!isBooster && !board.IsNeedRegenLevel())
            return;

        var made = RandomLevelRegen(board);
        if (board.IsNeedRegenLevel())
            made = EnsureLevelRegen(board);
        completion(made);
    }

    /// <summary>Recolours all colour blocks but those that change by themselves, several times if need be. Returns the new pieces.</summary>
    public static List<Tile> RandomLevelRegen(PuzzleBoard board)
    {
        for (int tries = 1; ; tries++)
        {
            var made = Recolour(board, static tile => tile is not ColorChangeBlock);
            if (tries == RegenLimitCount || !board.IsNeedRegenLevel())
                return made;
        }
    }

    private static List<Tile> EnsureLevelRegen(PuzzleBoard board) => Recolour(board, static _ => true);

    /// <summary>Replaces the wanted colour blocks that can move by others, which don't match with those at their left or above them.</summary>
    private static List<Tile> Recolour(PuzzleBoard board, Predicate<Tile> isWanted)
    {
        var made = new List<Tile>();
        var level = board.CurrentLevel!;
        for (int x = 0; x < level.width; x++)
            for (int y = 0; y < level.height; y++)
            {
                if (board.GetCenterTile(x, y) is not { GroupID: 0 } old || !board.IsAvailableColor(old) || !old.IsMoveable())
                    continue;
                if (!isWanted(old))
                    continue;

                var tile = board.CurrentPuzzleGrid!.CreateRandomColorTile(x, y, group: 0, old.CurrentShield, usePool: false, eligibleOnly: true);
                if (tile is null)
                    continue;

                tile.SetPosition(old.Node.Position);
                if (old is ColorChangeBlock)
                    board.DestroyReplacedTile(old);
                else
                    old.Reset();
                board.SetCenterTile(tile, x, y, coordinate: true);
                made.Add(tile);
            }

        return made;
    }
}
