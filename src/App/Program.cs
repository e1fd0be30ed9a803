using System.Runtime;
using Brambello.App;
using Brambello.Desktop;
using Brambello.Engine.Assets;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Engine.Scripting;
using Brambello.Engine.Text;
using Brambello.Engine.Time;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.State.Saves;
using Brambello.Game.Tools;
using Brambello.Game.Tools.Simulator;

Arguments? arguments = null;
try
{
    arguments = Arguments.Parse(args);
    if (arguments.Help)
        Console.WriteLine(Arguments.Usage);
    else
        Play(arguments);
    return 0;
}
catch (ScriptException e)
{
    Tell($"{arguments?.Script}, {e.Message}");
}
// A wrong option is an ArgumentException, too. An index out of range is a fault of the game's, which nobody foresaw.
catch (Exception e) when (e is (ArgumentException and not ArgumentOutOfRangeException) or IOException or InvalidDataException or UnauthorizedAccessException)
{
    Tell(e.Message);
}
catch (Exception e)
{
    // Nobody foresaw it, so whoever reads this needs all of it.
    Tell($"The game has failed. {e}");
}

return 1;

static void Tell(string reason)
{
    Log.Print(reason);

    // A published game that was started by a double click on Windows has nowhere to print to.
    if (Console.OpenStandardError() == Stream.Null)
        GameWindow.Alert(reason);
}

static void Play(Arguments arguments)
{
    var script = arguments.Script is { } file ? Script.Parse(File.ReadAllText(file), GameSteps.All) : null;
    using var run = new Run().Enter();
    Log.Sink = static entry =>
    {
        // What is logged after the game has failed only follows from that, and the player is told the reason below.
        if (entry.Level != LogLevel.Info && HostSettings.Instance.Failure is null)
            Log.Print(entry);
    };
    using var trial = arguments.IsTool ? new TrialFolder() : null;
    Run.Set(ChooseFolders(arguments, trial));
    if (arguments.Date is { } date)
    {
        DeviceClock.Shared.SetDate(date);
    }

    if (arguments.ServePort is { } port)
    {
        ServerChoice.Serve(arguments, port);
        return;
    }

    using var saves = SaveLock.Take();
    CompileAhead("window");
    using var settings = new SettingsStore(Run.Of<FileRoots>().Persistent + "/settings.json");
    Run.Set(settings);
    if (arguments.Seed is { } seed)
        Run.Set(new RandomSource(seed));
    using var server = new ServerChoice(arguments);
    Task.Run(Font.WarmUp); // while the window opens
    var world = new SceneWorld();
    world.Assets.OpenBuiltIn(Archive.Open(Run.Of<FileRoots>().BuiltIn));
    using var window = arguments.Headless ? null : new GameWindow(world, "Brambello");
    if (world.Assets.Sprite("bramble_idle") is { } icon)
        window?.SetIcon(icon);
    // By hand the game is played in the window's size, by scripts in the design's.
    if (script is null)
        window?.ReadInput();
    // A script's screenshots are to be the same on every machine.
    HostSettings.Instance.DrawsInSoftware = script is null && window is { DrawsInSoftware: true };
    // Where the law wants consent, a popup would cover the login and stop every script.
    if (script is not null)
        PlatformServices.Instance.Locale = new DesktopLocale { FixedCountry = "US" };
    TemplateElements.AddTo(world.Builder);
    TutorialManager.Instance.IsOff = arguments.NoTutorials || arguments.IsTool;
    world.Scenes.LoadNow(arguments.ToolScene ?? "FirstScene");
    if (arguments.Stage is { } stage)
        world.Find<PuzzleKickStart>()!.Choose(stage);
    server.Connect();
    if (window is null)
        StartServer();
    else
        window.FirstShown += StartServer;
    if (arguments.Gallery)
        Gallery.Open(world);
    try
    {
        if (script is not null)
            new ScriptHost(world, window).Play(script);
        else if (window is not null)
            new HandHost(world, window).Play();
        else
            new SimulatorHost(world).Play();
    }
    catch (Exception e) when (e is not ScriptException)
    {
        // The game reports an end that no pause came before as a crash.
        world.Quit();
        throw;
    }

    if (HostSettings.Instance.Failure is { } reason)
        throw new IOException(reason);
    if (arguments.Simulator && PuzzleSimulator.Instance.HasFailed)
        throw new InvalidDataException("The simulator has met errors, see above.");

    void StartServer()
    {
        CompileAhead("game");
        server.StartOwn();
    }
}

// The runtime notes which code each step of a start needs, and compiles it on another core at the next one.
static void CompileAhead(string step)
{
    ProfileOptimization.SetProfileRoot(Run.Of<FileRoots>().Persistent);
    ProfileOptimization.StartProfile(step + ".profile");
}

static FileRoots ChooseFolders(Arguments arguments, TrialFolder? trial)
{
    var usual = new FileRoots();
    string folder = trial?.Name ?? arguments.DataFolder ?? usual.Persistent;

    // The device's id is the player's password, and saves follow one server: a joined one gets both of its own.
    if (arguments.Server is { } joined)
        folder += $"/joined/{joined.Socket.IdnHost.Replace(':', '-')}_{joined.Socket.Port}";
    PrivateFolder.Create(folder);
    return new() { Persistent = folder, AppData = arguments.DataFolder is { } chosen ? chosen + "/app" : usual.AppData };
}
