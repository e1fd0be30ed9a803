using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Engine.Widgets;

/// <summary>Is on or off; a click turns it over. Its mark shows while it is on.</summary>
public class Toggle : Component, ITouched
{
    private bool value;

    public Widget? Mark { get; set; }

    public EventList<Toggle> Changed { get; } = new();

    public bool Value
    {
        get => value;
        set => Set(value);
    }

    public void Set(bool on, bool notify = true)
    {
        if (value == on) return;
        value = on;
        ShowMark();
        if (notify) Changed.Raise(this);
    }

    void ITouched.OnClick() => OnClick();

    protected virtual void OnClick()
    {
        if (Enabled) Set(!value);
    }

    protected internal override void OnCreate() => ShowMark();

    private void ShowMark()
    {
        if (Mark.Alive() is { } mark) mark.Alpha = value ? 1 : 0;
    }
}
