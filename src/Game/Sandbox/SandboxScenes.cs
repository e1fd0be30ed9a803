using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Tables;
using Brambello.Game.Tools;

namespace Brambello.Game.Sandbox;

/// <summary>The sandbox's two scenes, which its buttons name by number.</summary>
public static class SandboxScenes
{
    public const string Title = "SandboxTitleScene", Planet = "SandboxPlanetScene";

    /// <summary>The tag of the planet's object that carries the world manager and the tool panel.</summary>
    public const string ManagerTag = "GameManager";

    /// <summary>The game itself never loads these.</summary>
    public static void LoadTables()
    {
        GameTableManager.Instance.AddTableFromResources<TableAnimal_Set>("sandbox_animal.csv");
        GameTableManager.Instance.AddTableFromResources<TableTimeline_Set>("sandbox_timeline.csv");
    }

    public static SceneLoad? Load(SceneWorld world, int buildIndex)
    {
        string[] scenes = [Title, Planet];
        if (scenes.ElementAtOrDefault(buildIndex) is { } scene)
            return world.Scenes.Load(scene);
        Log.Error($"The sandbox has no scene number {buildIndex}.");
        return null;
    }
}

/// <summary>Shows the title once everything that the sandbox needs is loaded.</summary>
public sealed class SandboxTitleScene : Component
{
    protected override void OnFirstFrame() => Start(Open());

    private IEnumerator<Wait> Open()
    {
        if (!ToolContent.IsLoaded)
            yield return Wait.For(ToolContent.LoadWithFontsAndSounds());
        SandboxScenes.LoadTables();
        SceneWorld.Builder.Build("sandbox_title");
    }
}

/// <summary>Sets the planet up when all its parts stand.</summary>
public sealed class SandboxPlanetScene : Component
{
    public Brambel_WorldManager Manager = null!;

    protected override void OnFirstFrame() => Manager.SetupStage();
}
