using System.Globalization;
using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Core.Pools;
using Brambello.Game.Tables;

namespace Brambello.Game.Assets.Effects;

/// <summary>
/// Plays the effects of the effect table. An effect comes from its pool if it has one, else it is made; it plays its sound, and ends by itself after
/// its row's lifetime.
/// </summary>
public sealed class EffectManager : MonoSingleton<EffectManager>
{
    private const int MatchingLocked = 119034, ExplosionDark = 119036;

    /// <summary>The parent of effects while a board is played; destroyed with the board.</summary>
    private Node? mFxPools;

    public Dictionary<int, EffectPool> mEffectPool { get; set; } = [];

    /// <summary>The parent of effects that aren't given one.</summary>
    private Node Root => mFxPools.Alive() ?? Node;

    public void Initialize() { }

    /// <summary>From now on effects lie below this object, as long as it lives.</summary>
    public void RegistFxFools(Node? fxPools) => mFxPools = fxPools;

    /// <summary>Makes a pool as large as the effect's row says.</summary>
    public void AddPool(int resource, Node? parent) => AddPool(parent, FindRow(resource)?.poolCount ?? 0, resource);

    /// <summary>An effect has one pool: a second call changes nothing.</summary>
    public void AddPool(Node? parent, int poolCount, int resource)
    {
        if (poolCount <= 0 || GetPool(resource) is not null)
            return;

        var pool = (parent.Alive() ?? Root).AddChild(resource.ToString(CultureInfo.InvariantCulture)).Add<EffectPool>();
        pool.Initialize(poolCount, resource);
        mEffectPool[resource] = pool;
    }

    public EffectPool? GetPool(int effectIndex) => mEffectPool.GetValueOrDefault(effectIndex).Alive();

    /// <summary>Plays an effect. One from a pool stays below its pool, whatever the parent. Returns null when there is no such effect.</summary>
    /// <param name="sounds">False when the caller plays its sound.</param>
    public Node? GetPoolOrInstanceObject(int effectIndex, Node? parent = null, Vector3? position = null, bool sounds = true)
    {
        var effect = GetPool(effectIndex) is { } pool ? pool.GetObject() : CreateInstance(effectIndex, parent.Alive() ?? Root);
        SetOption(effect, effectIndex, sounds);
        if (effect is not null && position is { } place)
            effect.LocalPosition = place;
        return effect;
    }

    public Node? GetMatchingLockedPool() => GetPoolOrInstanceObject(MatchingLocked);

    public Node? GetExplosionDarkPool() => GetPoolOrInstanceObject(ExplosionDark);

    /// <summary>Makes an effect that belongs to no pool.</summary>
    public Node? CreateInstance(int effectIndex, Node? parent) =>
        FindRow(effectIndex) is { } row ? SceneObjectFactory.CreateObject(PathOf(row), row.bundle == 1, parent.Alive() ?? Node) : null;

    /// <summary>Plays the sound of an effect, and ends the effect after its lifetime.</summary>
    public void SetOption(Node? effectObject, int effectIndex, bool sounds = true)
    {
        if (effectObject.Gone() || FindRow(effectIndex) is not { } row)
            return;

        if (sounds && row.fxSound > 0)
            SoundManager.Instance.PlaySound(row.fxSound);
        if (row.lifeTime > 0)
            effectObject.GetOrAdd<AutoKillPooled>().Restart(row.lifeTime);
    }

    public Template? GetResource(int effectIndex) =>
        FindRow(effectIndex) is { } row ? ResourcesManager.LoadCache<Template>(PathOf(row), row.bundle == 1) : null;

    /// <summary>Loads what a stage needs, one effect a frame.</summary>
    public IEnumerator<Wait> PreLoadingEffectInStage() => PreLoadingEffect(GameTableManager.Instance.mPreStageLoading);

    public IEnumerator<Wait> PreLoadingEffect(IReadOnlyList<int> preLoadData)
    {
        for (int i = 0; i < preLoadData.Count; i++)
        {
            GetResource(preLoadData[i]);
            yield return Wait.Frame;
        }

        yield return Wait.Frame;
    }

    /// <summary>Makes the effect of an item, in its own size whatever the parent's scale.</summary>
    public static Node? CreateSkillEffectTemplate(int index, Node? parent)
    {
        if (GameTableManager.GetNullableData<SkillDirectingTable>(index) is not { } row)
            return null;

        var template = ResourcesManager.Load<Template>("characters/" + row.resourcePath, bundle: false);
        if (SceneObjectFactory.CreateObejct(template, parent.Alive() ?? Instance.Node) is not { } made)
            return null;

        made.Name = index.ToString(CultureInfo.InvariantCulture);
        made.LocalScale = new(1 / made.WorldScale.X);
        made.Active = true;
        return made;
    }

    /// <summary>Returns every pooled effect to its pool.</summary>
    public void EffectPoolReset()
    {
        foreach (var pool in mEffectPool.Values)
            pool.Alive()?.Reset();
    }

    /// <summary>A new scene begins without pools.</summary>
    public void Clear()
    {
        foreach (var pool in mEffectPool.Values)
            pool.Alive()?.Clear(removeTemplate: true);
        mEffectPool.Clear();
    }

    private static EffectTable? FindRow(int index) => index == 0 ? null : GameTableManager.GetNullableData<EffectTable>(index);

    private static string PathOf(EffectTable row) => $"{ResourceUtils.EFFECT_TEMPLATES_DIR}/{row.fxResource}";
}
