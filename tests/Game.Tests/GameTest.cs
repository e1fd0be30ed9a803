using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Flow;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests;

/// <summary>
/// A run of the game without a window, stepped by hand. Windows, animators and built-in tables are written in the test:
/// <c>Define</c> them, then <c>Begin</c> or <c>Launch</c>.
/// </summary>
public abstract class GameTest : IDisposable
{
    private const double FrameTime = 1 / 60.0;
    private const int FirstTestWindow = 29000;

    private readonly Run run = new Run().Enter();
    private readonly string folder = Directory.CreateTempSubdirectory("brambello").FullName;
    private readonly ArchiveWriter assets = new();
    private readonly StringBuilder windows = new("index,bundle,preloadstate,path\n");
    private int windowCount;
    private bool usesContent;

    protected GameTest()
    {
        Run.Set<TimeProvider>(new SetClock());
        Run.Set(new FileRoots { Persistent = folder, AppData = folder + "/app" });
        Run.Of<TextAssets>().BuiltIn = path =>
            BuiltIn.TryGetValue(path, out string? text) ? Encoding.UTF8.GetBytes(text) : ResourcesManager.Load<byte[]>(path, bundle: false);
        SceneWorld = new();
        TemplateElements.AddTo(SceneWorld.Builder);
        SceneWorld.Builder.Classes = new(typeof(SceneWorld).Assembly, typeof(UIManager).Assembly, GetType().Assembly);
        SceneWorld.Templates.Problem = (file, line, message) => Problems.Add($"{file}({line}): {message}");
    }

    protected SceneWorld SceneWorld { get; }

    /// <summary>Texts that are built into the game, by path: "game_conf", "tables/sound.csv".</summary>
    protected Dictionary<string, string> BuiltIn { get; } = [];

    /// <summary>What is wrong with the test's templates.</summary>
    protected List<string> Problems { get; } = [];

    protected static UIManager Windows => UIManager.Instance;

    protected static IEnumerable<string> Errors => Log.Entries.Where(static e => e.Level == LogLevel.Error).Select(static e => e.ToString());

    /// <summary>Writes a template or an animator.</summary>
    protected void Define(string name, string xml, string folder = "ui/templates") =>
        assets.Add($"{folder}/{name}", xml.StartsWith("<animator") ? AssetKind.Animator : AssetKind.Template, Encoding.UTF8.GetBytes(xml));

    /// <summary>Writes a window's template with its row in the table. The text holds what stands inside <c>&lt;window&gt;</c>.</summary>
    protected void Define<T>(string attributes = "layer=\"Middle\"", string content = "") where T : UIBaseWindow
    {
        int index = FirstTestWindow + windowCount++;
        Windows.mResource.Add(typeof(T).Name, index);
        windows.Append(CultureInfo.InvariantCulture, $"{index},0,0,ui/templates/{typeof(T).Name}.prefab\n");
        Define(typeof(T).Name, $"<window class=\"{typeof(T).Name}\" {attributes}>{content}</window>");
    }

    /// <summary>Plays with the game's own built-in content, to which the test's definitions are added.</summary>
    protected void UseContent() => usesContent = true;

    /// <summary>Makes windows work, without the rest of the game.</summary>
    protected void Begin()
    {
        BuildRoot();
        GameTableManager.Instance.AddTableFromResources<ResourceUITemplateTable>("uitemplate.csv");
        Windows.Initialize();
    }

    /// <summary>Starts the whole game, as its first scene does.</summary>
    protected GameSceneManager Launch()
    {
        BuildRoot();
        return SceneWorld.AddRoot("game").Add<GameSceneManager>();
    }

    /// <summary>A file of the game's own content.</summary>
    protected static string Content(string path) => File.ReadAllText(Path.Combine(ContentFolder(), path));

    /// <summary>The game's own template of a window, in whatever folder it lies.</summary>
    protected static string TemplateOf<T>() where T : UIBaseWindow =>
        File.ReadAllText(Directory.GetFiles(Path.Combine(ContentFolder(), "templates"), $"{typeof(T).Name}.xml", SearchOption.AllDirectories).Single());

    private static string ContentFolder()
    {
        string? root = AppContext.BaseDirectory;
        while (root is not null && !Directory.Exists(Path.Combine(root, "content", "templates")))
            root = Path.GetDirectoryName(root);
        return Path.Combine(root!, "content");
    }

    protected void OpenAssets()
    {
        if (!usesContent)
            BuiltIn.TryAdd("tables/uitemplate.csv", windows.ToString());
        BuiltIn.TryAdd("game_conf", """{"mFpsLog": false}""");
        string file = Path.Combine(folder, "test.archive");
        assets.Save(file);
        SceneWorld.Assets.OpenBuiltIn(Archive.Open(usesContent ? Run.Of<FileRoots>().BuiltIn : file));
        if (usesContent)
            SceneWorld.Assets.Open(Archive.Open(file));
    }

    private void BuildRoot()
    {
        OpenAssets();
        SceneWorld.Build("root", null, static root =>
        {
            var camera = root.AddChild("camera").Add<Camera>();
            root.Add<UIRootDontDestory>().mUIMainCamera = camera;
        });
    }

    protected void Frames(int count)
    {
        for (int i = 0; i < count; i++)
            SceneWorld.Frame(FrameTime);
    }

    protected void Seconds(double seconds) => Frames((int)Math.Round(seconds / FrameTime));

    /// <summary>Plays until the condition holds, for at most ten seconds.</summary>
    protected void Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (int i = 0; i < 600 && !condition(); i++)
            Frames(1);
        Assert.True(condition(), $"It did not happen within ten seconds: {what}");
    }

    /// <summary>Touches a point, in units from the middle of the screen.</summary>
    protected void Tap(float x, float y)
    {
        var pixel = SceneWorld.Screen.ToPixels(new Vector2(x, y));
        SceneWorld.Input.Press(0, pixel);
        Frames(1);
        SceneWorld.Input.Release(0, pixel);
        Frames(1);
    }

    public void Dispose()
    {
        run.Dispose();
        foreach (var archive in SceneWorld.Assets.Archives)
            archive.Dispose();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
