using Brambello.Game.Core;

namespace Brambello.Game.Account;

/// <summary>Who plays, and whether the server knows.</summary>
public sealed class GameAccountManager : MonoSingleton<GameAccountManager>
{
    public void Initialize() { }

    public static bool IsLogging() => false;

    /// <summary>0 while nobody is logged in.</summary>
    public long GetUserKey() => 0;
}
