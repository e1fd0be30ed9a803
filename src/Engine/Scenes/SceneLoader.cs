using Brambello.Engine.Hosting;
using Brambello.Engine.Templates;

namespace Brambello.Engine.Scenes;

/// <summary>A scene that is being loaded.</summary>
public sealed class SceneLoad(string name)
{
    public string Name => name;

    /// <summary>Whether its objects exist, or there is no such scene.</summary>
    public bool IsDone { get; internal set; }
}

/// <summary>
/// Puts one scene in the place of another. A scene is a template of its name; what stands in its first element becomes the
/// scene's roots, in that order. Roots marked to survive stay through every load.
/// </summary>
public sealed class SceneLoader(SceneWorld world)
{
    private readonly Queue<SceneLoad> waiting = new();

    /// <summary>The scene that was loaded last.</summary>
    public string Current { get; private set; } = "";

    /// <summary>Loads a scene at the end of the frame; until then the present one plays on.</summary>
    public SceneLoad Load(string name)
    {
        var load = new SceneLoad(name);
        waiting.Enqueue(load);
        return load;
    }

    /// <summary>Loads a scene within the call, for the one that a run begins with.</summary>
    public void LoadNow(string name)
    {
        if (world.Templates.Find(name) is not { } scene)
        {
            Log.Error($"There is no scene \"{name}\".");
            return;
        }

        foreach (var root in world.RootList.ToArray())
            if (!root.SurvivesSceneLoad)
                root.DestroyNow();
        Current = name;
        foreach (var element in scene.Root.Children)
            world.Builder.Build(new Template(name, element), name: element["name"] ?? element.Kind);
    }

    internal void EndFrame()
    {
        for (int count = waiting.Count; count > 0; count--)
        {
            var load = waiting.Dequeue();
            LoadNow(load.Name);
            load.IsDone = true;
        }
    }
}
