using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

public enum Clipping { None, Hard, Soft }

/// <summary>
/// Draws the widgets below it at one place of the drawing order, and may clip them. A panel without an order of its own
/// draws right after the panel above it.
/// </summary>
public sealed class Panel : Component, IHasAlpha
{
    private readonly List<DrawCall> calls = [];

    /// <summary>Every draw call that it has ever needed, as widgets come and go.</summary>
    private readonly List<DrawCall> madeCalls = [];

    private SortingLayer layer;
    private int order, depth;
    private bool hasOwnOrder;
    private Vector4 clip = new(0, 0, Touch.Screen.DesignWidth, Touch.Screen.DesignHeight);
    private Vector2 clipOffset;

    internal readonly List<Widget> Widgets = [];
    internal Panel? Above;
    internal Widget? WidgetAbove;
    internal int TreeIndex;

    /// <summary>Among panels of equal layer and order, lower ones draw first.</summary>
    public int Depth
    {
        get => !hasOwnOrder && Above is not null ? Above.Depth : depth;
        set => Set(ref depth, value);
    }

    public SortingLayer SortingLayer
    {
        get => !hasOwnOrder && Above is not null ? Above.SortingLayer : layer;
        set
        {
            hasOwnOrder = true;
            Set(ref layer, value);
        }
    }

    public int SortingOrder
    {
        get => !hasOwnOrder && Above is not null ? Above.SortingOrder : order;
        set
        {
            hasOwnOrder = true;
            Set(ref order, value);
        }
    }

    public float Alpha { get; set; } = 1;

    public Clipping Clipping { get; set; }

    /// <summary>How wide the soft edges are.</summary>
    public Vector2 Softness { get; set; } = new(4, 4);

    /// <summary>The clip region as authored: middle x and y, width, height in the panel's own space.</summary>
    public Vector4 BaseClip
    {
        get => clip;
        set
        {
            if (clip == value)
                return;
            clip = value;
            ClipMoved.Raise(this);
        }
    }

    /// <summary>What scrolling has moved the clip region by.</summary>
    public Vector2 ClipOffset
    {
        get => clipOffset;
        set
        {
            if (clipOffset == value)
                return;
            clipOffset = value;
            ClipMoved.Raise(this);
        }
    }

    public Vector4 FinalClip => clip + new Vector4(clipOffset, 0, 0);

    public EventList<Panel> ClipMoved { get; } = new();

    /// <summary>Alpha with that of all widgets and panels above.</summary>
    public float FinalAlpha => Alpha * (WidgetAbove?.AlphaFromAbove() ?? Above?.FinalAlpha ?? 1);

    /// <summary>What it drew last, in order. Each entry tells its place in the drawing order.</summary>
    public IReadOnlyList<DrawCall> DrawCalls => calls;

    /// <summary>The corners of the clip region, or of the screen when nothing is clipped.</summary>
    public Corners WorldCorners
    {
        get
        {
            if (Clipping != Clipping.None)
                return Corners.Of(Box(FinalClip), Node.ToWorld);
            var half = SceneWorld.Screen.Visible / 2;
            return Corners.Of(new(-half.X, -half.Y, half.X, half.Y), Matrix4x4.Identity);
        }
    }

    /// <summary>How far content with these bounds has to move so that it lies in the clip region, or covers it when it is larger.</summary>
    public Vector2 ConstrainOffset(Vector2 min, Vector2 max)
    {
        var area = Box(FinalClip);
        return Layout.ConstrainOffset(min, max, new(area.X, area.Y), new(area.Z, area.W));
    }

    protected internal override void OnEnable() => SceneWorld.Widgets.Add(this);

    protected internal override void OnDisable() => SceneWorld.Widgets.Remove(this);

    /// <summary>The clip region as this camera sees it, with those of the panels above.</summary>
    internal ClipRegion ScreenClip(Camera camera)
    {
        var outer = Above?.ScreenClip(camera) ?? ClipRegion.None;
        if (Clipping == Clipping.None)
            return outer;

        var corners = Corners.Of(Box(FinalClip), Node.ToWorld);
        var (a, b) = (camera.ToScreenPoint(corners.BottomLeft), camera.ToScreenPoint(corners.TopRight));
        var soft = Clipping == Clipping.Soft ? Softness : default;
        return outer.Intersect(new(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Max(a.X, b.X), Math.Max(a.Y, b.Y), soft.X, soft.Y));
    }

    /// <summary>Cuts its widgets into draw calls at each change of texture or look, and returns the queue after the last.</summary>
    internal int Collect(Painter painter, int queue)
    {
        calls.Clear();
        DrawCall? call = null;
        for (int i = 0; i < Widgets.Count; i++)
        {
            var widget = Widgets[i];
            var texture = widget.MainTexture;
            if (!widget.Running || widget.FinalAlpha <= 0 || (texture is null && !widget.DrawsAlone))
            {
                widget.DrawCall = null;
                continue;
            }

            if (call is null || call.Texture != texture || call.Look != widget.Look || call.Alone || widget.DrawsAlone)
            {
                if (calls.Count == madeCalls.Count)
                    madeCalls.Add(new(this));
                call = madeCalls[calls.Count];
                calls.Add(call);
                call.Begin(i, texture, widget.Look, widget.DrawsAlone, new(SortingLayer, SortingOrder, queue++));
                painter.Add(call, Node.Layer, call.Order);
            }

            call.End = i + 1;
            widget.DrawCall = call;
        }

        return queue;
    }

    private static Vector4 Box(Vector4 region) =>
        new(region.X - region.Z / 2, region.Y - region.W / 2, region.X + region.Z / 2, region.Y + region.W / 2);

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        if (Owner is not null)
            SceneWorld.TreeChanged();
    }
}
