using System.Net.NetworkInformation;

namespace Brambello.Engine.Platform;

public sealed class DesktopNetwork : INetwork
{
    /// <summary>The game's server. One on this machine is reachable without any network.</summary>
    public Uri? Server { get; init; }

    public bool IsReachable => Server is { IsLoopback: true } || NetworkInterface.GetAllNetworkInterfaces()
        .Any(card => card.OperationalStatus != OperationalStatus.Down && card.NetworkInterfaceType != NetworkInterfaceType.Loopback);
}
