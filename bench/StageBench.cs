using System.Diagnostics;
using Brambello.Engine.Assets;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Flow;
using Brambello.Game.Stage;
using Brambello.Game.Tools;

namespace Brambello.Bench;

/// <summary>A stage with all its windows, from the game's own content: a frame at rest, the frames of its moves, and what its windows take to open.</summary>
internal static class StageBench
{
    private const double FrameTime = 1 / 60.0;

    /// <summary>Plays it three times; the last one counts, when the runtime has compiled all of it.</summary>
    public static void Run(short stage)
    {
        for (int i = 0; i < 3; i++)
            RunOnce(stage);
    }

    private static void RunOnce(short stage)
    {
        string data = Directory.CreateTempSubdirectory("brambello").FullName, content = ContentFiles.FindFolder();
        using var run = new Run().Enter();
        Engine.Hosting.Run.Set(new FileRoots { Persistent = data, PackageAssets = content, BuiltIn = content + "/resources" });
        Engine.Hosting.Run.Set<RandomSource>(new(7));
        var world = new SceneWorld();
        world.Assets.OpenBuiltIn(Archive.Open(content + "/resources"));
        TemplateElements.AddTo(world.Builder);
        world.Scenes.LoadNow("KickStartScene");
        world.Find<PuzzleKickStart>()!.Choose(stage);
        while (PuzzleStageManager.Instance.CurrentStageState != StageState.Started)
            world.Frame(FrameTime); // files are opened meanwhile
        for (int i = 0; i < 600; i++)
            world.Frame(FrameTime);

        Meter.Measure("stage at rest, one frame", () => world.Frame(FrameTime), 20_000);
        PlayMoves(world);
        Console.WriteLine($"{"memory",-50} {Process.GetCurrentProcess().WorkingSet64 >> 20,9} MB, {GC.GetTotalMemory(true) >> 20} MB of them objects");
        OpenWindows(world);
        Directory.Delete(data, recursive: true);
    }

    /// <summary>Makes the best moves until the stage is over.</summary>
    private static void PlayMoves(SceneWorld world)
    {
        var stage = PuzzleStageManager.Instance;
        var took = new List<double>();
        while (stage.CurrentStageState == StageState.Started && took.Count < 20_000)
        {
            if (stage.CurrentPhaseBoard is { CurrentlyHandleInput: true } board)
                board.SimulatorInput();
            long start = Stopwatch.GetTimestamp();
            world.Frame(FrameTime);
            took.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        took.Sort();
        Console.WriteLine($"{"stage in play, one frame",-50} {took[took.Count / 2],9:0.000} ms, "
            + $"99 of 100 below {took[took.Count * 99 / 100]:0.000} ms, the longest {took[^1]:0.000} ms");
    }

    private static void OpenWindows(SceneWorld world)
    {
        foreach (string name in (string[])["UIWindowStageScreen", "UIWindowStageReady", "UIWindowGameResultNormal", "UIWindowLobby"])
            Meter.Measure($"{name}, loaded and built", () =>
            {
                var template = world.Templates.Read(name, world.Assets.Text(AssetKind.Template, name)!)!;
                world.Builder.Build(template).DestroyNow();
            }, 200);
    }
}
