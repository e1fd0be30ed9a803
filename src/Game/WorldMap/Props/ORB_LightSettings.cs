using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.WorldMap.Props;

/// <summary>Sets the ambient light of the scene's sun when its object is shown. The game doesn't use it yet.</summary>
public sealed class ORB_LightSettings : Component
{
    public Color _envColor = new(0.5f, 0.5f, 0.5f);

    /// <summary>The sun is searched for, because it may be switched on after this component.</summary>
    [Operation]
    public void SetsceneRender() => (SceneWorld.Painter.Sun ?? SceneWorld.Find<Sun>())?.Ambient = _envColor;

    protected override void OnEnable() => SetsceneRender();
}
