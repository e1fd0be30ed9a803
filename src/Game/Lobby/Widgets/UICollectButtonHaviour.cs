using Brambello.Engine.Animation;

namespace Brambello.Game.Lobby.Widgets;

/// <summary>Sets the animator's "state" back to 0 on entering, so that the same value leads to this state again.</summary>
public sealed class UICollectButtonHaviour : StateBehaviour
{
    protected override void OnStateEnter() => Get<Animator>().SetIntegerEvent("state", 0);
}
