/*
 * Runs the title from its entrance to the change of scene. Enabling the component starts the
 * intro, which fades the title in and only then offers the start button. LoadLevelScene plays the
 * way back, with the button hidden and the curtain's bool reversed, and loads the scene at the
 * end. Both ways share FadeTitle, which writes the title's alpha.
 */
using Brambello.Engine.Animation;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Sandbox.Scenery;

/// <summary>Fades the title in behind an opening curtain, and out again when the start button is pressed.</summary>
public sealed class ORB_TestTitle : Component
{
    private const int FadeSteps = 20;
    private const float CurtainSeconds = 1, StepSeconds = 0.05f, ButtonSeconds = 0.6f;

    public Node _Title = null!, StartButton = null!;
    public Animator? _fxUICloud;

    /// <summary>The bool that opens the curtain.</summary>
    public string faidInOutString = "CloudOut";
    private Widget? _titleSp;
    private bool loadSc;

    [Operation]
    public void LoadLevelScene(int buildIndex)
    {
        // The flag stays set until the component is enabled again, so a second press cannot start
        // a second fade and load.
        if (loadSc)
            return;
        loadSc = true;
        Start(nextLoadScene(buildIndex));
    }

    protected override void OnCreate()
    {
        _Title.Active = true;
        _titleSp = _Title.Get<Widget>();
    }

    protected override void OnEnable()
    {
        _fxUICloud?.SetBool(faidInOutString, true);
        // Invisible from the start, because FadeTitle first waits a second for the curtain.
        _titleSp?.Color = Color.White.WithAlpha(0);
        StartButton.Active = false;
        loadSc = false;
        Start(TitleIntro());
    }

    private IEnumerator<Wait> TitleIntro()
    {
        yield return Wait.For(FadeTitle(from: 0, to: 1));
        // The button appears about 2.65 seconds after enabling: 1 for the curtain, 21 steps of
        // 0.05, and this 0.6.
        yield return ButtonSeconds;
        StartButton.Active = true;
    }

    private IEnumerator<Wait> nextLoadScene(int buildIndex)
    {
        StartButton.Active = false;
        _fxUICloud?.SetBool(faidInOutString, false);
        yield return Wait.For(FadeTitle(from: 1, to: 0));
        yield return Wait.Physics;
        SandboxScenes.Load(SceneWorld, buildIndex);
    }

    /// <summary>The title waits until the curtain has moved.</summary>
    private IEnumerator<Wait> FadeTitle(float from, float to)
    {
        yield return CurtainSeconds;
        // The last step is included, so the alpha ends exactly at the target: 20 / 20 gives 1.
        for (int step = 0; step <= FadeSteps; step++)
        {
            _titleSp?.Alpha = float.Lerp(from, to, (float)step / FadeSteps);
            yield return StepSeconds;
        }
    }
}
