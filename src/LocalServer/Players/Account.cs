namespace Brambello.LocalServer.Players;

/// <summary>A player as the server knows them without opening their state.</summary>
/// <param name="Stage">The highest stage won, like 10007; 0 before the first.</param>
/// <param name="Country">A code of two letters; empty when it isn't known.</param>
public sealed record Account(long Key, string Pid, string Name, short NameChanges, long SyncId, string Zone, long LastTime, short Stage, short Avatar,
    string Country)
{
    private const short BeforeFirstStage = 10000;

    /// <summary>The number of the highest stage won.</summary>
    public short Level => (short)Math.Max(Stage - BeforeFirstStage, 0);
}
