using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Engine.Widgets;

/// <summary>One replaceable click handler on an object.</summary>
public sealed class ClickListener : Component, ITouched
{
    public Action<Node>? Clicked { get; set; }

    void ITouched.OnClick() => Clicked?.Invoke(Node);

    public static ClickListener On(Node node) => node.GetOrAdd<ClickListener>();
}
