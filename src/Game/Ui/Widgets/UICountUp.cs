using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A number that counts up from 0 when it is shown, in real time: behind its window a stage may stand still.</summary>
public sealed class UICountUp : Component
{
    private long target;

    public Label? mLabel;
    public float mDelay, mSeconds = 0.9f;

    public void Show(long number)
    {
        target = number;
        Restart();
    }

    protected override void OnEnable() => Restart();

    private void Restart()
    {
        StopAll();
        ShowPart(0);
        if (Node.Shown)
            Start(Count());
    }

    private IEnumerator<Wait> Count()
    {
        yield return Wait.Real(mDelay);
        double begun = SceneWorld.Clock.RealNow;
        for (double part = 0; part < 1; part = (SceneWorld.Clock.RealNow - begun) / mSeconds)
        {
            ShowPart(part);
            yield return Wait.Frame;
        }

        ShowPart(1);
    }

    private void ShowPart(double part) => mLabel.SetText(UIUtils.GetCountComma((long)(target * part)));
}
