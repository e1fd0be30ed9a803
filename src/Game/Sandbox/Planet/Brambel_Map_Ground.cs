using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Game.Sandbox.Planet;

/// <summary>Shows a ground's body, at once or behind its opening.</summary>
public sealed class Brambel_Map_Ground : Component
{
    /// <summary>Whether the opening plays when the ground is shown next.</summary>
    public bool _openAniPlay;
    public Node _groundObj = null!;
    public Node? _groundAni;

    /// <summary>Seconds until the body is there, and from then until the opening's effect goes.</summary>
    public float _gActiveTime = 1.5f, _gAniOffTime = 1.5f;

    public void GroundOpndAnimation() => Start(gOpenAnimation());

    protected override void OnEnable()
    {
        _groundAni?.Active = false;
        if (_openAniPlay)
            GroundOpndAnimation();
        else
            _groundObj.Active = true;
    }

    private IEnumerator<Wait> gOpenAnimation()
    {
        _groundObj.Active = false;
        _groundAni?.Active = false;
        yield return Wait.Physics;
        if (!_openAniPlay)
            yield break;

        _groundAni?.Active = true;
        yield return _gActiveTime;
        _groundObj.Active = true;
        yield return _gAniOffTime;
        _groundAni?.Active = false;
        _openAniPlay = false;
    }
}
