namespace Brambello.Engine.Platform;

public interface INetwork
{
    /// <summary>Whether a request has a chance at all; none is made to find out.</summary>
    bool IsReachable { get; }
}
