using System.Numerics;
using Brambello.Desktop;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Bench;

/// <summary>What the window costs for each frame.</summary>
internal static class WindowBench
{
    public static void Run(int quads)
    {
        using var run = new Run().Enter();
        var world = new SceneWorld();
        using var window = new GameWindow(world, "Measuring");
        var picture = new Texture("plain", 1, 1, static use => use([255, 255, 255, 255]));
        Fill(world.DrawList, picture, quads, 0);
        window.Show();

        Meter.Measure($"{quads:N0} quads, nothing moves", () =>
        {
            if (!window.IsCurrent)
                throw new InvalidOperationException("The picture changed.");
        });

        int turn = 0;
        Meter.Measure($"{quads:N0} quads, all move, drawing included", () =>
        {
            Fill(world.DrawList, picture, quads, ++turn);
            if (!window.IsCurrent)
                window.Show();
        }, 100);
    }

    private static void Fill(DrawList list, Texture picture, int quads, int turn)
    {
        list.Clear();
        var corners = list.Add(picture, quads);
        for (int i = 0; i < corners.Length; i++)
            corners[i] = new()
            {
                Position = new Vector2(i / 4 * 37 % 1000 - 500 + turn % 9, i / 4 * 91 % 1800 - 900) + new Vector2(i % 4 / 2, (i + 1) % 4 / 2) * 40,
                Color = 0x80ffffff,
                Inside = new(9),
            };
    }
}
