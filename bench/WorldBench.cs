using System.Diagnostics;
using Brambello.Desktop;
using Brambello.Engine.Assets;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Scripting;
using Brambello.Engine.Time;
using Brambello.Game.Account;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Tables;
using Brambello.Game.Tools;
using Brambello.Game.WorldMap;

namespace Brambello.Bench;

/// <summary>The lobby with each finished theme and all its animals, in a window of 540 x 960.</summary>
internal static class WorldBench
{
    private const int Changes = 10, SettlingMinutes = 55, FramesInAMinute = 60 * 60;

    public static void Run()
    {
        string data = Directory.CreateTempSubdirectory("brambello").FullName, content = ContentFiles.FindFolder();
        using var run = new Run().Enter();
        Engine.Hosting.Run.Set(new FileRoots { Persistent = data, PackageAssets = content, BuiltIn = content + "/resources" });
        Engine.Hosting.Run.Set<RandomSource>(new(7));
        var world = new SceneWorld();
        world.Assets.OpenBuiltIn(Archive.Open(content + "/resources"));
        using var window = new GameWindow(world, "Measuring");
        TemplateElements.AddTo(world.Builder);
        TutorialManager.Instance.IsOff = true;
        world.Scenes.LoadNow("FirstScene");
        new AccountTerms().SetAgreedTerms(true);
        const string PlayOffline = "tap mLoginButton\nwait 1\ntap btn_no\nwait 1\ntap btn_no";
        Play(world, $"screen 540x960\nuntil mLoginButton\n{PlayOffline}\nuntil btn_stage 30\nwait 1");
        Console.WriteLine(window.DrawsInSoftware ? "Drawn without a graphics card." : "Drawn by a graphics card.");

        var themes = GameTableManager.Instance.GetSortWorldTables()!;
        foreach (var theme in themes)
            Measure(world, window, theme);
        for (int i = 0; i < Changes; i++)
        {
            ShowFinished(world, themes[i % themes.Count]);
            window.Show();
        }

        Console.WriteLine($"{$"memory after {Changes} more changes of theme",-50} {Process.GetCurrentProcess().WorkingSet64 >> 20,9} MB");
        Directory.Delete(data, recursive: true);
    }

    private static void Measure(SceneWorld world, GameWindow window, WorldTable theme)
    {
        ShowFinished(world, theme);
        foreach (int quality in (int[])[2, 0])
        {
            HostSettings.Instance.Quality = quality;
            MeasureWithProcessor($"{theme.path}, drawn at quality {quality}", () =>
            {
                world.Frame(ScriptPlayer.Frame);
                window.Show();
            }, 60);
        }

        Meter.Measure($"{theme.path}, one frame", () => world.Frame(ScriptPlayer.Frame), 2_000);
        CountAllocations(world, $"{theme.path}, its first minutes", minutes: 5);
        CountAllocations(world, $"{theme.path}, after {SettlingMinutes} minutes more", minutes: 5, after: SettlingMinutes);
        Meter.Measure($"{theme.path}, shown anew", () =>
        {
            GameSceneManager.Instance.Start(WorldMapManager.Instance.ShowWorld());
            world.Frame(ScriptPlayer.Frame);
        }, 20);
        MeasureWithProcessor($"{theme.path}, loaded, uploaded and drawn", () =>
        {
            world.Assets.ReleaseModels();
            GameSceneManager.Instance.Start(WorldMapManager.Instance.ShowWorld());
            world.Frame(ScriptPlayer.Frame);
            window.Show();
        }, 10);
        Console.WriteLine($"{"memory",-50} {Process.GetCurrentProcess().WorkingSet64 >> 20,9} MB");
    }

    /// <summary>Processor time tells something also on a busy machine. It counts all threads that draw.</summary>
    private static void MeasureWithProcessor(string name, Action work, int times)
    {
        var took = new List<double>(2 * times);
        Meter.Measure(name, () =>
        {
            var before = Environment.CpuUsage.TotalTime;
            work();
            took.Add((Environment.CpuUsage.TotalTime - before).TotalMilliseconds);
        }, times);
        took.Sort();
        Console.WriteLine($"{"  in processor time",-50} {took[took.Count / 2],9:0.000} ms {took[0],9:0.000} ms");
    }

    /// <summary>A sign, an effect or a sound takes its memory when it is first shown, so a new lobby has a few frames that allocate.</summary>
    private static void CountAllocations(SceneWorld world, string name, int minutes, int after = 0)
    {
        for (int i = 0; i < after * FramesInAMinute; i++)
            Frame();
        long[] bytes = [.. Enumerable.Range(0, minutes * FramesInAMinute).Select(_ => Frame())];
        Console.WriteLine($"{name,-50} {bytes.Count(static each => each > 0),9} of {bytes.Length:N0} frames allocate {bytes.Sum():N0} bytes");

        long Frame()
        {
            DeviceClock.Shared.Jump(TimeSpan.FromSeconds(ScriptPlayer.Frame));
            long before = GC.GetAllocatedBytesForCurrentThread();
            world.Frame(ScriptPlayer.Frame);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    private static void ShowFinished(SceneWorld world, WorldTable theme) =>
        Play(world, $"built {GameTableManager.Instance.GetWorldNaviList(theme.index)[^1].index}\nwait 2");

    private static void Play(SceneWorld world, string script)
    {
        var player = new ScriptPlayer(world) { Shoot = static _ => { }, Say = Console.WriteLine };
        foreach (var _ in player.Play(Script.Parse(script, GameSteps.All)))
        {
            BackgroundWork.Instance.Finish();
            world.Frame(ScriptPlayer.Frame);
        }
    }
}
