using Brambello.Game.Core;

namespace Brambello.Game.Account;

public sealed class PushManager : MonoSingleton<PushManager>
{
    public void Initialize() { }
}
