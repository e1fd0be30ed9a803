namespace Brambello.Game.Puzzle.Board;

/// <summary>What a board is busy with. Rearranging and TileMoving are counted: whoever sets one also has to clear it.</summary>
[Flags]
public enum PBCondiType
{
    Idle = 0,

    /// <summary>Pieces move or go by themselves: gravity passes, explosions, pieces that act.</summary>
    Rearranging = 1,

    /// <summary>From the first gravity pass after a move until nothing matches any more.</summary>
    ApplyGravity = 2,

    MatchDetected = 4,
    TileExploed = 8,
    TileSwapping = 16,
    Awarding = 32,
    AwardSkiped = 64,

    /// <summary>Emptied cells are counted for a spawner.</summary>
    AccumulEmptyTiles = 128,

    /// <summary>A train is on its way.</summary>
    TileMoving = 256,

    /// <summary>No touch while any of these is set.</summary>
    Busy = Rearranging | ApplyGravity | MatchDetected | TileExploed | TileSwapping | Awarding,

    /// <summary>The board has not settled while any of these is set.</summary>
    Unsettled = Rearranging | ApplyGravity | MatchDetected | TileExploed | TileSwapping,
}
