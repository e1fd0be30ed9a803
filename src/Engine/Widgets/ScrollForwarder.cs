using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Engine.Widgets;

/// <summary>Hands the drags on one object of a list to the scroll view around it.</summary>
public class ScrollForwarder : Component, ITouched
{
    /// <summary>The nearest one above when none is set.</summary>
    public ScrollView? ScrollView { get; set; }

    protected ScrollView? View => ScrollView.Alive() ?? (ScrollView = Node.GetAbove<ScrollView>());

    void ITouched.OnPress(bool pressed) => OnPress(pressed);

    void ITouched.OnDrag(Vector2 delta) => OnDrag(delta);

    void ITouched.OnScroll(float steps) => OnScroll(steps);

    protected virtual void OnPress(bool pressed) => View?.Press(pressed);

    protected virtual void OnDrag(Vector2 delta) => View?.Drag(delta);

    protected virtual void OnScroll(float steps) => View?.Scroll(steps);
}
