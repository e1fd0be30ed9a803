using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Touch;

/// <summary>Finds the object under each touch and tells it what happens.</summary>
public sealed class TouchDispatcher(SceneWorld world)
{
    /// <summary>Units that a touch may move before it is a drag. In a small window they are six pixels, by which a finger or an unsteady hand slips.</summary>
    public const float DragThreshold = 16;

    /// <summary>A touch that follows a click within these seconds and units is the second half of a double click.</summary>
    private const double DoubleClickSeconds = 0.3;
    private const float DoubleClickReach = 50;

    private struct Held
    {
        public int Id;
        public Node Target;
        public Vector2 Waiting;
        public bool Dragged;
    }

    private readonly List<TouchArea> areas = [];
    private readonly List<Held> held = [];
    private (Node Target, Vector2 At, double Time)? lastClick;
    private Node? hovered;
    private int order;

    /// <summary>While set, no object hears of any touch; a touch that is down ends without a click.</summary>
    public bool Locked { get; set; }

    /// <summary>The touch that is being handed out: fingers from 0, the mouse -1 left, -2 right, -3 middle.</summary>
    public int CurrentId { get; private set; } = Input.Mouse;

    /// <summary>What the touch that is being handed out has moved since it went down, in units; 0 when there is none.</summary>
    public Vector2 CurrentDrag
    {
        get
        {
            foreach (ref readonly var pointer in world.Input.Pointers)
                if (pointer.Id == CurrentId)
                    return ToUnits(pointer.Dragged);
            return default;
        }
    }

    /// <summary>The camera that handled the last touch.</summary>
    public Camera? CurrentCamera { get; private set; }

    /// <summary>The button whose click is being handed out.</summary>
    public Button? CurrentButton { get; internal set; }

    internal Toggle? CurrentToggle { get; set; }

    internal void Add(TouchArea area)
    {
        area.Order = ++order;
        areas.Add(area);
    }

    internal void Remove(TouchArea area) => areas.Remove(area);

    /// <summary>The front-most object that takes touches at a point of the screen, in units from its middle.</summary>
    public Node? Find(Vector2 point) => Find(point, out _);

    /// <summary>Whether a widget of a window takes the touches at a window pixel. Signs that stand in the world do not count.</summary>
    public bool IsOverWidget(Vector2 pixel) =>
        Find(world.Screen.ToUnits(pixel), out var camera) is { } found && camera is { IsPerspective: false } && found.GetAbove<Panel>() is not null;

    /// <summary>All touch areas of one layer under a point of the screen, back to front.</summary>
    public void FindAll(Camera camera, Vector2 point, int layer, List<TouchArea> into)
    {
        var at = camera.ToWorld(point);
        foreach (var area in areas)
            if (area.Node.Layer == layer && area.Contains(at))
                into.Add(area);
        into.Sort(static (a, b) => Compare(a, b));
    }

    /// <summary>Lets the touches that are down end without a click.</summary>
    internal void SpoilClicks()
    {
        for (int i = 0; i < held.Count; i++)
            held[i] = held[i] with { Dragged = true };
    }

    /// <param name="seen">A frame that nobody sees and that has no input needs no hover test.</param>
    internal void Frame(bool seen)
    {
        if (Locked)
            ReleaseAll();
        else
            DropStrayTouches();
        foreach (ref readonly var pointer in world.Input.Pointers)
        {
            CurrentId = pointer.Id;
            if (pointer.WentDown && !Locked)
                Press(pointer);
            int i = IndexOf(pointer.Id);
            if (i < 0)
                continue;

            if (pointer.Moved != default)
                Drag(i, pointer);
            if (pointer.WentUp)
                Release(i, pointer);
        }

        CurrentId = Input.Mouse;
        if (held.Count == 0 && (seen || world.Input.Any))
            Hover(Locked ? null : Find(world.Screen.ToUnits(world.Input.Position)));
        if (world.Input.Wheel != 0 && !Locked && hovered is { Destroyed: false } target)
            foreach (var receiver in Receivers(target))
                Try(receiver, r => r.OnScroll(world.Input.Wheel));
    }

    /// <summary>
    /// A double click belongs to what its first half has clicked. When something else lies there by now, such as the window that
    /// the click has opened or what a closed one leaves free, the player didn't mean that, and nobody hears of the second half.
    /// </summary>
    private void DropStrayTouches()
    {
        var pointers = world.Input.Pointers;
        for (int i = pointers.Length - 1; i >= 0; i--)
            if (pointers[i].WentDown && IsStray(world.Screen.ToUnits(pointers[i].Position)))
                world.Input.Forget(i);
    }

    private bool IsStray(Vector2 point) =>
        lastClick is var (target, at, time) && world.Clock.RealNow - time < DoubleClickSeconds && Vector2.Distance(point, at) < DoubleClickReach
        && Find(point) != target;

    private void Press(in Pointer pointer)
    {
        if (Find(world.Screen.ToUnits(pointer.Position), out var camera) is not { } target)
            return;

        CurrentCamera = camera;
        held.Add(new() { Id = pointer.Id, Target = target });
        foreach (var receiver in Receivers(target))
            Try(receiver, static r => r.OnPress(true));
    }

    private void Drag(int i, in Pointer pointer)
    {
        var hold = held[i];
        hold.Waiting += ToUnits(pointer.Moved);
        hold.Dragged |= ToUnits(pointer.Dragged).Length() > DragThreshold;
        var delta = hold.Waiting;
        if (hold.Dragged)
            hold.Waiting = default;
        held[i] = hold;
        if (!hold.Dragged || hold.Target.Destroyed)
            return;
        foreach (var receiver in Receivers(hold.Target))
            Try(receiver, r => r.OnDrag(delta));
    }

