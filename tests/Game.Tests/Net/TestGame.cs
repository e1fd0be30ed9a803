using System.Runtime.CompilerServices;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Engine.Scripting;
using Brambello.Game.Account;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Time;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;
using Brambello.Game.Tools;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.Net;

/// <summary>
/// A device with the game on it: all tables, windows and managers, but no scenes, so nothing opens by itself.
/// Each of its methods makes it the game that every <c>Instance</c> belongs to.
/// </summary>
public sealed class TestGame(TestServer server, TimeProvider clock) : IDisposable
{
    /// <summary>A test needs no file to survive a power cut, and waiting for that is slow.</summary>
    public class QuickDisk : SaveDisk
    {
        protected override void Replace(string path, ReadOnlySpan<byte> bytes, bool survivesPowerCut, string? keptAs) =>
            base.Replace(path, bytes, survivesPowerCut: false, keptAs);
    }

    /// <summary>The settings outlast a restart, as their file would.</summary>
    private readonly SettingsStore settings = new();
    private Run? run;

    /// <summary>Written with "/" on Windows, too, as the game writes it.</summary>
    public string Folder { get; } = Directory.CreateTempSubdirectory("brambello").FullName.Replace('\\', '/');

    public SceneWorld SceneWorld { get; private set; } = null!;

    /// <summary>Its latest connection.</summary>
    public TestLink Link { get; private set; } = null!;

    /// <summary>The account of its last login.</summary>
    public long Key { get; private set; }

    private static bool HasScenes => GameSceneManager.IsInstance() && GameSceneManager.Instance.GetCurSceneType() != GameSceneType.None;

    public TestGame Enter()
    {
        run!.Enter();
        return this;
    }

    /// <summary>Starts the game, logged out. If it ran before, that was its end: nobody told it.</summary>
    public TestGame Start(SaveDisk? disk = null)
    {
        BeginRun(disk);
        SceneWorld.Build("root", null, static root =>
        {
            var camera = root.AddChild("camera").Add<Camera>();
            root.Add<UIRootDontDestory>().mUIMainCamera = camera;
        });
        Run.Set(GameConfiguration.Load());
        server.Attach(link => Link = link);
        SystemManager.Instance.Initialize();
        TutorialManager.Instance.IsOff = true;
        UIManager.Instance.Initialize();
        LocailManager.Instance.Initialize();
        foreach (object? _ in GameTableManager.Instance.LoadResourcesTables())
        {
        }

        Fix(GameTableManager.Instance.AccountConf!);
        Fix(server.Core.Content.AccountConf);
        CachingManager.Instance.Initialize();
        GameAccountManager.Instance.Initialize();
        TimeManager.Instance.StartTime();
        foreach (string archive in Directory.EnumerateFiles(Run.Of<FileRoots>().PackageAssets + "/assetbundles").Where(static file => !file.EndsWith(".txt")))
            AssetBundleManager.Instance.LoadFileAssetBundle(Path.GetFileName(archive));
        foreach (object? _ in GameTableManager.Instance.LoadBundleTables())
        {
        }

        Fix(GameTableManager.Instance.ContentsConf!);
        Fix(server.Core.Content.ContentsConf);
        CachingManager.Instance.ExpireDataInitialize();
        Seconds(0.1);
        return this;
    }

    /// <summary>What the tests count with, whatever the shipped game gives to a new player.</summary>
    private static void Fix(AccountConfiguration start)
    {
        (start.heartInit, start.goldInit, start.diaInit) = (5, 500, 50);
        (start.itemIdInit, start.itemCountInit) = ([9010, 9011, 9012, 9020, 9021, 9022, 3001], [2, 2, 2, 2, 2, 2, 1]);
    }

