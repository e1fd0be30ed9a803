using Brambello.Game.Account;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Net;

/// <summary>
/// A server in memory and any number of games that talk to it. Only the game that a test plays moves on,
/// and the one that was played last is the one behind <see cref="Store"/> and every other <c>Instance</c>.
/// </summary>
public abstract class OnlineTest : IDisposable
{
    protected const long Day = 86400;

    private readonly List<TestGame> games = [];

    protected OnlineTest() => Server = new(Clock);

    /// <summary>The date of the server and of all devices. It stands still until the test sets it.</summary>
    protected SetClock Clock { get; } = new();

    protected TestServer Server { get; }

    protected static CachingManager Store => CachingManager.Instance;

    protected static WebManager Web => WebManager.Instance;

    protected static GameAccountManager Accounts => GameAccountManager.Instance;

    /// <summary>The window of that class, if it is shown.</summary>
    protected static T? Shown<T>() where T : UIBaseWindow => UIManager.Instance.FindUIWindow<T>(true);

    /// <summary>Another device on which the game has just started.</summary>
    protected TestGame NewGame()
    {
        games.Add(new(Server, Clock));
        return games[^1].Start();
    }

    /// <summary>Another device, whose player has logged in as a guest.</summary>
    protected TestGame NewPlayer()
    {
        var game = NewGame();
        Assert.Equal(AuthErrorCode.SUCCESS, game.LogIn());
        return game;
    }

    public virtual void Dispose()
    {
        games.ForEach(static game => game.Dispose());
        Server.Dispose();
        GC.SuppressFinalize(this);
    }
}
