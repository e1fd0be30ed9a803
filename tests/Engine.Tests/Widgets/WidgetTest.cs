using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Tests.Widgets;

/// <summary>A world with a camera, an atlas and quick ways to put widgets into it.</summary>
public abstract class WidgetTest : WorldTest
{
    protected WidgetTest()
    {
        Camera = SceneWorld.AddRoot("camera").Add<Camera>();
        var page = new Texture("page", 256, 256, static _ => { });
        Atlas = new("atlas", page, [new("a", page, 0, 0, 60, 30) { Padding = new(4, 6, 2, 8) }, new("white", page, 100, 0, 10, 10)]);
    }

    protected Camera Camera { get; }
    protected Atlas Atlas { get; }

    protected Panel AddPanel(string name, int order, SortingLayer layer = SortingLayer.Default, Node? parent = null)
    {
        var panel = (parent?.AddChild(name) ?? SceneWorld.AddRoot(name)).Add<Panel>();
        panel.SortingLayer = layer;
        panel.SortingOrder = order;
        return panel;
    }

    protected T AddSprite<T>(Node parent, string name, float width = 100, float height = 100) where T : AtlasSprite, new()
    {
        var sprite = parent.AddChild(name).Add<T>();
        (sprite.Atlas, sprite.SpriteName, sprite.Size) = (Atlas, "white", new(width, height));
        return sprite;
    }

    protected AtlasSprite AddSprite(Node parent, string name, float width = 100, float height = 100) =>
        AddSprite<AtlasSprite>(parent, name, width, height);

    protected Button AddButton(Node parent, string name, Vector2 at = default, float width = 100, float height = 100)
    {
        var sprite = AddSprite(parent, name, width, height);
        sprite.Node.LocalPosition = new(at, 0);
        sprite.Node.Add<TouchArea>().FollowsWidget = true;
        var button = sprite.Node.Add<Button>();
        button.Clicked.Add(b => Steps.Add(b.Node.Name));
        return button;
    }

    protected void Tap(Vector2 at)
    {
        var pixel = SceneWorld.Screen.ToPixels(at);
        SceneWorld.Input.Press(Input.Mouse, pixel);
        Frames(1);
        SceneWorld.Input.Release(Input.Mouse, pixel);
        Frames(1);
    }

    protected void Drag(Vector2 from, Vector2 to, int frames = 10)
    {
        SceneWorld.Input.Press(Input.Mouse, SceneWorld.Screen.ToPixels(from));
        Frames(1);
        for (int i = 1; i <= frames; i++)
        {
            SceneWorld.Input.Move(Input.Mouse, SceneWorld.Screen.ToPixels(Vector2.Lerp(from, to, (float)i / frames)));
            Frames(1);
        }

        SceneWorld.Input.Release(Input.Mouse, SceneWorld.Screen.ToPixels(to));
        Frames(1);
    }
}
