using Brambello.Game.Core;

namespace Brambello.Game.Lobby;

public sealed class TutorialManager : Singleton<TutorialManager>
{
    public void Initialize() { }
}
