using Brambello.Engine.Scenes;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A number on a button, for a handler that reads it there instead of taking it as <c>click="OnTab(2)"</c>. The game doesn't use it yet.</summary>
public sealed class UIButtonMethodArg : Component
{
    public int mInt;
}
