namespace Brambello.Game.Puzzle;

/// <summary>Times of the board in seconds, and ids that its rules name.</summary>
public static class GameplayConstants
{
    public const double
        TimeBetweenSpecialMatchDelay = 0.08,
        TimeBetweenSpecialMatchMovement = 0.1,
        TimeBetweenSpecialMatchRearranging = 0.15,
        TimeBetweenExplodedRearranging = 0.2,
        TimeBetweenSpecialBlockExplodeReadyDelay = 0.075,
        TimeBetweenSpecialBlockExplodeDelay = 0.4,
        TimeBetweenMissileBlockLockOnDelay = 0.15,
        TimeBetweenRainbowMatchDelay = 0.08,
        TimeBetweenRainbowComboMatchGenDelay = 0.35,
        TimeBetweenRainbowComboExplodeDelay = 0.5,
        TimeBetweenTrainMovement = 0.45,
        TimeBetweenClimbFailedDelay = 1.25;
}

/// <summary>Effects that the rules play, rather than a block's row.</summary>
public static class BoardEffects
{
    public const int
        BlockWDraggingFx = 119000,
        BlockHDraggingFx = 119001,
        BlockMatchingLocked = 119034,
        BlockExplosionLocked = 119035,
        Hint = 212000,
        RainbowTrailFx = 119504,
        RainbowMatchFx = 119505,
        RainbowBombComboFx = 119631,
        RainbowStripedComboFx = 119632,
        MoveCollectFx = 119818,
        RecoveryFx = 119836,
        MissileTrailFx = 119861,
        CollectMarkFx = 119899,
        ColorChangeFx = 119917;
}

public static class BoardSounds
{
    public const int RefusedSwap = 10007, Landing = 10015, GoalReached = 10019, AwardBonus = 10022, Missile = 10282,
        TrainMoves = 10309, TrainArrives = 10310, TrainHit = 10311, RailLaid = 10312;

    private const int FirstMatch = 10101, LastMatch = 10108, HitsOfAMatch = 3;

    /// <summary>Returns the sound of a plain match, which is the higher, the more was hit since the player's move.</summary>
    public static int Match(int hits) => Math.Min(FirstMatch + hits / HitsOfAMatch, LastMatch);
}
