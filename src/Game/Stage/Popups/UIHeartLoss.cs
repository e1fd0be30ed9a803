using Brambello.Engine.Scenes;
using Brambello.Game.State;

namespace Brambello.Game.Stage.Popups;

/// <summary>Shows that the heart which was paid for the stage is lost, unless hearts are free at present.</summary>
public sealed class UIHeartLoss : Component
{
    public Node? mSign;

    protected override void OnEnable() => mSign.SetActiveSelf(!CachingManager.Instance.Hearts.IsUseHeartPeriod());
}
