using Brambello.Game.Core;

namespace Brambello.Game.Account;

/// <summary>Who plays, and whether the server knows.</summary>
public sealed class GameAccountManager : MonoSingleton<GameAccountManager>
{
    internal bool mIsLogging;

    public void Initialize() { }

    /// <summary>Whether the server knows the player in this session.</summary>
    public static bool IsLogging() => IsInstance() && Instance.mIsLogging;

    /// <summary>0 while nobody is logged in.</summary>
    public long GetUserKey() => 0;
}
