using Brambello.Game.Net;

namespace Brambello.LocalServer.Requests;

/// <summary>
/// Ends a request with a code, and takes back all that it has changed in the store. Any other exception of a handler is a fault of the server.
/// </summary>
/// <param name="reason">For the log, where the code says too little.</param>
public sealed class Refusal(ResponseError code, string? reason = null) : Exception(reason is null ? $"{code}" : $"{code}: {reason}")
{
    public ResponseError Code => code;

    /// <summary>Whether the changes stay all the same.</summary>
    public bool KeepsChanges { get; init; }

    /// <summary>Tries an operation that changes nothing before it has made its checks, and returns whether it was allowed.</summary>
    public static bool Try(Action operation)
    {
        try
        {
            operation();
            return true;
        }
        catch (Refusal)
        {
            return false;
        }
    }
}
