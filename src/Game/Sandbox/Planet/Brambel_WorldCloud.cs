/*
 * Shows or hides the clouds over the grounds, either at once or by a fade. SetCloudOpen brings
 * each cloud that has a panel in line with its flag whenever the component is enabled, and
 * UICloudFadeOut opens a single one gradually.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Sandbox.Planet;

/// <summary>The cloud over one ground.</summary>
public sealed class Brambel_UIClouds : Component
{
    public bool _sOpend;
    public Node _sCloudObj = null!;
    public Panel? _scCanvas;
}

/// <summary>Keeps a cloud over each closed ground, in the order of the grounds.</summary>
public sealed class Brambel_WorldCloud : Component
{
    private const int FadeSteps = 10;
    private const float StepSeconds = 0.1f;

    public Brambel_UIClouds[] _sUIClouds = [];

    public void SetCloudOpen()
    {
        // A fade that is still running would overwrite the alpha set below.
        StopAll();
        foreach (var cover in _sUIClouds)
        {
            cover._scCanvas ??= cover._sCloudObj.Get<Panel>();
            if (cover._scCanvas is not { } canvas)
                continue;
            canvas.Alpha = cover._sOpend ? 0 : 1;
            cover._sCloudObj.Active = !cover._sOpend;
        }
    }

    public void UICloudFadeOut(int ground)
    {
        // An index outside the array or a cloud that is already open does nothing.
        if (_sUIClouds.ElementAtOrDefault(ground) is { _sOpend: false } cover)
            Start(FadeOutAni(cover));
    }

    protected override void OnEnable() => SetCloudOpen();

    private static IEnumerator<Wait> FadeOutAni(Brambel_UIClouds cover)
    {
        BrambelAssets.Instance.EventPosition = cover._sCloudObj.Position;
        // Set before the first wait, so a second call cannot start another fade.
        cover._sOpend = true;
        for (int step = FadeSteps - 1; step >= 0; step--)
        {
            // Alpha runs from 0.9 at once to 0 after 0.9 seconds. Without the cast, the integer
            // division would give 0 at each step.
            cover._scCanvas?.Alpha = (float)step / FadeSteps;
            yield return StepSeconds;
        }
    }
}
