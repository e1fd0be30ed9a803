using Brambello.App;
using Brambello.Desktop;
using Brambello.Engine.Assets;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Scripting;
using Brambello.Game.State.Saves;

Arguments? arguments = null;
try
{
    arguments = Arguments.Parse(args);
    if (arguments.Help) Console.WriteLine(Arguments.Usage);
    else Play(arguments);
    return 0;
}
catch (ScriptException e)
{
    Console.Error.WriteLine($"{arguments?.Script}, {e.Message}");
}
catch (Exception e) when (e is ArgumentException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(e.Message);
}
return 1;

static void Play(Arguments arguments)
{
    var script = arguments.Script is { } file ? Script.Parse(File.ReadAllText(file)) : null;
    using var run = new Run().Enter();
    Log.Sink = static entry =>
    {
        if (entry.Level != LogLevel.Info) Console.Error.WriteLine(entry);
    };
    if (arguments.DataFolder is { } folder) Run.Set(new FileRoots { Persistent = folder });
    using var saves = SaveLock.Take();
    if (arguments.Seed is { } seed) Run.Set(new RandomSource(seed));
    var world = new World();
    world.Assets.OpenBuiltIn(Archive.Open(Run.Of<FileRoots>().BuiltIn));
    using var window = arguments.Headless ? null : new GameWindow(world, "Brambello");
    // By hand the game is played in the window's size, by scripts in the design's.
    if (script is null) window?.ReadInput();
    if (arguments.Gallery) StageDemo.Open(world);
    else FirstScene.Start(world);
    if (script is not null) new ScriptHost(world, window).Play(script);
    else if (window is not null) new HandHost(world, window).Play();
}
