namespace Brambello.Engine.Platform;

public interface INetwork
{
    /// <summary>Whether a request could succeed at all; none is made to find out.</summary>
    bool IsReachable { get; }
}
