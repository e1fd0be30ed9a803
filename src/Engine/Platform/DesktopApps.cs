using Brambello.Engine.Hosting;

namespace Brambello.Engine.Platform;

/// <summary>A desktop has none of the phone's apps: what is shared goes to the log.</summary>
public sealed class DesktopApps : IOtherApps
{
    public bool IsInstalled(string id) => false;

    public string DefaultBrowser => "";

    public void ShareText(string appId, string title, string text) => Log.Info($"Shared with {appId}: {title} {text}");

    public void ShareLink(string address) => Log.Info($"Shared: {address}");
}
