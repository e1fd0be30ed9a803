using System.Diagnostics;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Core;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;

namespace Brambello.Bench;

/// <summary>Writing the save files of a player who has been here for a year. Each should take less than 5 ms.</summary>
internal static class StateBench
{
    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("brambello").FullName;
        using var run = new Run().Enter();
        Engine.Hosting.Run.Set(new FileRoots { Persistent = folder });
        _ = new SceneWorld();
        SystemManager.Instance.Initialize();
        var store = CachingManager.Instance;

        Fill(store.GameCache, store.LogsCache);
        var stage = RunningStage();
        store.Initialize();
        Thread.Sleep(300); // what the start does meanwhile
        Fill(store.GameCache, store.LogsCache);

        long first = Stopwatch.GetTimestamp();
        store.WriteGameCaching(true);
        Console.WriteLine($"{"the first write",-50} {Stopwatch.GetElapsedTime(first).TotalMilliseconds,9:0.000} ms");

        Meter.Measure("state and logs", () => store.WriteGameCaching(true));
        Meter.Measure("logs", () => store.LogsCache.Write());
        Meter.Measure("state", () => store.GameCache.Write());
        Meter.Measure("running stage", () => stage.Write());
        Meter.Measure("reading the state", static () => GamePlayFile.Read());

        Directory.Delete(folder, recursive: true);
    }

    private static void Fill(GamePlayFile state, GameLogFile logs)
    {
        for (int i = 0; i < 200; i++)
        {
            state.inventoryCache.items[9000 + i] = new() { itemId = 9000 + i, quantity = i, created = 1_700_000_000 };
            state.inventoryCache.purchases[i] = new() { productId = i, count = 1 };
            state.userCache.tutorialList.Add(i);
        }

        for (int i = 0; i < 50; i++)
            state.friendCache.friends.Add(new() { name = "A friend", friendKey = i });
        for (int i = 0; i < 100; i++)
        {
            logs.newPlays.Add(new() { stageId = 10001, itemUsedCnt = "0.0.0.0.0.0" });
            for (int j = 0; j < 4; j++)
                logs.commons.Add(new CommonLogData { idx = 6, quantity = i, date = 1_700_000_000 });
        }
    }

    private static StageCachingFile RunningStage()
    {
        var stage = new StageCachingFile();
        foreach (var layer in (TileLayer[])[TileLayer.Lowest, TileLayer.Center])
        {
            stage.level.tiles[layer] = [];
            for (int cell = 0; cell < 81; cell++)
                stage.level.tiles[layer][cell] = new ObstacleTileCache { x = cell % 9, y = cell / 9, index = 101 };
        }

        return stage;
    }
}
