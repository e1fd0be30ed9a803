using Brambello.Engine.Templates;

namespace Brambello.Engine.Scenes;

/// <summary>
/// An object of the scene: a place in the tree and in space, with components. Destroyed means missing: from that moment
/// no search, layout or liveness test finds it.
/// </summary>
public sealed partial class Node
{
    private readonly List<Node> children = [];
    private readonly List<Component> components = [];
    private bool active = true;

    internal Node(SceneWorld world, string name)
    {
        SceneWorld = world;
        Name = name;
        Id = world.NextId();
    }

    public SceneWorld SceneWorld { get; }

    /// <summary>A whole number that no other object or component of this run has.</summary>
    public int Id { get; }

    public string Name { get; set; }
    public string Tag { get; set; } = "";

    /// <summary>Layer number, 0 to 31: cameras and hit tests choose by it.</summary>
    public int Layer { get; set; }

    public Node? Parent { get; private set; }
    public bool Destroyed { get; private set; }

    /// <summary>Its own flag; see <see cref="Shown"/> for whether its parents are active too.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || Destroyed)
                return;
            active = value;
            SceneWorld.Steps.Changed(this);
        }
    }

    /// <summary>Active with all its parents.</summary>
    public bool Shown { get; internal set; }

    /// <summary>A scene load leaves this root and all below it alone.</summary>
    public bool SurvivesSceneLoad { get; set; }

    /// <summary>The template node it was built from, so that it can be built again.</summary>
    internal Origin? Origin { get; set; }

    /// <summary>Living children in order. Destroyed ones stay in the list until the end of the frame, so loops use <see cref="ChildAt"/>.</summary>
    public ChildList Children => new(children);

    public int ChildCount
    {
        get
        {
            int count = 0;
            foreach (var child in children)
                if (!child.Destroyed)
                    count++;
            return count;
        }
    }

    public Node ChildAt(int index)
    {
        foreach (var child in children)
            if (!child.Destroyed && index-- == 0)
                return child;
        throw new ArgumentOutOfRangeException(nameof(index));
    }

    public Node Root => Parent is null ? this : Parent.Root;

    private List<Node> Siblings => Parent?.children ?? SceneWorld.RootList;

    internal List<Node> ChildNodes => children;
    internal List<Component> Components => components;

    public Node AddChild(string name)
    {
        var child = new Node(SceneWorld, name) { Layer = Layer };
        child.Attach(this);
        child.Shown = Shown && !SceneWorld.Steps.Building;
        return child;
    }

    /// <summary>Moves it below another parent, or to the roots; by default it keeps its place in the world.</summary>
    public void SetParent(Node? parent, bool keepWorldPlace = true)
    {
        if (Destroyed || parent == Parent)
            return;
        if (parent is not null && (parent.Destroyed || parent.IsBelow(this)))
            return;

        var (position, rotation, scale) = (Position, Rotation, WorldScale);
        Siblings.Remove(this);
        Attach(parent);
        if (keepWorldPlace)
        {
            WorldScale = scale;
            Rotation = rotation;
            Position = position;
        }

        SceneWorld.Steps.Changed(this);
    }

    internal void Attach(Node? parent)
    {
        Parent = parent;
        Siblings.Add(this);
        Moved();
        SceneWorld.TreeChanged();
    }

    internal void Detach()
    {
        Siblings.Remove(this);
        SceneWorld.TreeChanged();
    }

    /// <summary>True for the node itself and for everything above it.</summary>
    public bool IsBelow(Node ancestor)
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node == ancestor)
                return true;
        return false;
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        component.Owner = this;
        component.Id = SceneWorld.NextId();
        component.Kinds = StepKindsOf.Type(component.GetType());
        components.Add(component);
        SceneWorld.TreeChanged();
        SceneWorld.Steps.Changed(this, component);
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T wanted && !component.Destroyed)
                return wanted;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first on itself, else on the nearest parent.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The first on itself or below, depth first.</summary>
    public T? GetBelow<T>(bool hiddenToo = false) where T : class
    {
        if (Destroyed || (!hiddenToo && !Shown))
            return null;
        if (Get<T>() is { } own)
            return own;

        foreach (var child in children)
            if (child.GetBelow<T>(hiddenToo) is { } found)
                return found;
        return null;
    }

    /// <summary>All on itself and below, depth first in child order, added to a list of the caller's.</summary>
    public List<T> GetAllBelow<T>(bool hiddenToo = false, List<T>? into = null) where T : class
    {
        into ??= [];
        if (Destroyed || (!hiddenToo && !Shown))
            return into;

        foreach (var component in components)
            if (component is T wanted && !component.Destroyed)
                into.Add(wanted);
        foreach (var child in children)
            child.GetAllBelow(hiddenToo, into);
        return into;
    }

    /// <summary>A direct child by name, hidden ones included; "a/b/c" walks a path.</summary>
    public Node? Find(ReadOnlySpan<char> path)
    {
        int slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var child in children)
        {
            if (child.Destroyed || !name.SequenceEqual(child.Name))
                continue;

            var found = slash < 0 ? child : child.Find(path[(slash + 1)..]);
            if (found is not null)
                return found;
        }

        return null;
    }

    /// <summary>As <see cref="Find"/>, but at any depth: its own children come first, then all below each of them.</summary>
    public Node? FindBelow(string path)
    {
        if (Find(path) is { } own)
            return own;

        foreach (var child in Children)
            if (child.FindBelow(path) is { } found)
                return found;
        return null;
    }

    /// <summary>Makes it missing at once. Its disable and destroy steps run at the end of the frame.</summary>
    public void Destroy()
    {
        if (Destroyed)
            return;
        MarkDestroyed();
        SceneWorld.Steps.Bury(this);
    }

    /// <summary>As <see cref="Destroy"/>, with the steps inside this call.</summary>
    public void DestroyNow()
    {
        if (Destroyed)
            return;
        MarkDestroyed();
        SceneWorld.Steps.Finish(this);
    }

    private void MarkDestroyed()
    {
        Destroyed = true;
        Shown = false;
        foreach (var component in components)
            component.Destroyed = true;
        foreach (var child in children)
            child.MarkDestroyed();
    }

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";
}
