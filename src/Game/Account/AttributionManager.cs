using Brambello.Game.Core;

namespace Brambello.Game.Account;

public sealed class AttributionManager : Singleton<AttributionManager>
{
    public void Initialize() { }
}
