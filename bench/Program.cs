using BenchmarkDotNet.Running;
using Brambello.Bench;

// dotnet run -c Release --project bench -- start        from the command to the first screen
// dotnet run -c Release --project bench -- window       drawing in a real window
// dotnet run -c Release --project bench -- turns        frames of a board, and a whole stage
// dotnet run -c Release --project bench -- stage 10003  the same with all windows of that stage
// dotnet run -c Release --project bench -- simulator    one simulated play, and plays on all cores or on a number behind it; for the content builder's
//   own figures set DOTNET_TieredCompilation=0 DOTNET_gcServer=1 DOTNET_GCDynamicAdaptationMode=0, as its project does
// dotnet run -c Release --project bench -- shop         a frame of the main shop
// dotnet run -c Release --project bench -- world        the lobby with each finished theme: frames, showing it, drawing, memory
// dotnet run -c Release --project bench -- state        writing the save files
// dotnet run -c Release --project bench -- server       uploads over a socket, and an idle connection
// dotnet run -c Release --project bench -- social       friends, guilds and rankings among 10,000 accounts
// dotnet run -c Release --project bench -- --filter '*' everything that needs no window, in some minutes
// Three figures behind a name are the median time, the best one and the bytes allocated.
switch (args)
{
    case ["start"]:
        StartBench.Run();
        break;
    case ["stage", var number]:
        StageBench.Run(short.Parse(number));
        break;
    case ["simulator", .. var threads]:
        SimulatorBench.Run(threads is [var count] ? int.Parse(count) : Environment.ProcessorCount);
        break;
    case ["shop"]:
        ShopBench.Run();
        break;
    case ["server"]:
        ServerBench.Run();
        break;
    case ["social"]:
        SocialBench.Run();
        break;
    case ["state"]:
        StateBench.Run();
        break;
    case ["window"]:
        WindowBench.Run(2_000);
        WindowBench.Run(20_000);
        break;
    case ["world"]:
        WorldBench.Run();
        break;
    case ["turns"]:
        TurnBench.Run();
        break;
    default:
        BenchmarkSwitcher.FromAssembly(typeof(StartBench).Assembly).Run(args);
        break;
}
