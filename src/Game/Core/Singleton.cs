using Brambello.Engine.Hosting;

namespace Brambello.Game.Core;

/// <summary>A manager that the run makes when it is first asked for, and keeps.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    public static T Instance => Run.Of<T>();

    /// <summary>Whether it exists; asking makes none.</summary>
    public static bool IsInstance() => Run.Has<T>();
}
