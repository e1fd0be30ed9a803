using Brambello.Engine.Hosting;

namespace Brambello.Engine.Scenes;

/// <summary>Gives every component its steps, in their order. An error in a step is logged and ends that one alone.</summary>
internal sealed class ComponentSteps(SceneWorld world)
{
    private static readonly Action<Component> create = c => c.OnCreate();
    private static readonly Action<Component> enable = c => c.OnEnable();
    private static readonly Action<Component> disable = c => c.RunDisable();
    private static readonly Action<Component> hidden = c =>
    {
        c.StopAll();
        c.OnHidden();
    };
    private static readonly Action<Component> firstFrame = c => c.OnFirstFrame();
    private static readonly Action<Component> frame = c => c.OnFrame();
    private static readonly Action<Component> physics = c => c.OnPhysics();
    private static readonly Action<Component> animate = c => c.OnAnimate();
    private static readonly Action<Component> late = c => c.OnLateFrame();
    private static readonly Action<Component> beforePaint = c => c.OnBeforePaint();
    private static readonly Action<Component> destroy = c => c.RunDestroy();

    /// <summary>Running components in the order they were switched on.</summary>
    private readonly ComponentList running = new(static (c, place) => c.Slot = place);

    /// <summary>The few of them that have a repeated step. A frame walks only these.</summary>
    private readonly ComponentList stepping = new(static (c, place) => c.StepSlot = place);

    private readonly List<Node> buriedNodes = [];
    private readonly List<Component> buriedComponents = [];
    private readonly Stack<List<Component>> spareLists = new();
    private int building;
    private int starting;

    /// <summary>All running components before this place have had their first frame.</summary>
    private int firstNewcomer;

    /// <summary>Between these two calls objects and components are put together without any step.</summary>
    public void BeginBuilding() => building++;

    public void EndBuilding() => building--;

    public bool Building => building > 0;

    /// <summary>Runs the steps that a changed node asks for, on it and below: creation steps first, then enable or disable steps, parents first.</summary>
    public void Changed(Node node)
    {
        if (building > 0)
            return;

        var components = Borrow();
        Collect(node, node.Parent?.Shown ?? true, components);
        world.TreeChanged();
        Settle(components);
    }

    /// <summary>Runs the steps that a change asks for, on one component.</summary>
    public void Changed(Node node, Component component)
    {
        if (building > 0)
            return;

        if (!component.Created && node.Shown)
        {
            component.Created = true;
            Try(component, create);
        }

        Switch(component, component.Created && component.Enabled && node.Shown);
    }

    private void Collect(Node node, bool parentShown, List<Component> into)
    {
        bool shown = parentShown && node.Active && !node.Destroyed;
        if (shown == node.Shown)
            return;

        node.Shown = shown;
        into.AddRange(node.Components);
        foreach (var child in node.ChildNodes)
            Collect(child, shown, into);
    }

    private void Settle(List<Component> components)
    {
        foreach (var c in components)
            if (!c.Created && c.Owner!.Shown)
            {
                c.Created = true;
                Try(c, create);
            }

        foreach (var c in components)
            Switch(c, c.Created && c.Enabled && c.Owner!.Shown);
        foreach (var c in components)
            if (c.Created && !c.Owner!.Shown)
                Try(c, hidden);
        Return(components);
    }

    private void Switch(Component component, bool on)
    {
        if (component.Running == on)
            return;

        if (on)
        {
            component.Slot = running.Add(component);
            if (component.Kinds != StepKinds.None)
                component.StepSlot = stepping.Add(component);
            if (!component.Started)
                starting++;
            Try(component, enable);
        }
        else
        {
            running.RemoveAt(component.Slot);
            if (component.Kinds != StepKinds.None)
                stepping.RemoveAt(component.StepSlot);
            component.Slot = -1;
            if (!component.Started)
                starting--;
            Try(component, disable);
        }
    }

    public void Frame()
    {
        // A component that comes during the frame waits for the next one.
        int count = running.Count, steppingCount = stepping.Count;
        if (starting > 0)
            for (int i = firstNewcomer; i < count; i++)
                if (running[i] is { Started: false } c)
                {
                    c.Started = true;
                    starting--;
                    Try(c, firstFrame);
                }

        firstNewcomer = count;
        Run(steppingCount, StepKinds.Frame, frame);
    }

    public void Physics() => Run(stepping.Count, StepKinds.Physics, physics);

    public void Animate() => RunWithNewcomers(StepKinds.Animate, animate);

    public void Late() => Run(stepping.Count, StepKinds.Late, late);

    public void BeforePaint() => RunWithNewcomers(StepKinds.BeforePaint, beforePaint);

    private void RunWithNewcomers(StepKinds kind, Action<Component> step)
    {
        for (int i = 0; i < stepping.Count; i++)
            if (stepping[i] is { } c && (c.Kinds & kind) != 0 && !c.Destroyed)
                Try(c, step);
    }

    private void Run(int count, StepKinds kind, Action<Component> step)
    {
        for (int i = 0; i < count; i++)
            if (stepping[i] is { Started: true } c && (c.Kinds & kind) != 0 && !c.Destroyed)
                Try(c, step);
    }

    /// <summary>Real seconds until some component needs a frame.</summary>
    public double DueIn()
    {
        if (starting > 0)
            return 0;

        double due = double.PositiveInfinity;
        for (int i = 0; i < stepping.Count && due > 0; i++)
            if (stepping[i] is { } c)
                due = Math.Min(due, c.DueIn);
        return due;
    }

    public void Bury(Node node) => buriedNodes.Add(node);

    public void Bury(Component component) => buriedComponents.Add(component);

    /// <summary>Runs the disable and destroy steps of what was destroyed in this frame.</summary>
    public void EndFrame()
    {
        for (int i = 0; i < buriedComponents.Count; i++)
            Finish(buriedComponents[i]);
        buriedComponents.Clear();
        for (int i = 0; i < buriedNodes.Count; i++)
            Finish(buriedNodes[i]);
        buriedNodes.Clear();
        if (running.Tidy())
            firstNewcomer = 0;
        stepping.Tidy();
    }

    public void Finish(Node node)
    {
        var components = Borrow();
        CollectAll(node, components);
        foreach (var c in components)
            Switch(c, false);
        foreach (var c in components)
            Release(c);
        Return(components);
        node.Detach();
    }

    private void Finish(Component component)
    {
        if (component.Owner is not { } node || !node.Components.Contains(component))
            return;

        Switch(component, false);
        Release(component);
        node.Components.Remove(component);
        world.TreeChanged();
    }

    private void Release(Component component)
    {
        if (!component.Created)
            return;

        component.Created = false;
        Try(component, hidden);
        Try(component, destroy);
    }

    private static void CollectAll(Node node, List<Component> into)
    {
        into.AddRange(node.Components);
        foreach (var child in node.ChildNodes)
            CollectAll(child, into);
    }

    public void ForEach(Action<Component> step)
    {
        var components = Borrow();
        for (int i = 0; i < running.Count; i++)
            if (running[i] is { } c)
                components.Add(c);
        foreach (var c in components)
            if (!c.Destroyed)
                Try(c, step);
        Return(components);
    }

    private List<Component> Borrow() => spareLists.TryPop(out var list) ? list : [];

    private void Return(List<Component> list)
    {
        list.Clear();
        spareLists.Push(list);
    }

    private static void Try(Component component, Action<Component> step)
    {
        try
        {
            step(component);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}
