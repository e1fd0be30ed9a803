using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Engine.Widgets;

/// <summary>A switch that is on or off; a click flips it. Its mark shows while it is on.</summary>
public class Toggle : Component, ITouched
{
    private bool value;

    /// <summary>The toggle whose <see cref="Changed"/> is being raised.</summary>
    public static Toggle? Current => SceneWorld.Current.Touches.CurrentToggle;

    public Widget? Mark { get; set; }

    /// <summary>Of a window's toggles with the same group at most one is on, and a click can't turn that one off. 0 is no group.</summary>
    public int Group { get; set; }

    public EventList<Toggle> Changed { get; } = new();

    public bool Value
    {
        get => value;
        set => Set(value);
    }

    /// <summary>The toggle of its group that is on.</summary>
    public Toggle? ActiveOfGroup => GroupMembers().Find(static member => member.value);

    /// <summary>Turns it on or off. A toggle of its group that this turns off raises its event first.</summary>
    public void Set(bool on, bool notify = true)
    {
        if (value == on)
            return;

        if (on)
            ActiveOfGroup?.Set(on: false, notify);
        value = on;
        ShowMark();
        if (notify)
            Tell();
    }

    /// <summary>Turns its whole group off and tells nobody.</summary>
    public void ClearGroup() => ActiveOfGroup?.Set(on: false, notify: false);

    void ITouched.OnClick() => OnClick();

    protected virtual void OnClick()
    {
        if (Enabled)
            Set(Group != 0 || !value);
    }

    protected internal override void OnCreate() => ShowMark();

    private List<Toggle> GroupMembers()
    {
        if (Group == 0)
            return [];

        var window = Node.Root;
        for (var above = Node; above is not null; above = above.Parent)
            if (above.Get<Panel>() is not null)
                window = above;
        return window.GetAllBelow<Toggle>(hiddenToo: true).FindAll(other => other.Group == Group);
    }

    private void Tell()
    {
        var touches = SceneWorld.Touches;
        var outer = touches.CurrentToggle;
        touches.CurrentToggle = this;
        Changed.Raise(this);
        touches.CurrentToggle = outer;
    }

    private void ShowMark()
    {
        if (Mark.Alive() is { } mark)
            mark.Alpha = value ? 1 : 0;
    }
}