    /// <summary>The same for hearts, for the price of a name, and for what the events ask.</summary>
    private static void Fix(ContentsConfiguration rules)
    {
        (rules.heartMax, rules.heartRegen, rules.nameChangeCost, rules.nameChangeFreeCount) = (5, 1800, [6, 30], 1);
        (rules.eRouletteRequire, rules.eMarbleRequire, rules.eCapsuleRequire) = ([3, 6, 10], [2, 5, 10], [1, 3, 5]);
    }

    /// <summary>Starts it as a player does, with its scenes and tutorials.</summary>
    public void StartWholeGame(int seed, SaveDisk? disk = null)
    {
        BeginRun(disk);
        Run.Set(new RandomSource(seed));
        SceneWorld.Scenes.LoadNow("FirstScene");
        server.Attach(link => Link = link);
    }

    private void BeginRun(SaveDisk? disk)
    {
        Kill();
        run = new Run().Enter();
        Run.Set(new FileRoots { Persistent = Folder });
        Run.Set(clock);
        Run.Set(new RandomSource(seed: 1));
        Run.Set(settings);
        Run.Set(disk ?? new QuickDisk());
        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.Language, "en");
        SceneWorld = new();
        SceneWorld.Assets.OpenBuiltIn(Archive.Open(Run.Of<FileRoots>().BuiltIn));
        TemplateElements.AddTo(SceneWorld.Builder);
    }

    /// <summary>Presses login and plays until that has ended.</summary>
    public AuthErrorCode LogIn() => Await<AuthErrorCode>(done => GameAccountManager.Instance.OnAccountLogin(code =>
    {
        if (code == AuthErrorCode.SUCCESS)
            Key = GameAccountManager.Instance.GetUserKey();
        done(code);
    }));

    /// <summary>Saves and uploads, as the lobby does when it opens.</summary>
    public void Upload()
    {
        Enter();
        var upload = WebManager.Instance.Start(CachingManager.Instance.Sync.RequestWriteCacheWithUpload());
        Until(() => upload.Ended);
        Seconds(0.6);
    }

    /// <summary>Sends a request and plays until it is answered, and on until the same one would be no repeat.</summary>
    public RSCallBackData Ask(Action<WebManager, Action<RSCallBackData>> request) => Await<RSCallBackData>(done => request(WebManager.Instance, done));

    /// <summary>Begins something that ends in a callback, and plays until that has run.</summary>
    public T Await<T>(Action<Action<T>> begin)
    {
        Enter();
        List<T> answers = [];
        begin(answers.Add);
        Until(() => answers.Count > 0);
        Seconds(0.6);
        return Assert.Single(answers);
    }

    /// <summary>Plays script steps, such as "tap mAllReceiveEnable".</summary>
    public void Play(string script)
    {
        Enter();
        var player = new ScriptPlayer(SceneWorld) { Shoot = _ => { }, Say = _ => { } };
        foreach (var _ in player.Play(Script.Parse(script, GameSteps.All)))
            Frame();
    }

    public void Frame()
    {
        Enter();
        BackgroundWork.Instance.Finish();
        if (SceneWorld.Input.Back && !HasScenes)
            UIEvent.Invoke<EventEscape>();
        SceneWorld.Frame(ScriptPlayer.Frame);
    }

    public void Seconds(double seconds)
    {
        for (double left = Math.Round(seconds / ScriptPlayer.Frame); left > 0; left--)
            Frame();
    }

    /// <summary>Plays until the condition holds, for at most half a minute.</summary>
    public void Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        Enter();
        for (int i = 0; i < 1800 && !condition(); i++)
            Frame();
        Assert.True(condition(), $"It did not happen within half a minute: {what}");
    }

    public void DeleteSaves() => Directory.Delete(Folder + "/local", recursive: true);

    public void Dispose()
    {
        Kill();
        Directory.Delete(Folder, recursive: true);
    }

    private void Kill()
    {
        if (run is null)
            return;

        Link?.Cut();
        foreach (var archive in SceneWorld.Assets.Archives)
            archive.Dispose();
        run.Dispose();
    }
}
