using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>An anchor that holds in every frame, for containers that move. The game doesn't use it yet.</summary>
public sealed class UICustomAnchor : Anchor
{
    protected override void OnCreate() => RunsOnlyOnce = false;
}
