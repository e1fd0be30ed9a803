using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Platform;

/// <summary>Shows a web page. A desktop has no view to lay over the game, so the page goes to the browser.</summary>
public sealed class WebView : Component
{
    /// <summary>Pixels that the page would leave free at each edge of the screen.</summary>
    public Sides Margins { get; set; }

    /// <summary>The page that is shown; null for none.</summary>
    public string? Address { get; private set; }

    /// <summary>False when the page could not be handed on.</summary>
    public bool Show(string address)
    {
        Address = PlatformServices.Instance.Browser.Open(address) ? address : null;
        return Address is not null;
    }

    public void Hide() => Address = null;
}
