using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Game.WorldMap.Animals;
using Brambello.Game.WorldMap.Cameras;
using Brambello.Game.WorldMap.Props;

namespace Brambello.Game.Tests.WorldMap;

/// <summary>The components that a scene may carry, and that no code of the game looks for.</summary>
public sealed class SceneComponentTests : GameTest
{
    private Camera FlatCamera(float halfHeight, TouchArea? box = null) => SceneWorld.Build("camera", null, node =>
        node.Add(new LobbyCameraController { mCamera = (Camera)node.Add(new Camera { HalfHeight = halfHeight }), mBoxCollider = box })).Get<Camera>()!;

    [Fact]
    public void A_pinch_zooms_a_flat_camera_from_its_second_frame_on()
    {
        var camera = FlatCamera(halfHeight: 40);
        SceneWorld.Input.Press(0, new(400, 900));
        SceneWorld.Input.Press(1, new(600, 900));
        Seconds(0.1);
        Assert.Equal(40, camera.HalfHeight);
        SceneWorld.Input.Move(1, new(650, 900));
        Seconds(2);
        Assert.Equal(30, camera.HalfHeight, 0.01f);
    }

    [Fact]
    public void A_flat_camera_keeps_its_view_inside_the_box()
    {
        SceneWorld.Screen.Resize(2000, 1000);
        var camera = FlatCamera(halfHeight: 20, (TouchArea)SceneWorld.AddRoot("box").Add(new TouchArea { Size = new(100, 100) }));
        SceneWorld.Input.Press(0, new(1900, 500));
        Seconds(0.1);
        SceneWorld.Input.Move(0, new(0, 500));
        Seconds(2);
        Assert.Equal(new(10, 0, 0), camera.Node.Position);
    }

    [Fact]
    public void Merged_models_stay_where_they_were_under_a_turned_centre()
    {
        var texture = new Texture("skin", 1, 1, _ => { });
        var model = new Model("dot", texture, () => new([new(Vector3.UnitX, Vector3.UnitY, default)], [0, 0, 0]));
        var root = SceneWorld.AddRoot("fence");
        (root.Position, root.LocalAngles) = (new(1, 2, 3), new(0, 90, 0));
        var posts = Enumerable.Range(0, 2).Select(i => root.AddChild("post")).ToList();
        posts[1].LocalPosition = new(10, 0, 0);
        posts.ForEach(post => post.Add(new ModelRenderer { Model = model }));
        var before = posts.ConvertAll(post => post.ToWorldPoint(Vector3.UnitX));

        root.Add<Orb_MeshCombine>().CombineMeshesChildrens();
        var merged = Assert.Single(root.GetAllBelow<ModelRenderer>()).Model!;
        Assert.All(merged.Read().Vertices.Zip(before), pair => Assert.True(Vector3.Distance(root.ToWorldPoint(pair.First.Position), pair.Second) < 0.001f));
        Assert.Equal([0, 0, 0, 1, 1, 1], merged.Read().Indices);
        Assert.True(merged.Radius >= 11);
    }

    [Fact]
    public void An_object_that_hides_itself_counts_anew_when_it_is_shown_again()
    {
        var node = SceneWorld.AddRoot("puff").Add<ORB_AutoDeActive>().Node;
        Seconds(2);
        node.Active = false;
        node.Active = true;
        Seconds(2.9);
        Assert.True(node.Active);
        Seconds(0.2);
        Assert.False(node.Active);
    }

    [Fact]
    public void Props_count_from_0_for_switching_and_from_1_for_starting()
    {
        var prop = SceneWorld.AddRoot("prop");
        var listener = (ActorAnimatorEventListener)SceneWorld.AddRoot("Graphic").Add(new ActorAnimatorEventListener { _sEventObj = [prop] });
        listener.Event_AnimalActiveObj(0);
        listener.Event_ObjOn(1);
        Seconds(0.1);
        Assert.False(prop.Active);
        listener.Event_AnimalActiveObj(1);
        Seconds(9.9);
        Assert.True(prop.Active);
        Seconds(0.2);
        Assert.False(prop.Active);
    }
}
