using System.Numerics;
using Brambello.Engine.Cameras;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Tweens;

namespace Brambello.Engine.Tests.Cameras;

public sealed class CameraTests : WorldTest
{
    private Camera Live()
    {
        var node = SceneWorld.AddRoot("camera");
        node.Add<LiveCamera>();
        return node.Add<Camera>();
    }

    private Node Virtual(float x, float fieldOfView)
    {
        var node = SceneWorld.AddRoot("virtual");
        node.Position = new(x, 0, 0);
        node.Add(new VirtualCamera { FieldOfView = fieldOfView });
        return node;
    }

    [Fact]
    public void TheVirtualCameraThatCameLastIsShownAndSignsFaceItInTheSameFrame()
    {
        var sign = SceneWorld.AddRoot("sign").Add<FacesCamera>().Node;
        var camera = Live();
        Virtual(1, 38);
        var show = Virtual(2, 20);
        show.LocalAngles = new(0, 90, 0);
        Frames(1);
        Assert.Equal((2, 20), (camera.Node.Position.X, camera.FieldOfView));
        Assert.Equal(90, sign.WorldAngles.Y, 0.01f);
        show.Active = false;
        Frames(1);
        Assert.Equal((1, 38), (camera.Node.Position.X, camera.FieldOfView));
    }

    [Fact]
    public void AShakeFadesInAndOutAndLeavesTheCameraWhereItWas()
    {
        var camera = Live();
        Virtual(1, 38);
        var shaker = camera.Node.Add<CameraShaker>();
        var once = shaker.Add(Shake.Once(magnitude: 1, roughness: 8, fadeIn: 1, fadeOut: 2));
        var kept = shaker.Add(Shake.Sustained(magnitude: 1, roughness: 8, fadeIn: 0));
        kept.KeepWhenInactive = true;
        Seconds(1.5);
        Assert.Equal((ShakeState.FadingOut, ShakeState.Sustained), (once.State, kept.State));
        Assert.NotEqual(Vector3.UnitX, camera.Node.Position);
        kept.FadeOut(1);
        Seconds(1.6);
        Assert.Equal([kept], shaker.Shakes);
        Assert.Equal(Vector3.UnitX, camera.Node.Position);
    }

    [Fact]
    public void SmoothingDoesNotDependOnTheLengthOfItsSteps()
    {
        Vector3 start = new(0, -20, 0), place = start, velocity = default, atOnce = default;
        int steps = 0;
        for (; place.Length() >= 0.15f; steps++)
            place = Smoothing.Damp(place, Vector3.Zero, ref velocity, 0.2f, 0.02f);
        Assert.Equal(35, steps);
        Assert.Equal(place.Y, Smoothing.Damp(start, Vector3.Zero, ref atOnce, 0.2f, 0.7f).Y, 0.001f);
    }

    [Theory]
    [InlineData(540, 960, 960, 540)]
    [InlineData(1600, 900, 1600, 900)]
    public void OnlyATallScreenSwapsItsSidesForLandscape(int width, int height, int turnedWidth, int turnedHeight)
    {
        var screen = SceneWorld.Screen;
        screen.Resize(width, height);
        screen.Orientation = ScreenOrientation.LandscapeLeft;
        Assert.Equal((turnedWidth, turnedHeight), (screen.Width, screen.Height));
        screen.Orientation = ScreenOrientation.Portrait;
        Assert.Equal((width, height), (screen.Width, screen.Height));
    }
}
