using Brambello.Game.Core.Pools;

namespace Brambello.Game.Assets.Effects;

/// <summary>A pool of one effect.</summary>
public sealed class EffectPool : ObjectPoolBase
{
    public int EffectIndex { get; private set; }

    /// <summary>Returns false when the effect has no template; such a pool hands out nothing.</summary>
    public bool Initialize(int size, int effectIndex)
    {
        EffectIndex = effectIndex;
        var template = EffectManager.Instance.GetResource(effectIndex);
        return Initialize(size, template is null ? null : parent => SceneObjectFactory.CreateObejct(template, parent));
    }
}
