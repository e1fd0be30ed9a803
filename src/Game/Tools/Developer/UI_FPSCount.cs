using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Tools.Developer;

/// <summary>Shows the frame rate in the first label below it.</summary>
public sealed class UI_FPSCount : Component
{
    private const float Smoothing = 0.1f;

    private Label? _txt;

    /// <summary>The smoothed seconds of a frame. They begin at 0, so the first figures are huge.</summary>
    private float _fps;

    private int shownRate = -1;

    protected override void OnCreate()
    {
        _txt = Node.GetBelow<Label>(hiddenToo: true);
        _txt.SetText("FPS");
    }

    protected override void OnFrame()
    {
        _fps += (SceneWorld.Clock.RealDelta - _fps) * Smoothing;
        int rate = _fps > 0 ? (int)(1 / _fps) : 0;
        if (rate != shownRate)
            _txt.SetText($"FPS\n{rate}");
        shownRate = rate;
    }
}
