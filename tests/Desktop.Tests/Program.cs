using Brambello.Desktop.Tests;
using Xunit.MicrosoftTestingPlatform;

// Windows belong to the main thread on some systems: so it serves the tests, which run on others.
var tests = Task.Run(() => TestPlatformTestFramework.RunAsync(args, SelfRegisteredExtensions.AddSelfRegisteredExtensions));
MainThread.ServeUntil(tests);
return await tests;
