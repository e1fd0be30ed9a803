using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

/// <summary>Shows which part of its content a view covers.</summary>
public sealed class ScrollBar : Slider
{
    private float barSize = 1;

    /// <summary>The covered part of the content, 0 to 1.</summary>
    public float BarSize
    {
        get => barSize;
        set
        {
            barSize = float.IsNaN(value) ? 1 : Math.Clamp(value, 0.05f, 1);
            Show();
        }
    }

    protected override void Show()
    {
        if (Fill.Alive() is not { } bar || Node.Get<Widget>() is not { } track)
            return;

        float length = Vertical ? track.Height : track.Width, free = length * (1 - barSize);
        if (Vertical)
        {
            bar.Height = length * barSize;
            bar.Node.LocalPosition = new(0, free * (0.5f - Value), 0);
        }
        else
        {
            bar.Width = length * barSize;
            bar.Node.LocalPosition = new(free * (Value - 0.5f), 0, 0);
        }
    }
}
