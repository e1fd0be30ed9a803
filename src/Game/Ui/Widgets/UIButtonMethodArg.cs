using Brambello.Engine.Scenes;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A number on a button, for a handler that reads it from the button instead of taking it as <c>click="OnTab(2)"</c>.</summary>
public sealed class UIButtonMethodArg : Component
{
    public int mInt;
}
