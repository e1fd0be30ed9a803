using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A widget with one colour for each state of a toggle.</summary>
public sealed class TargetWidget
{
    public Widget? mWidget;
    public Color mDefaultColor = Color.White, mActiveColor = Color.Black;
}

/// <summary>A toggle that colours other widgets when it is told to.</summary>
public class UICustomToggle : Toggle
{
    private readonly List<TargetWidget> mWidgetList = [];

    /// <summary>The colour of the widgets while the toggle is on.</summary>
    public Color mGlobalColor = Color.White;

    /// <summary>The widgets that a template gives it.</summary>
    public List<Widget> mWidgets = [];

    /// <summary>The game doesn't use it yet.</summary>
    public void Set(bool state)
    {
        foreach (var target in mWidgetList)
            if (target.mWidget.Alive() is { } widget)
                widget.Color = state ? target.mActiveColor : target.mDefaultColor;
    }

    /// <summary>Colours these from now on; the colours that they have now are those of the state off.</summary>
    public void ReplaceWidget(IEnumerable<Widget> widgets)
    {
        mWidgetList.Clear();
        foreach (var widget in widgets)
            mWidgetList.Add(new() { mWidget = widget, mDefaultColor = widget.Color, mActiveColor = mGlobalColor });
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ReplaceWidget(mWidgets);
    }
}
