using Brambello.Engine.Scenes;

namespace Brambello.Game.Assets.Effects;

/// <summary>Keeps its object where another one is. The game doesn't use it yet.</summary>
public sealed class GetBipTranform : Component
{
    public Node? mDummyPos;

    protected override double DueIn => double.PositiveInfinity;

    protected override void OnFrame()
    {
        if (mDummyPos.Alive() is { } target)
            Node.Position = target.Position;
    }
}
