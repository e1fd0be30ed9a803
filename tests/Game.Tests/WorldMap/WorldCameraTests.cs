using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Walking;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using Brambello.Game.WorldMap;
using Brambello.Game.WorldMap.Cameras;

namespace Brambello.Game.Tests.WorldMap;

public sealed class WorldCameraTests : FarmTest
{
    private const string FollowCow = "tap cow/Graphic\nuntil mAngleGroup 1\n";

    private int moves;

    public WorldCameraTests() => UIEvent.AddEvent<EventWorldCameraMove>(_ => moves++);

    private static float UsualZoom => GameTableManager.Instance.ContentsConf!.cameraZoomDefault;

    private float Zoom => Rig.GetCamera().FieldOfView;

    private Vector2 OnScreen(Vector3 point) => Rig.GetCamera().ToScreenPoint(point);

    private void AssertFree()
    {
        Assert.Equal((CameraState.WORLD, WorldUIUXType.NORMAL_MODE), (Rig.mState, Map.GetWorldUIUXType()));
        Assert.False(UIUtils.GetClickLock());
        Assert.True(Rig.mTouch.Enabled);
    }

    [Fact]
    public void The_ground_follows_a_drag_as_far_as_the_box_allows()
    {
        var (input, held) = (SceneWorld.Input, Rig.GetCameraPositon());
        input.Press(Input.Mouse, new(540, 960));
        Frame();
        input.Move(Input.Mouse, new(700, 1100));
        Seconds(1);
        Assert.True(Vector2.Distance(new(160, -140), OnScreen(held)) < 2);
        input.Release(Input.Mouse, new(700, 1100));
        Seconds(0.1);
        Assert.True(moves > 0);

        for (int i = 0; i < 4; i++)
            Play("drag 300,960 800,960");
        Assert.Equal(Rig.mConstrainToBox.Center.X - Rig.mConstrainToBox.Size.X / 2, Rig.GetCameraPositon().X, 0.001f);
    }

    [Fact]
    public void A_drag_from_a_button_moves_nothing_and_the_wheel_zooms_within_its_limits()
    {
        Play("drag btn_stage 300,900\nwheel 2 540,960\nwait 1");
        Assert.Equal(0, moves);
        Assert.InRange(Zoom / UsualZoom, 0.79, 0.87);
        Play("wheel 20 540,960\nwait 1");
        Assert.Equal(GameTableManager.Instance.ContentsConf!.cameraClamp![0], Zoom, 0.01f);
    }

    [Fact]
    public void Two_fingers_zoom_and_the_first_of_them_no_longer_pans()
    {
        var input = SceneWorld.Input;
        input.Press(Input.Mouse, new(540, 960));
        Frame();
        input.Move(Input.Mouse, new(540, 1060));
        input.Spread(1.25f);
        Frame();
        input.Move(Input.Mouse, new(540, 1160));
        Seconds(1);
        Assert.Equal((UsualZoom / 1.25f, 0), (Zoom, moves));
    }

    [Fact]
    public void A_finger_that_rests_on_an_animal_while_another_one_zooms_does_not_click_it()
    {
        var input = SceneWorld.Input;
        var cow = Rig.GetCamera().ToPixel(Animal("cow").GetGraphicObject().Position);
        input.Press(Input.Mouse, cow);
        Frame();
        input.Spread(1.25f);
        Frame();
        input.Release(Input.Mouse, cow);
        Seconds(1);
        AssertFree();
    }

    [Fact]
    public void A_glide_stops_the_one_before_and_the_inertia_and_locks_input_while_it_runs()
    {
        Play("drag 700,960 400,960");
        var arrived = new List<string>();
        var barn = new Vector3(-20, 502, 20);
        Map.CamaraFocusPosition(new(40, 500, 0), WorldUIUXType.NORMAL_MODE, () => arrived.Add("first"));
        moves = 0;
        Seconds(0.1);
        Assert.True(UIUtils.GetClickLock());
        Map.CamaraFocusPosition(barn, WorldUIUXType.NORMAL_MODE, () => arrived.Add("second"));
        Seconds(0.6);
        Assert.Equal(["second"], arrived);
        Assert.True(OnScreen(barn).Length() < 1);
        Assert.Equal(0, moves);
        AssertFree();
    }

