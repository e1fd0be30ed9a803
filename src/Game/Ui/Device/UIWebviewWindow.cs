using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Platform;
using Brambello.Engine.Templates;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Ui.Device;

/// <summary>The window for a web page. On a desktop it tells that the page went to the browser.</summary>
public sealed class UIWebviewWindow : UIBasePopup
{
    private const int InBrowser = 2020060, NotOpened = 2020061;

    /// <summary>The area that the page covers.</summary>
    public Widget? mWebViewWidget;
    public WebView? mWebViewControl;
    public Label? mMessage, mAddress;

    /// <summary>The one that was opened last.</summary>
    public static UIWebviewWindow? mWebView => UIManager.Instance.FindUIWindow<UIWebviewWindow>(active: false);

    /// <param name="mURL">An address, or a path on the game's server.</param>
    public static void OpenWebView(string? mURL)
    {
        if (WebManager.IsConnectInternet())
            UIManager.Instance.OpenModalWindow<UIWebviewWindow>()?.SetWebViewData(mURL ?? "");
        else
            UINetworkErrorPopup.OpenNoConnection();
    }

    /// <summary>The pixels around an area of the design on an upright screen of this size.</summary>
    public static Sides MarginsOf(Vector2 place, Vector2 size, Vector2 screen)
    {
        var sides = new Vector2(Math.Min(screen.X, screen.Y), Math.Max(screen.X, screen.Y));
        var scales = sides / new Vector2(Screen.DesignWidth, Screen.DesignHeight);
        var free = (sides - Math.Min(scales.X, scales.Y) * size) / 2;
        var shift = scales * place;
        return new(Left: (int)(free.X + shift.X), Right: (int)(free.X - shift.X), Top: (int)(free.Y - shift.Y), Bottom: (int)(free.Y + shift.Y));
    }

    public void SetWebViewData(string url)
    {
        if (mWebViewWidget is not { } area || mWebViewControl is not { } view)
            return;

        view.Margins = MarginsOf(area.Node.LocalPosition.AsVector2(), area.Size, UIUtils.GetScreenSize());
        mMessage.SetText(GameTableManager.GetText(view.Show(WebPages.Resolve(url)) ? InBrowser : NotOpened));
        mAddress.SetText(WebPages.Resolve(url));
    }

    [Operation]
    public void OnClose() => Close();

    public override void Close()
    {
        mWebViewControl?.Hide();
        base.Close();
    }

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIWebviewWindow>()?.SetWebViewData("http://localhost/pages/terms");
}
