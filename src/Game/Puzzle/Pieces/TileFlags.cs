namespace Brambello.Game.Puzzle.Pieces;

[Flags]
public enum TileFlags
{
    Default = 0,

    /// <summary>The piece is in service; without this flag it counts as destroyed.</summary>
    Spawned = 1,

    /// <summary>On its way in from above, before it falls.</summary>
    DropSpawning = 2,

    Destructable = 4,

    /// <summary>About to explode: for everybody else it is no longer there.</summary>
    Exploding = 8,

    ExplodeLocked = 16,

    /// <summary>The piece's explosion was shown.</summary>
    ExplodePlayEffect = 32,

    Matching = 64,
    GroupMember = 128,
    Visible = 256,

    /// <summary>What a piece loses when it leaves the board.</summary>
    InService = Spawned | DropSpawning | Destructable | Exploding | Matching | GroupMember,
}

public enum BlockAnimType
{
    Idle, DropSpawn, DropFalling, Spawn, Pressed, Unpressed, Falling, Landing, SuggestedMatch, Reset, Kill, Nudge, Blast, Damage, Attack, Locked,
    Climing, Failed, ExplosionReady, Explosion, Goal, SpecialMatch,
}

/// <summary>The steps of a special's explosion, each with its effect in the block's row.</summary>
public enum ExplodeStep { Ready, Delay, Explosion }
