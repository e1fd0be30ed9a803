using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.App;

/// <summary>Where the game begins. For now: balls that float about and vanish when they are touched.</summary>
internal static class FirstScene
{
    private const int BallCount = 24, PictureSize = 128;

    public static void Start(World world)
    {
        var random = RandomSource.Ours;
        world.AddRoot("camera").Add(new Camera { Background = new(0.16f, 0.11f, 0.3f) });
        var picture = new Texture("ball", PictureSize, PictureSize, PaintBall);
        var balls = world.AddRoot("balls");
        for (int i = 0; i < BallCount; i++)
            balls.AddChild($"ball{i}").Add(new Ball(picture, i, new(random.Between(0f, 10f), random.Between(0f, 10f))));
    }

    private static void PaintBall(PixelReader use)
    {
        var pixels = new byte[PictureSize * PictureSize * 4];
        for (int i = 0; i < pixels.Length / 4; i++)
        {
            const float Middle = (PictureSize - 1) / 2f, Radius = Middle - 1;
            var at = new Vector2(i % PictureSize - Middle, i / PictureSize - Middle) / Radius;
            float alpha = Math.Clamp((1 - at.Length()) * Radius / 2, 0, 1);
            float light = Math.Clamp(1.1f - (at + new Vector2(0.35f)).Length() * 0.6f, 0, 1);
            pixels.AsSpan(i * 4, 3).Fill((byte)(255 * alpha * light));
            pixels[i * 4 + 3] = (byte)(255 * alpha);
        }
        use(pixels);
    }

    private sealed class Ball(Texture picture, int number, Vector2 start) : Component, IDrawSource, IDrawn
    {
        private const float Radius = 90;

        private readonly uint color = Color.Lerp(new(1, 0.4f, 0.5f), new(0.4f, 0.8f, 1), number / (BallCount - 1f)).Packed;

        protected override void OnEnable() => World.Painter.AddSource(this);

        protected override void OnDisable() => World.Painter.RemoveSource(this);

        protected override void OnFrame()
        {
            foreach (var pointer in World.Input.Pointers)
            {
                var touched = World.Screen.ToUnits(pointer.Position);
                if (pointer.WentDown && Vector2.Distance(touched, new(Node.Position.X, Node.Position.Y)) < Radius) Node.Destroy();
            }
            float time = (float)World.Clock.Now;
            Node.LocalPosition = new(400 * MathF.Sin(time * 0.7f + start.X), 800 * MathF.Sin(time * 0.4f + start.Y), 0);
        }

        public void Collect(Painter painter) => painter.Add(this, Node.Layer, new(SortingLayer.Default, number));

        public void Draw(Canvas canvas) => canvas.Quad(picture, Node.ToWorld, new(-Radius, -Radius, Radius, Radius), new(0, 0, 1, 1), color);
    }
}
