namespace Brambello.Game.Tables;

/// <summary>The server's own rules, from "content/server/config.csv".</summary>
public sealed class ServerConfiguration
{
    /// <summary>The maintenance window in unix seconds; both 0 for none.</summary>
    public long beginDown, endDown;

    /// <summary>Seconds that a game is to wait for a reply.</summary>
    public int requestTimeOut;
    public int mailDays;

    /// <summary>What the first login of a day brings.</summary>
    public int presentItem, presentCount;
}
