using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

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

    /// <summary>Whether anybody has asked for it yet; asking this makes none. Stays true when it was destroyed since.</summary>
    public static bool IsInstance() => Run.Of<Statics>().instance is not null;

    /// <summary>True for a manager that ends with its scene.</summary>
    public virtual bool IsDestroy() => false;

    private static T FindOrCreate()
    {
        var world = World.Current;
        var found = world.Find<T>() ?? world.AddRoot("_" + typeof(T).Name).Add<T>();
        if (!found.IsDestroy()) found.Node.Root.SurvivesSceneLoad = true;
        return found;
    }
}
