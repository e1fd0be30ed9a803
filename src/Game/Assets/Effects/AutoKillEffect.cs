using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Core.Pools;

namespace Brambello.Game.Assets.Effects;

/// <summary>Returns its object to the pool, or destroys it, some time after it was shown.</summary>
public class AutoKillEffect : Component
{
    private double begun;

    /// <summary>Seconds of game time.</summary>
    public float mLifeTime = 2;

    protected override double DueIn => SceneWorld.Clock.Until(begun + mLifeTime);

    protected override void OnEnable() => begun = SceneWorld.Clock.Now;

    protected override void OnFrame()
    {
        if (SceneWorld.Clock.Now >= begun + mLifeTime - Clock.Epsilon)
            Node.ReturnOrDestroy();
    }
}

/// <summary>Does the same for the effect of an item.</summary>
public sealed class AutoKillSkillObject : AutoKillEffect;
