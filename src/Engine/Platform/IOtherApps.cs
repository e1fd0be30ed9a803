namespace Brambello.Engine.Platform;

/// <summary>Other programs on the machine that the game hands something to.</summary>
public interface IOtherApps
{
    bool IsInstalled(string id);

    string DefaultBrowser { get; }

    void ShareText(string appId, string title, string text);

    void ShareLink(string address);
}
