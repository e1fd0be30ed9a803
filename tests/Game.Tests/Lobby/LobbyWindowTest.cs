using Brambello.Engine.Platform;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Lobby;

/// <summary>The whole game in its lobby, with a player who has come far enough for all that it offers.</summary>
public abstract class LobbyWindowTest : WholeGameTest
{
    private readonly TestServer? server;

    protected LobbyWindowTest(bool isOnline = false, IAds? ads = null) : base("FirstScene", ads)
    {
        if (isOnline)
            server = new(Clock);
        server?.Attach();
        Play(ToLobby);
        Store.Stages.SetFinalStage((short)GameTableManager.Instance.ContentsConf!.noticeLobbyOpen);
        Store.ExpireDataInitialize();
    }

    protected static CachingManager Store => CachingManager.Instance;

    public override void Dispose()
    {
        server?.Dispose();
        base.Dispose();
    }

    protected static long Count(int item) => Store.Items.GetItemCount(item);

    protected static T? Shown<T>() where T : UIBaseWindow => UIManager.Instance.FindUIWindow<T>(active: true);

    protected T Open<T>() where T : UIBaseWindow
    {
        var window = UIManager.Instance.OpenModalWindow<T>()!;
        Play("wait 0.4");
        return window;
    }

    /// <summary>Closes a window that has to be shown.</summary>
    protected void Close<T>() where T : UIBaseWindow
    {
        Assert.IsType<T>(Shown<T>()).Close();
        Play("wait 0.4");
    }
}
