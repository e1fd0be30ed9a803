using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Drawing;

/// <summary>The light on all models in one frame.</summary>
/// <param name="Direction">Where the sun's rays go.</param>
/// <param name="Level">The height of the ground that shadows fall on.</param>
/// <param name="HazeRange">Distances from the camera at which the haze begins and hides all.</param>
public readonly record struct Lighting(Vector3 Direction, Color Sun, Color Ambient, bool Shadows, float Level, Color Haze, Vector2 HazeRange)
{
    public static readonly Lighting Plain = new(-Vector3.UnitY, Color.White, new(0.5f, 0.5f, 0.5f), false, 0, Color.White, new(1e5f, 2e5f));
}

/// <summary>Lights all models along its object's forward direction. The object stands as high as the ground.</summary>
public sealed class Sun : Component
{
    public Color Color { get; set; } = Lighting.Plain.Sun;
    public Color Ambient { get; set; } = Lighting.Plain.Ambient;
    public bool Shadows { get; set; } = true;
    public Color Haze { get; set; } = Lighting.Plain.Haze;
    public Vector2 HazeRange { get; set; } = Lighting.Plain.HazeRange;

    public Lighting Lighting =>
        new(Vector3.Transform(Vector3.UnitZ, Node.Rotation), Color, Ambient, Shadows && HostSettings.Instance.AllowsShadows, Node.Position.Y, Haze, HazeRange);

    protected internal override void OnEnable() => SceneWorld.Painter.Sun = this;

    protected internal override void OnDisable()
    {
        if (SceneWorld.Painter.Sun == this)
            SceneWorld.Painter.Sun = null;
    }
}