    private void Release(int i, in Pointer pointer)
    {
        var hold = held[i];
        held.RemoveAt(i);
        if (hold.Target.Destroyed)
            return;

        bool click = !hold.Dragged && Find(world.Screen.ToUnits(pointer.Position)) == hold.Target;
        foreach (var receiver in Receivers(hold.Target))
            Try(receiver, static r => r.OnPress(false));
        if (!click || hold.Target.Destroyed)
            return;

        var clicked = Receivers(hold.Target);
        if (clicked.Count > 0)
            lastClick = (hold.Target, world.Screen.ToUnits(pointer.Position), world.Clock.RealNow);
        foreach (var receiver in clicked)
            Try(receiver, static r => r.OnClick());
    }

    private void ReleaseAll()
    {
        while (held.Count > 0)
        {
            var target = held[^1].Target;
            held.RemoveAt(held.Count - 1);
            if (target.Destroyed)
                continue;
            foreach (var receiver in Receivers(target))
                Try(receiver, static r => r.OnPress(false));
        }
    }

    private void Hover(Node? target)
    {
        if (target == hovered)
            return;

        if (hovered is { Destroyed: false })
            TellOfHover(hovered, static r => r.OnHover(false));
        hovered = target;
        if (target is not null)
            TellOfHover(target, static r => r.OnHover(true));
    }

    /// <summary>Things walk by under a resting mouse, so this makes no list of receivers.</summary>
    private static void TellOfHover(Node target, Action<ITouched> step)
    {
        for (int i = 0; i < target.Components.Count; i++)
            if (target.Components[i] is ITouched receiver and Component { Destroyed: false, Enabled: true })
                Try(receiver, step);
    }

    private Node? Find(Vector2 point, out Camera? by)
    {
        world.Widgets.Update();
        var cameras = world.Painter.Cameras;
        for (int i = cameras.Count - 1; i >= 0; i--)
        {
            by = cameras[i];
            if (!by.TakesTouches)
                continue;
            if ((by.IsPerspective ? Nearest(by, point) : Front(by, point)) is { } front)
                return front.Node;
        }

        by = null;
        return null;
    }

    private TouchArea? Front(Camera camera, Vector2 point)
    {
        TouchArea? front = null;
        var at = camera.ToWorld(point);
        foreach (var area in areas)
        {
            if (!camera.Sees(area.Node.Layer) || !area.Contains(at) || !ShownAt(area, camera, point))
                continue;
            if (front is null || Compare(area, front) > 0)
                front = area;
        }

        return front;
    }

    /// <summary>Widgets are drawn over all models, so they go first; among the others the nearest.</summary>
    private TouchArea? Nearest(Camera camera, Vector2 point)
    {
        var ray = camera.RayThrough(world.Screen.ToPixels(point));
        (TouchArea? Area, float Distance) best = (null, 0);
        foreach (var area in areas)
        {
            if (area.Node.Layer == Layers.Sky || !camera.Sees(area.Node.Layer) || area.Meets(ray) is not { } distance)
                continue;
            if (best.Area is null || IsBefore(area, distance, best.Area, best.Distance))
                best = (area, distance);
        }

        return best.Area;

        static bool IsBefore(TouchArea area, float distance, TouchArea other, float otherDistance)
        {
            bool areBothModels = PanelOf(area) is null && PanelOf(other) is null;
            return areBothModels ? distance < otherDistance : Compare(area, other) > 0;
        }
    }

    private static bool ShownAt(TouchArea area, Camera camera, Vector2 point) =>
        PanelOf(area) is not { } panel || panel.ScreenClip(camera).Contains(point);

    /// <summary>Which lies in front: by panel, widget depth and tree; without a panel behind all panels, later ones in front.</summary>
    private static int Compare(TouchArea a, TouchArea b)
    {
        var (panelA, panelB) = (PanelOf(a), PanelOf(b));
        if (panelA != panelB)
            return panelA is null ? -1 : panelB is null ? 1 : WidgetTree.Compare(panelA, panelB);
        if (panelA is null)
            return a.Order - b.Order;

        var (widgetA, widgetB) = (a.Node.GetAbove<Widget>(), b.Node.GetAbove<Widget>());
        int depth = (widgetA?.Depth ?? 0) - (widgetB?.Depth ?? 0);
        return depth != 0 ? depth : (widgetA?.TreeIndex ?? 0) - (widgetB?.TreeIndex ?? 0);
    }

    private static Panel? PanelOf(TouchArea area) => area.Node.GetAbove<Panel>();

    private Vector2 ToUnits(Vector2 pixels) => new Vector2(pixels.X, -pixels.Y) / world.Screen.Scale;

    private int IndexOf(int id)
    {
        for (int i = 0; i < held.Count; i++)
            if (held[i].Id == id)
                return i;
        return -1;
    }

    /// <summary>A list of its own, since receivers may touch others while they are told.</summary>
    private static List<ITouched> Receivers(Node target)
    {
        var receivers = new List<ITouched>();
        foreach (var component in target.Components)
            if (component is ITouched receiver && component is { Destroyed: false, Enabled: true })
                receivers.Add(receiver);
        return receivers;
    }

    private static void Try(ITouched receiver, Action<ITouched> step)
    {
        try
        {
            step(receiver);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}
