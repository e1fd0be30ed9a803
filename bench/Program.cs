using BenchmarkDotNet.Running;

// dotnet run -c Release --project bench -- --filter '*Table*'
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
