using Brambello.Engine.Drawing;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Net;

namespace Brambello.Game.Tools;

/// <summary>Writes the frame rate, the version and the state of the connection into the corner of the window.</summary>
public sealed class FpsLogger(GameConfiguration config)
{
    private static readonly Color magenta = new(1, 0, 1);

    private readonly string versionTitle = config.GetVersionTitle().ToLowerInvariant();
    private (int Rate, SocketIOState? Socket, bool LoggedIn, bool HasSession) written;
    private string text = "";

    /// <summary>Seconds that a frame takes, smoothed.</summary>
    private float mFpsTime;

    public void Update(float deltaTime)
    {
        if (deltaTime > 0)
            mFpsTime += (deltaTime - mFpsTime) * 0.1f;
    }

    public void Draw(Overlay overlay, Engine.Touch.Screen screen)
    {
        float height = screen.Height;
        overlay.Text(new(5, height * 0.975f, screen.Width, height * 0.02f), CurrentText(), new((int)(height * 0.016f), magenta, Bold: true));
    }

    /// <summary>A new text only when something in it is new.</summary>
    internal string CurrentText()
    {
        int rate = mFpsTime > 0 ? (int)MathF.Round(1 / mFpsTime) : 0;
        SocketIOState? socket = WebManager.IsInstance() ? WebManager.Instance.Connection.CurrentSocketState : null;
        var now = (rate, socket, !GameAccountManager.IsLogout(), GameAccountManager.IsLogging());
        if (text.Length > 0 && now == written)
            return text;

        written = now;
        string connection = socket is null ? "" : $"connect:{socket} ";
        string login = GameAccountManager.IsInstance() ? $"loggedIn:{written.LoggedIn} session:{written.HasSession} " : "";
        return text = $"{written.Rate} fps \r\n{versionTitle} \r\n{connection}{login}";
    }
}
