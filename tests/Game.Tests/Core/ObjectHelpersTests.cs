using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Touch;
using Brambello.Engine.Tweens;

namespace Brambello.Game.Tests.Core;

public sealed class ObjectHelpersTests : GameTest
{
    private Node Tree(params ReadOnlySpan<string> paths)
    {
        var root = SceneWorld.AddRoot("root");
        foreach (string path in paths)
        {
            var at = root;
            foreach (string name in path.Split('/'))
                at = at.Find(name) ?? at.AddChild(name);
        }

        return root;
    }

    [Fact]
    public void What_is_missing_or_destroyed_is_left_alone()
    {
        var gone = SceneWorld.AddRoot("gone");
        var sprite = gone.Add<SpriteRenderer>();
        gone.Destroy();
        foreach (var node in new[] { null, gone })
        {
            node.SetActiveSelf(true);
            node.SetLayer("UI", recursively: true);
            node.SetActiveChild(true, "x");
            node.SetSpriteColor(Color.Black);
            node.SetBlockSprite("red");
            ObjectExtensions.SetParent(node, null);
            Assert.Null(node.FindChildTransform("x", recursively: true));
            Assert.Null(node.FindChildComponent<SpriteRenderer>("x"));
        }

        sprite.SetActiveSelf(false);
        sprite.SetEnableSelf(false);
        Assert.True(sprite.Enabled);
        Assert.Equal(-1, ((Engine.Animation.Animator?)null).GetIntegerEvent("step"));
    }

    [Theory]
    [InlineData("B", false, null)]
    [InlineData("B", true, "root/a/x/B")]
    [InlineData("c/B", false, "root/c/B")]
    [InlineData("a", true, "root/a")]
    public void A_search_prefers_the_earliest_branch_to_the_nearest_object(string name, bool recursively, string? found) =>
        Assert.Equal(found, Tree("a/x/B", "c/B").FindChildTransform(name, recursively)?.ToString());

    [Fact]
    public void Children_are_shown_and_hidden_by_parts_of_their_names()
    {
        var root = Tree("IconA", "IconB", "text");
        root.SetActiveChildWithName(false, "Icon");
        Assert.Equal([false, true, true], Flags());
        root.SetActiveChild(false, "text");
        Assert.Equal([false, false, true], Flags());

        IEnumerable<bool> Flags() => Enumerable.Range(0, 3).Select(i => root.ChildAt(i).Active);
    }

    [Fact]
    public void A_new_parent_takes_an_object_to_its_origin()
    {
        var parent = SceneWorld.AddRoot("parent");
        (parent.Position, parent.LocalScale) = (new(100, 0, 0), new(2, 2, 2));
        var node = SceneWorld.AddRoot("node");
        (node.Position, node.LocalScale, node.LocalAngles) = (new(5, 5, 5), new(3, 3, 3), new(0, 0, 90));
        ObjectExtensions.SetParent(node, parent);
        Assert.Equal((new(100, 0, 0), new(2, 2, 2), Quaternion.Identity), (node.Position, node.WorldScale, node.LocalRotation));
    }

    [Fact]
    public void Sprites_take_orders_by_their_own_offsets()
    {
        var sprites = new[] { "a", "b", "c" }.Select(name => SceneWorld.AddRoot(name).Add<SpriteRenderer>()).ToArray();
        sprites.SetSortingOrder([0, 2, 5], 100);
        Assert.Equal([100, 102, 105], sprites.Select(s => s.SortingOrder));
    }

    [Fact]
    public void A_copied_component_has_the_same_settings()
    {
        var source = SceneWorld.AddRoot("source").Add<ScaleTween>();
        (source.duration, source.to, source.Enabled) = (3, new(2, 2, 2), false);
        var copy = ((TweenComponent)source).CopyComponent(SceneWorld.AddRoot("copy"));
        Assert.Equal((3, new(2, 2, 2)), (copy.duration, Assert.IsType<ScaleTween>(copy).to));
    }

    [Fact]
    public void A_broadcast_reaches_shown_objects_that_know_the_operation()
    {
        var root = Tree("a", "hidden", "deaf");
        var (heard, unheard) = (root.Find("a")!.Add<Listener>(), root.Find("hidden")!.Add<Listener>());
        unheard.Node.Active = false;
        root.BroadcastDontReceiverMessage("Hear");
        root.BroadcastDontReceiverMessage("Unknown");
        Assert.Equal((1, 0), (heard.Times, unheard.Times));
    }

    [Fact]
    public void Renderers_grow_to_the_alpha_they_had()
    {
        var sprite = SceneWorld.AddRoot("sprite").Add<SpriteRenderer>();
        sprite.Material.Color = new(1, 0, 0, 0.8f);
        sprite.Node.FadeIn(0.2f, 1, Curve.Linear);
        Assert.Equal(0.2f, sprite.Material.Color.A);
        Seconds(0.5);
        Assert.Equal(0.5f, sprite.Material.Color.A, 0.01f);
        Seconds(1);
        Assert.Equal(new(1, 0, 0, 0.8f), sprite.Material.Color);
    }

    [Fact]
    public void Materials_take_only_the_properties_they_have()
    {
        Material[] materials = [new(Shader.Plain), new(Shader.Burn)];
        materials.SetMaterialFloat("_Intensity", 0.5f);
        Assert.Equal([0, 0.5f], materials.Select(m => m.GetFloat("_Intensity")));
        Assert.True(Shader.Plain.EqualShader(materials[0].Shader));
        Assert.False(((Shader?)null).EqualShader(null));
    }

    [Fact]
    public void The_pointer_hits_all_areas_of_one_layer_back_to_front()
    {
        var camera = SceneWorld.AddRoot("camera").Add<Camera>();
        foreach (var (name, layer) in new[] { ("low", Layers.PuzzleBlock), ("other", Layers.UI), ("high", Layers.PuzzleBlock) })
        {
            var node = SceneWorld.AddRoot(name);
            node.Layer = layer;
            node.Add<TouchArea>();
        }

        SceneWorld.Input.Move(Input.Mouse, SceneWorld.Screen.ToPixels(new(30, 30)));
        Assert.Equal(["low", "high"], camera.RaycastAll("PuzzleBlock")!.Select(hit => hit.Node.Name));
        Assert.Null(((Camera?)null).RaycastAll("PuzzleBlock"));
    }

    [Fact]
    public void Points_of_the_window_and_the_world_are_turned_into_one_another()
    {
        Assert.Equal(default, Math.WorldPointToScreenSpace(new(1, 2, 3)));
        var camera = SceneWorld.AddRoot("camera").Add<Camera>();
        camera.Node.Position = new(100, 0, 0);
        var pixel = Math.WorldPointToScreenSpace(new(200, 300, 0));
        Assert.Equal(new(640, 660), pixel);
        Assert.Equal(new(200, 300, 7), Math.ScreenPointToWorldPointOnPlane(pixel, new(0, 0, 1, -7), camera));
        Assert.True(Math.WorldPointInViewport(new(600, 0, 0)));
        Assert.False(Math.WorldPointInViewport(new(700, 0, 0)));
        var turned = Vector3.Transform(Vector3.UnitZ, Math.LookRotation(new(1, 1, 0), new(1, 0, 1)));
        Assert.True(Vector3.Distance(Vector3.Normalize(new(0, 1, -1)), turned) < 1e-5f);
    }

    private sealed class Listener : Component
    {
        public int Times { get; private set; }

        [Operation]
        public void Hear() => Times++;
    }
}
