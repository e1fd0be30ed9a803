using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby;

/// <summary>An amount in the goods bar, which counts from the number that it shows to a new one.</summary>
internal sealed class GoodsCounter(Label? label, int? sound = null)
{
    private long? shown;

    public void Show(long amount)
    {
        if (amount == shown)
            return;
        shown = amount;
        label.SetText(UIUtils.GetCountComma(amount));
    }

    /// <summary>Counts in real time, since a stage may stand still behind the bar.</summary>
    public IEnumerator<Wait> CountTo(long end)
    {
        long start = shown ?? 0, difference = end - start;
        if (difference != 0 && label is { Node.Shown: true })
        {
            if (sound is { } id)
                SoundManager.Instance.PlaySound(id);
            var clock = label.SceneWorld.Clock;
            double begun = clock.RealNow, duration = Duration(difference);
            for (double time = 0; time < duration - Clock.Epsilon; time = clock.RealNow - begun)
            {
                Show(start + (long)Math.Floor((time + Clock.Epsilon) / duration * difference));
                yield return Wait.Frame;
            }
        }

        Show(end);
    }

    private static double Duration(long difference) => Math.Abs(difference) switch
    {
        < 10 => 0.15,
        < 100 => 0.25,
        _ => 0.3,
    };
}
