using System.ComponentModel;
using System.Diagnostics;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Platform;

/// <summary>Opens web pages. Tests and scripts only note the addresses; the host of a real player sets <see cref="StartsProgram"/>.</summary>
public sealed class Browser
{
    private readonly List<string> opened = [];

    public bool StartsProgram { get; set; }

    public IReadOnlyList<string> Opened => opened;

    /// <summary>Takes absolute http and https addresses only: with other schemes a desktop starts programs or opens files.</summary>
    public bool Open(string? address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            Log.Warning($"\"{address}\" is no web address.");
            return false;
        }

        opened.Add(page.AbsoluteUri);
        return !StartsProgram || Launch(page.AbsoluteUri);
    }

    private static bool Launch(string address)
    {
        var start = OperatingSystem.IsWindows()
            ? new ProcessStartInfo(address) { UseShellExecute = true }
            : new ProcessStartInfo(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [address]);
        try
        {
            Process.Start(start)?.Dispose();
            return true;
        }
        catch (Win32Exception e)
        {
            Log.Warning($"No browser could be started for {address}: {e.Message}");
            return false;
        }
    }
}
