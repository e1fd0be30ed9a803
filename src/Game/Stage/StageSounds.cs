namespace Brambello.Game.Stage;

/// <summary>Rows of the sound table that the stage's windows play.</summary>
internal static class StageSounds
{
    public const int
        Won = 15,
        Lost = 16,
        GoalIcon = 700,
        Reshuffle = 10007,
        Award = 800,
        FewLeft = 10304;
}