    [Fact]
    public void A_followed_animal_stays_in_the_middle_while_the_player_orbits_and_closing_levels_the_view()
    {
        Play(FollowCow);
        Assert.False(Animal("pig").mBalloonDummy!.Shown);
        SceneWorld.Input.Press(Input.MouseRight, new(300, 500));
        for (int i = 0; i < 60; i++)
        {
            SceneWorld.Input.Move(Input.MouseRight, new(300 + 10 * i, 500 + 15 * i));
            Frame();
            Assert.True(OnScreen(Animal("cow").GetGraphicObject().Position).Length() < 1);
        }

        SceneWorld.Input.Release(Input.MouseRight, new(890, 1385));
        Assert.Equal(63, Rig.GetCamera().Node.WorldAngles.X, 0.1f);
        Play("drag 540,1400 540,400\nwait 1");
        Assert.Equal(18, Rig.GetCamera().Node.WorldAngles.X, 0.1f);

        Play("key Escape\nwait 1");
        AssertFree();
        Assert.Equal(38, Rig.GetCamera().Node.WorldAngles.X, 0.01f);
        Assert.Equal(0, Angles.Signed(Rig.GetCamera().Node.WorldAngles.Y), 0.01f);
        Assert.Equal(500, Rig.GetCameraPositon().Y, 0.01f);
        Assert.True(Animal("pig").mBalloonDummy!.Shown);
    }

    [Theory]
    [InlineData("")]
    [InlineData("wheel 20 540,960\ndrag 200,900 1000,100\ndrag 200,900 1000,100")]
    [InlineData("drag 540,300 540,1700\ndrag 540,300 540,1700")]
    [InlineData(FollowCow + "drag 500,1500 300,300\ndrag 500,1500 300,300")]
    [InlineData(FollowCow + "drag 900,900 100,900\ndrag 900,900 100,900")]
    public void The_sea_reaches_behind_every_ground_from_wherever_the_camera_can_be(string moves)
    {
        Play(moves + "\nwait 1");
        float horizon = SceneWorld.Find<Horizon>()!.Node.Position.Y;
        var eye = Rig.GetCamera().Node;
        var ahead = Vector3.Transform(Vector3.UnitZ, Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(eye.WorldAngles.Y), 0, 0));

        var grounds = SceneWorld.Find<World>()!.Node.GetAllBelow<WalkableGround>()
            .ConvertAll(static ground => ground.Node.GetAllBelow<ModelRenderer>().First(static model => model.Surface == Surface.Ground));
        Assert.Equal(4, grounds.Count);

        foreach (var ground in grounds)
        {
            var outline = ground.Model!.Texture;
            var reach = new Vector3(1, 0, (float)outline.Height / outline.Width) * ground.Node.LocalScale.X / 2;
            var farRim = ground.Node.Position + reach * reach * ahead / (reach * ahead).Length();
            Assert.True(eye.ToLocal(farRim).Z < 0 || OnScreen(farRim).Y < horizon, $"{outline.Name} floats in the sky.");
        }
    }

    [Theory]
    [InlineData(200)]
    [InlineData(800)]
    public void A_followed_animal_at_rest_turns_its_side_to_the_player(int to)
    {
        var cow = Animal("cow");
        Play(FollowCow + $"drag 500,900 {to},900\nwait 1");
        cow.Movement.ClearMove();
        Seconds(1.2);
        float view = Rig.GetCamera().Node.WorldAngles.Y;
        Assert.True(Math.Abs(Angles.Signed(view)) > 45);
        Assert.InRange(Math.Abs(Angles.Signed(cow.Node.WorldAngles.Y - view)), 60, 120);
    }

    [Fact]
    public void An_animal_in_the_middle_of_the_screen_can_be_left_like_any_other()
    {
        var eye = Rig.GetCamera().Node;
        Rig.mWorldDragPositionCamera.Node.Position =
            WorldCamera.GetTargetPos(Animal("cow").GetGraphicObject(), Vector3.Transform(Vector3.UnitZ, eye.Rotation));
        Seconds(0.1);
        Play("tap cow/Graphic\nuntil mChangeCameraWorld 2");
    }

    [Theory]
    [InlineData("wait 1\n")]
    [InlineData("")]
    public void Turning_the_screen_and_closing_brings_the_zoom_back(string pause)
    {
        for (int round = 0; round < 3; round++)
        {
            UIViewMode.Open();
            Play("until UIViewMode\nwait 0.3\ntap mViewModeButton\n" + pause);
            Assert.True(SceneWorld.Screen.Width > SceneWorld.Screen.Height);
            if (pause != "")
                Assert.Equal(0.7f * UsualZoom, Zoom, 0.05f);
            Play("key Escape\nwait 1.5");
            Assert.True(SceneWorld.Screen.Width < SceneWorld.Screen.Height);
            Assert.Equal(UsualZoom, Zoom, 0.05f);
            AssertFree();
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.05)]
    [InlineData(0.2)]
    public void A_lobby_that_goes_in_the_middle_of_a_glide_leaves_no_lock_and_no_view_mode(double after)
    {
        Animal("cow").OnSelectable();
        Seconds(after);
        SceneWorld.Find("WorldGroup")!.Destroy();
        Seconds(0.5);
        Assert.False(UIUtils.GetClickLock());
        Assert.Equal(WorldUIUXType.NORMAL_MODE, Map.GetWorldUIUXType());
    }
}
