using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.App;

/// <summary>Something to see until the game's first scene takes its place: a few balls that float about.</summary>
internal static class Demo
{
    public static void Start(World world)
    {
        var camera = world.AddRoot("camera").Add<Camera>();
        camera.Background = new(0.16f, 0.11f, 0.3f);
        var picture = new Texture("ball", 128, 128, PaintBall);
        var balls = world.AddRoot("balls");
        for (int i = 0; i < 24; i++)
        {
            var ball = balls.AddChild($"ball{i}");
            ball.Add(new Ball(picture, i));
        }
    }

    private static void PaintBall(PixelReader use)
    {
        var pixels = new byte[128 * 128 * 4];
        for (int i = 0; i < 128 * 128; i++)
        {
            var at = new Vector2(i % 128 - 63.5f, i / 128 - 63.5f) / 62;
            float alpha = Math.Clamp((1 - at.Length()) * 31, 0, 1);
            float light = Math.Clamp(1.1f - (at + new Vector2(0.35f)).Length() * 0.6f, 0, 1);
            pixels.AsSpan(i * 4, 3).Fill((byte)(255 * alpha * light));
            pixels[i * 4 + 3] = (byte)(255 * alpha);
        }
        use(pixels);
    }

    private sealed class Ball(Texture picture, int number) : Component, IDrawSource, IDrawn
    {
        private readonly Color color = Color.Lerp(new(1, 0.4f, 0.5f), new(0.4f, 0.8f, 1), number / 23f);

        protected override void OnEnable() => World.Painter.AddSource(this);

        protected override void OnDisable() => World.Painter.RemoveSource(this);

        protected override void OnFrame()
        {
            float time = (float)World.Clock.Now + number;
            Node.LocalPosition = new(400 * MathF.Sin(time * 0.7f + number), 800 * MathF.Sin(time * 0.4f + number * 2), 0);
        }

        public void Collect(Painter painter) => painter.Add(this, Node.Layer, new(SortingLayer.Default, number));

        public void Draw(Canvas canvas) => canvas.Quad(picture, Node.ToWorld, new(-90, -90, 90, 90), new(0, 0, 1, 1), color.Packed);
    }
}
