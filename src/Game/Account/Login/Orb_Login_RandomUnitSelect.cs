using System.Numerics;
using Brambello.Engine.Cameras;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Account.Login;

/// <summary>Points a camera behind the login at one of several things, chosen anew each time it is shown. The game doesn't use it yet.</summary>
public sealed class Orb_Login_RandomUnitSelect : Component
{
    private static readonly Vector3 distance = new(0, 25, -40);

    public Node? _vCamera;
    public VirtualCamera? _cm;
    public Node?[] _tg = [];

    /// <summary>The chance in percent that the first target is taken outright; otherwise all are drawn from.</summary>
    public float tgPercent = 50;

    public void RndTargetCM()
    {
        _cm ??= _vCamera?.Get<VirtualCamera>();
        if (_cm is null || _tg.Length == 0)
            return;

        var random = RandomSource.Instance;
        if (_tg[random.Between(0, 100) < tgPercent ? 0 : random.Next(0, _tg.Length)].Alive() is not { } target)
            return;

        _cm.Follow = _cm.LookAt = target;
        _cm.FollowOffset = distance;
        _cm.Node.Position = target.Position + distance;
    }

    protected override void OnCreate() => RndTargetCM();

    protected override void OnEnable() => RndTargetCM();
}
