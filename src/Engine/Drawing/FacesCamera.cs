using Brambello.Engine.Scenes;

namespace Brambello.Engine.Drawing;

/// <summary>Keeps a sign that stands in the world upright on the screen.</summary>
public sealed class FacesCamera : Component
{
    protected internal override double DueIn => double.PositiveInfinity;

    protected internal override void OnBeforePaint()
    {
        if (SceneWorld.Painter.MainCamera is { } camera) Node.Rotation = camera.Node.Rotation;
    }
}
