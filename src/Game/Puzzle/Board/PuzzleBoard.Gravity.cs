using System.Numerics;
using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>Falling, sliding, refilling, until the board has settled.</summary>
public sealed partial class PuzzleBoard
{
    public const float gravitySpeed = 0.112f;

    public IEnumerator<Wait> ApplyGravityAsync(bool isPerformMove, float delay)
    {
        yield break;
    }

    /// <summary>Waits first until nothing else rearranges the board.</summary>
    public IEnumerator<Wait> ApplyGravityWaitAsync(bool isPerformMove, float delay)
    {
        yield break;
    }

    public void StartApplyGravityWaitAsync() => Start(ApplyGravityWaitAsync(false, 0));

    /// <summary>Asks for one more pass when the present move has settled.</summary>
    public void ReserveApplyGravity() => isReserveApplyGravity = true;

    /// <summary>All at once.</summary>
    public void ApplyGravitySync() { }

    /// <summary>Sends a new piece into its cell.</summary>
    public float MoveTileToCreatePosition(Tile tile, int x, int y, Vector3 newPos, float fallingTime) => fallingTime;

    /// <summary>Nothing comes in here: a hole, the edge, or something that doesn't move.</summary>
    public bool IsConcreteTile(int x, int y) => false;

    /// <summary>An explosion took a piece from this cell.</summary>
    public void CheckEmptyTileCounting(int x, int y) { }
}
