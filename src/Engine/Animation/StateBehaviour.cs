using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Animation;

/// <summary>Follows some states of the animator on its object. The old state is left before the new one is entered; hiding the object leaves it too.</summary>
public abstract class StateBehaviour : Component
{
    /// <summary>The names of the states that it belongs to.</summary>
    public string[] States { get; set; } = [];

    protected internal virtual void OnStateEnter() { }

    /// <summary>Runs in every frame of the state. The time is 1 when the clip has played once, and goes on from there.</summary>
    protected internal virtual void OnStateUpdate(double time) { }

    protected internal virtual void OnStateExit() { }

    protected internal sealed override void OnCreate() => Get<Animator>()?.Behaviours.Add(this);
}

/// <summary>The behaviours of one animator. An error in one is logged and does not stop the animator.</summary>
internal sealed class StateBehaviours
{
    private readonly List<StateBehaviour> all = [];

    public void Add(StateBehaviour behaviour) => all.Add(behaviour);

    public void Enter(AnimatorState? state) => Tell(state, 0, static (behaviour, _) => behaviour.OnStateEnter());

    public void Update(AnimatorState? state, double time) => Tell(state, time, static (behaviour, time) => behaviour.OnStateUpdate(time));

    public void Exit(AnimatorState? state) => Tell(state, 0, static (behaviour, _) => behaviour.OnStateExit());

    private void Tell(AnimatorState? state, double time, Action<StateBehaviour, double> step)
    {
        if (state is null)
            return;

        for (int i = 0; i < all.Count; i++)
        {
            if (all[i] is not { Enabled: true, Destroyed: false } behaviour || Array.IndexOf(behaviour.States, state.Name) < 0)
                continue;

            try
            {
                step(behaviour, time);
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }
}
