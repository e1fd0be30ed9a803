using Brambello.Bench;

// dotnet run -c Release --project bench
StartBench.Run();
WindowBench.Run(2_000);
WindowBench.Run(20_000);
