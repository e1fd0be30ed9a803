using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Game.WorldMap.Props;

/// <summary>Hides its object a while after it was shown. The game doesn't use it yet.</summary>
public sealed class ORB_AutoDeActive : Component
{
    public bool _sDestroyThis;
    public float _autoDeActiveTime = 3;

    protected override void OnEnable()
    {
        StopAll();
        Start(HideLater());
    }

    private IEnumerator<Wait> HideLater()
    {
        yield return _autoDeActiveTime;
        Node.Active = false;
        if (_sDestroyThis)
            Node.Destroy();
    }
}
