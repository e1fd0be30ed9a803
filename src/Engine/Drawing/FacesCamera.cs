using Brambello.Engine.Scenes;

namespace Brambello.Engine.Drawing;

/// <summary>A billboard: turns its object so that it faces the main camera.</summary>
public sealed class FacesCamera : Component
{
    protected internal override double DueIn => double.PositiveInfinity;

    protected internal override void OnBeforePaint()
    {
        if (SceneWorld.Painter.MainCamera is { } camera)
            Node.Rotation = camera.Node.Rotation;
    }
}
