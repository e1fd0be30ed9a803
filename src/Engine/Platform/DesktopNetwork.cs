using System.Net.NetworkInformation;

namespace Brambello.Engine.Platform;

public sealed class DesktopNetwork : INetwork
{
    /// <summary>The network is checked at most once in so many milliseconds.</summary>
    private const int LookInterval = 1000;

    private long nextLook;
    private bool hasNetwork;

    /// <summary>The game's server. One on this machine is reachable without any network.</summary>
    public Uri? Server { get; init; }

    public bool IsReachable => Server is { IsLoopback: true } || HasNetwork();

    /// <summary>Waiting requests ask in every frame, and listing the machine's network cards is slow.</summary>
    private bool HasNetwork()
    {
        if (Environment.TickCount64 < nextLook)
            return hasNetwork;
        nextLook = Environment.TickCount64 + LookInterval;
        return hasNetwork = HasWorkingCard();
    }

    /// <summary>A machine whose network cards can't be listed counts as offline.</summary>
    private static bool HasWorkingCard()
    {
        try
        {
            return NetworkInterface.GetAllNetworkInterfaces()
                .Any(static card => card.OperationalStatus != OperationalStatus.Down && card.NetworkInterfaceType != NetworkInterfaceType.Loopback);
        }
        catch (NetworkInformationException)
        {
            return false;
        }
    }
}
