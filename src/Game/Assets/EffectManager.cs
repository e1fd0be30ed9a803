using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Core;

namespace Brambello.Game.Assets;

/// <summary>Hands out the effects of the effect table.</summary>
public sealed class EffectManager : MonoSingleton<EffectManager>
{
    public void Initialize() { }

    /// <summary>Null when there is no such effect.</summary>
    public Node? GetPoolOrInstanceObject(int effectIndex) => null;

    /// <summary>Loads what every stage shows, one effect a frame.</summary>
    public IEnumerator<Wait> PreLoadingEffectInStage()
    {
        yield break;
    }

    /// <summary>Forgets all effects: their scene ends.</summary>
    public void Clear() { }
}
