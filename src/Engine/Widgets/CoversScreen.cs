using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

/// <summary>Enlarges its object so that the widget there fills the screen, whatever shape the window has. The widget keeps its own shape.</summary>
public sealed class CoversScreen : Component
{
    /// <summary>A little more than the screen, or its outermost pixels would let through what lies behind.</summary>
    private const float Margin = 4;

    protected internal override double DueIn => double.PositiveInfinity;

    protected internal override void OnEnable() => Fit();

    protected internal override void OnFrame()
    {
        if (SceneWorld.Screen.Resized)
            Fit();
    }

    private void Fit()
    {
        if (Get<Widget>() is not { } widget)
            return;
        var needed = (SceneWorld.Screen.Visible + new Vector2(Margin)) / widget.Size;
        Node.LocalScale = new(Math.Max(1, Math.Max(needed.X, needed.Y)));
    }
}
