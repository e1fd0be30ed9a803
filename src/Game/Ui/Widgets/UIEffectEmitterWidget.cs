using Brambello.Engine.Drawing;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Gives the effect on its object a place among the widgets of a window; without an effect the object hides. The game doesn't use it yet.</summary>
public sealed class UIEffectEmitterWidget : EffectWidget
{
    protected override void OnCreate()
    {
        if (Get<Renderer>() is null)
            Node.Active = false;
    }
}
