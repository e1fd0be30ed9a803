using Brambello.Engine.Animation;
using Brambello.Engine.Assets;
using Brambello.Engine.Cameras;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Sound;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Touch;
using Brambello.Engine.Triggers;
using Brambello.Engine.Tweens;
using Brambello.Engine.Walking;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Scenes;

/// <summary>
/// The running game as the engine sees it: its objects, its clocks, the player's input and the frame that is drawn.
/// A host hands in input and calls <see cref="Frame"/>; it needs no window.
/// </summary>
public sealed class SceneWorld
{
    private int lastId;

    public SceneWorld()
    {
        Steps = new(this);
        Routines = new(Clock);
        Calls = new(Clock);
        Overlay = new(this);
        Painter = new(this);
        Widgets = new(this);
        Touches = new(this);
        Templates = new(Assets);
        Builder = new(this, Templates);
        Animators = new(Assets, Templates);
        Loader = new(Assets, Templates, Animators);
        Scenes = new(this);

        Painter.AddSource(Widgets);
        Run.Set(this);
    }

    /// <summary>The world of the run that the present thread plays.</summary>
    public static SceneWorld Current => Run.Get<SceneWorld>() ?? throw new InvalidOperationException("This run has no world yet.");

    public Clock Clock { get; } = new();
    public Routines Routines { get; }
    public TimedCalls Calls { get; }
    public TweenList Tweens { get; } = new();
    public Screen Screen { get; } = new();
    public Input Input { get; } = new();
    public DrawList DrawList { get; } = new();
    public Painter Painter { get; }
    public Overlay Overlay { get; }
    public WidgetTree Widgets { get; }
    public TouchDispatcher Touches { get; }
    public AssetLibrary Assets { get; } = new();
    public TemplateLibrary Templates { get; }
    public TemplateBuilder Builder { get; }
    public AnimatorLibrary Animators { get; }
    public AssetLoader Loader { get; }
    public SceneLoader Scenes { get; }
    public Mixer Mixer { get; } = new();
    public WalkMap Walking { get; } = new();

    internal TriggerPairs Triggers { get; } = new();
    internal CameraSwitch Cameras { get; } = new();
    internal ComponentSteps Steps { get; }
    internal List<Node> RootList { get; } = [];

    public ChildList Roots => new(RootList);

    /// <summary>Rises when an object or component comes, goes or changes its place in the tree.</summary>
    public int TreeVersion { get; private set; }

    public Node AddRoot(string name)
    {
        var root = new Node(this, name);
        root.Attach(parent: null);
        root.Shown = !Steps.Building;
        return root;
    }

    /// <summary>
    /// Builds a whole tree before any step runs: then every creation step, then every enable step, parents first.
    /// The parent may be null for a new root. The game doesn't use it yet: it builds from templates.
    /// </summary>
    public Node Build(string name, Node? parent, Action<Node> fill)
    {
        Node node;
        Steps.BeginBuilding();
        try
        {
            node = parent is null ? AddRoot(name) : parent.AddChild(name);
            fill(node);
        }
        finally
        {
            Steps.EndBuilding();
        }

        Steps.Changed(node);
        return node;
    }

    /// <summary>The first shown component of a type anywhere in the scene, one whose creation step still runs included.</summary>
    public T? Find<T>() where T : class
    {
        foreach (var root in Roots)
            if (root.GetBelow<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>A shown object by name, or by a path of names; a leading "/" starts at the roots.</summary>
    public Node? Find(ReadOnlySpan<char> path)
    {
        foreach (var root in Roots)
            if (FindBelow(root, path) is { } found)
                return found;
        return null;
    }

    public Node? FindTag(string tag) => FindTag(Roots, tag);

    /// <summary>Plays one frame that lasts this many seconds of real time. When nobody sees it, nothing is drawn.</summary>
    public void Frame(double seconds, bool seen = true)
    {
        Clock.Begin(seconds);
        Mixer.Time = Clock.RealNow;
        while (Clock.NextPhysicsStep())
        {
            Steps.Physics();
            Triggers.Step();
            Routines.AfterPhysics();
        }

        Touches.Frame(seen);
        Steps.Frame();
        Tweens.Step();
        Calls.Step();
        Routines.Step();
        Steps.Animate();
        Steps.Late();
        Cameras.Step();
        Steps.BeforePaint();
        if (seen)
            Painter.Paint();
        Routines.EndOfFrame();
        Steps.EndFrame();
        Scenes.EndFrame();
        Input.EndFrame();
        Screen.Resized = false;
    }

    public void Pause(bool paused) => Steps.ForEach(c => c.OnPause(paused));

    public void Quit() => Steps.ForEach(static c => c.OnQuit());

    internal int NextId() => ++lastId;

    internal void TreeChanged() => TreeVersion++;

    private static Node? FindBelow(Node node, ReadOnlySpan<char> path)
    {
        if (!node.Shown)
            return null;

        int slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        if (name.SequenceEqual(node.Name))
        {
            if (slash < 0)
                return node;
            if (node.Find(path[(slash + 1)..]) is { Shown: true } found)
                return found;
        }

        foreach (var child in node.Children)
            if (FindBelow(child, path) is { } found)
                return found;
        return null;
    }

    private static Node? FindTag(ChildList nodes, string tag)
    {
        foreach (var node in nodes)
        {
            if (!node.Shown)
                continue;
            if (node.Tag == tag)
                return node;
            if (FindTag(node.Children, tag) is { } found)
                return found;
        }

        return null;
    }
}
