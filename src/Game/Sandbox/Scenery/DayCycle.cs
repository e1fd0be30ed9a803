using Brambello.Engine.Scenes;

namespace Brambello.Game.Sandbox.Scenery;

/// <summary>Lets the hours pass for the sky beside it.</summary>
public sealed class DayCycle : Component
{
    private const float HoursADay = 24;

    public Brambel_Sky_Manager Sky = null!;
    public float SecondsADay = 240;

    protected override void OnFrame() => Sky.DayTime = (Sky.DayTime + HoursADay * SceneWorld.Clock.Delta / SecondsADay) % HoursADay;
}
