using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Assets.Effects;

/// <summary>Shows one of several looks: any, but always the same for one object.</summary>
public sealed class TargetingRandom : Component
{
    public List<Node> mObjects = [];

    protected override void OnEnable()
    {
        if (mObjects.Count > 0) mObjects.ShowGroupListObject(new RandomSource(Id).Next(0, mObjects.Count));
    }
}
