using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Flow;

/// <summary>Handles the game without any sense, but the same way for each seed.</summary>
public sealed class Monkey(TestGame game, int seed)
{
    private static readonly string[] Texts = ["a", "Momo", "CONFIRM", "[ff0000]x", "12345678", "한글", " "];

    private readonly Random random = new(seed);

    /// <summary>What it did, the latest last.</summary>
    public List<string> Trail { get; } = [];

    /// <summary>The windows in which it has tapped something.</summary>
    public HashSet<string> Windows { get; } = [];

    private SceneWorld SceneWorld => game.SceneWorld;

    public void Act()
    {
        switch (random.Next(100))
        {
            case < 62: TapSomething(); break;
            case < 68: Drag(Anywhere(), default); break;
            case < 86: Drag(Anywhere(), new Vector2(random.Next(-1, 2), random.Next(-1, 2)) * random.Next(100, 400)); break;
            case < 88: SceneWorld.Input.Scroll(random.Next(-3, 4)); break;
            default: Escape(); break;
        }

        if (SceneWorld.Input.Focus is not null)
            SceneWorld.Input.Type(Texts[random.Next(Texts.Length)]);

        // Half of the time the next touch comes while windows still move.
        game.Seconds(random.Next(2) == 0 ? 0.04 : 0.5);
    }

    /// <summary>Taps one of the buttons and other things that a touch can reach.</summary>
    public void TapSomething()
    {
        List<TouchArea> reached = [];
        foreach (var root in SceneWorld.Roots)
            reached.AddRange(root.GetAllBelow<TouchArea>().Where(area => Reaches(area.Node)));
        if (reached.Count == 0)
            return;

        var node = reached[random.Next(reached.Count)].Node;
        string window = node.GetAbove<UIBaseWindow>()?.GetType().Name ?? "no window";
        Windows.Add(window);
        Trail.Add($"tap {window}/{node.Name}");
        Touch(Middle(node), default);
    }

    public void Escape()
    {
        Trail.Add("escape");
        SceneWorld.Input.KeyDown(Key.Escape);
        game.Frame();
        SceneWorld.Input.KeyUp(Key.Escape);
    }

    public bool Reaches(Node node) => Middle(node) is var at && Math.Abs(at.X) < 540 && Math.Abs(at.Y) < 960 && SceneWorld.Touches.Find(at) == node;

    private static Vector2 Middle(Node node) => (node.Get<Widget>()?.WorldCorners.Centre ?? node.Position).AsVector2();

    private Vector2 Anywhere() => new(random.Next(-500, 500), random.Next(-700, 700));

    private void Drag(Vector2 from, Vector2 way)
    {
        Trail.Add($"drag {from} {way}");
        Touch(from, way);
    }

    private void Touch(Vector2 from, Vector2 way)
    {
        const int Frames = 3;
        var (input, screen) = (SceneWorld.Input, SceneWorld.Screen);
        input.Press(Input.Mouse, screen.ToPixels(from));
        for (int frame = 1; frame <= Frames; frame++)
        {
            game.Frame();
            input.Move(Input.Mouse, screen.ToPixels(from + way * frame / Frames));
        }

        input.Release(Input.Mouse, screen.ToPixels(from + way));
        game.Frame();
    }
}
