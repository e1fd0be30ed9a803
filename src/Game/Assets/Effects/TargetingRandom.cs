using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Assets.Effects;

/// <summary>Shows one of several objects: a random one, but always the same. The game doesn't use it yet.</summary>
public sealed class TargetingRandom : Component
{
    public List<Node> mObjects = [];

    protected override void OnEnable()
    {
        if (mObjects.Count > 0)
            mObjects.ShowGroupListObject(new RandomSource(Id).Next(0, mObjects.Count));
    }
}
