using Brambello.Engine.Widgets;

namespace Brambello.Game.Events;

/// <summary>Widgets that all show the same value, such as the labels of a button's several looks.</summary>
internal static class WidgetGroups
{
    public static void SetTexts(this Label[] labels, string text)
    {
        foreach (var label in labels)
            label.SetText(text);
    }

    public static void SetShares(this Slider[] sliders, int reached, int goal)
    {
        foreach (var slider in sliders)
            slider.SetValue(reached >= goal ? 1 : (float)reached / goal);
    }
}
