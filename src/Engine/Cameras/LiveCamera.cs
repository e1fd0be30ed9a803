using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Cameras;

/// <summary>Gives the camera on its object the pose and lens of the present virtual camera, and adds the shake of a <see cref="CameraShaker"/>.</summary>
public sealed class LiveCamera : Component
{
    protected internal override void OnEnable() => SceneWorld.Cameras.Live.Add(this);

    protected internal override void OnDisable() => SceneWorld.Cameras.Live.Remove(this);

    internal void Copy(VirtualCamera source)
    {
        if (Get<Camera>() is not { } camera)
            return;

        camera.FieldOfView = source.FieldOfView;
        camera.HalfHeight = source.HalfHeight;

        var position = source.Node.Position;
        var rotation = source.Node.Rotation;
        if (Get<CameraShaker>() is { Running: true } shaker)
        {
            position += Vector3.Transform(shaker.Offset, rotation);
            rotation *= Angles.ToRotation(shaker.Tilt);
        }

        Node.Position = position;
        Node.Rotation = rotation;
    }
}

/// <summary>Places the live cameras of a world once a frame, when everything else has moved.</summary>
internal sealed class CameraSwitch
{
    public List<VirtualCamera> Virtual { get; } = [];
    public List<LiveCamera> Live { get; } = [];

    public void Step()
    {
        if (Virtual is not [.., var present])
            return;

        present.Aim();
        foreach (var camera in Live)
            camera.Copy(present);
    }
}
