using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Game.Core;

/// <summary>A manager that lives on an object of its own: the one the scene already holds, or one made when it is first asked for.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>, new()
{
    private sealed class Statics
    {
        public T? instance;
    }

    public static T Instance
    {
        get
        {
            var ours = Run.Of<Statics>();
            return ours.instance.Gone() ? ours.instance = FindOrCreate() : ours.instance;
        }
    }

    /// <summary>Whether it was ever made; asking makes none. It stays true after the manager was destroyed.</summary>
    public static bool IsInstance() => Run.Of<Statics>().instance is not null;

    /// <summary>Returns true for a manager that ends with its scene.</summary>
    public virtual bool IsDestroy() => false;

    /// <summary>Runs the action after so many seconds of game time; without a delay, at once.</summary>
    public void DelayAction(double delay, Action? action) => After(delay, delay, action);

    /// <summary>Runs the action when the wait is over.</summary>
    public void DelayAction(Wait wait, Action? action)
    {
        if (action is not null)
            Start(CallAfter(wait, action));
    }

    /// <summary>Runs the action after so many seconds of real time, however fast the game runs.</summary>
    public void RealTimeDelayAction(double delay, Action? action) => After(delay, Wait.Real(delay), action);

    /// <summary>Runs the action when the condition holds.</summary>
    public void RealTimeDelayAction(Func<bool> condition, Action? action) => DelayAction(Wait.Until(condition), action);

    private void After(double delay, Wait wait, Action? action)
    {
        if (Math.Abs(delay) < 1e-6)
            action?.Invoke();
        else
            DelayAction(wait, action);
    }

    private static IEnumerator<Wait> CallAfter(Wait wait, Action action)
    {
        yield return wait;
        action();
    }

    private static T FindOrCreate()
    {
        var world = SceneWorld.Current;
        var found = world.Find<T>() ?? world.AddRoot("_" + typeof(T).Name).Add<T>();
        if (!found.IsDestroy())
            found.Node.Root.SurvivesSceneLoad = true;
        return found;
    }
}
