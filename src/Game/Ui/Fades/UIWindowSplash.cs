using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Fades;

/// <summary>The cover that the player sees first. It stands in the first scene and fades away when the login shows.</summary>
public sealed class UIWindowSplash : Component
{
    private sealed class Statics
    {
        public UIWindowSplash? mInst;
    }

    private const double FadingTime = 0.4;

    private Routine? fading;

    public Panel mCurrentPanel = null!;
    public TouchArea? mBackground;

    public static void End() => Run.Of<Statics>().mInst.Alive()?.FadeOut();

    protected override void OnCreate() => Run.Of<Statics>().mInst = this;

    protected override void OnDestroy() => Run.Of<Statics>().mInst = null;

    private void FadeOut()
    {
        Stop(fading);
        ShowWorldBehind();
        // The login behind it can be touched from now on.
        if (mBackground is not null)
            mBackground.Enabled = false;
        fading = Start(Fading());
    }

    private IEnumerator<Wait> Fading()
    {
        double end = SceneWorld.Clock.Now + FadingTime;
        while (SceneWorld.Clock.Now < end)
        {
            mCurrentPanel.Alpha = QuartInOut((float)((end - SceneWorld.Clock.Now) / FadingTime));
            yield return Wait.Frame;
        }

        mCurrentPanel.Alpha = 0;
        yield return Wait.Frame;
        Node.Active = false;
        Node.Destroy();
    }

    /// <summary>The windows' camera no longer clears what others have drawn.</summary>
    private static void ShowWorldBehind()
    {
        if (UIRootDontDestory.GetUIMainCamera() is { } camera)
            camera.ClearsColor = false;
    }

    private static float QuartInOut(float t) => t < 0.5f ? 8 * t * t * t * t : 1 - 8 * MathF.Pow(1 - t, 4);

    [GallerySample(Seconds = 0.05)]
    internal static void Sample()
    {
        SceneWorld.Current.Builder.Build(nameof(UIWindowSplash), UIRootDontDestory.GetTransform());
        End();
    }
}
