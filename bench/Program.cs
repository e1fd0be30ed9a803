using BenchmarkDotNet.Running;
using Brambello.Bench;

// README.md tells what each name measures.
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
