using Brambello.Game.Core;

namespace Brambello.Game.State;

/// <summary>All that the player has and has done.</summary>
public sealed class CachingManager : MonoSingleton<CachingManager>
{
    public void Initialize() { }
}
