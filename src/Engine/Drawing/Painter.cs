using System.Runtime.InteropServices;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Drawing;

/// <summary>Asks all sources what they show and draws it in order, once for each camera.</summary>
public sealed class Painter(SceneWorld world)
{
    /// <summary>A frame is drawn again when a texture that it uses was filled anew meanwhile.</summary>
    private const int MostTries = 4;

    private readonly record struct Entry(long Key, int Sequence, IDrawn Item, int Layer);

    private static readonly Comparison<Entry> inOrder = static (a, b) =>
        a.Key != b.Key ? a.Key.CompareTo(b.Key) : a.Sequence.CompareTo(b.Sequence);

    private readonly List<IDrawSource> sources = [];
    private readonly List<Camera> cameras = [];
    private readonly List<Entry> entries = [];
    private readonly Canvas screenCanvas = new(world.DrawList);

    /// <summary>The cameras that are on, the lowest order first.</summary>
    public IReadOnlyList<Camera> Cameras => cameras;

    /// <summary>The camera whose view is being drawn.</summary>
    public Camera Camera { get; private set; } = null!;

    /// <summary>The lowest camera that is on, if any.</summary>
    public Camera? MainCamera => cameras.Count > 0 ? cameras[0] : null;

    public Sun? Sun { get; internal set; }

    /// <summary>The topmost camera that shows an object and lets it be touched.</summary>
    public Camera? CameraOf(Node node)
    {
        for (int i = cameras.Count - 1; i >= 0; i--)
            if (cameras[i] is { TakesTouches: true } camera && camera.Sees(node.Layer))
                return camera;
        return null;
    }

    public void AddSource(IDrawSource source) => sources.Add(source);

    public void RemoveSource(IDrawSource source) => sources.Remove(source);

    internal void AddCamera(Camera camera)
    {
        int at = cameras.FindIndex(c => c.Order > camera.Order);
        cameras.Insert(at < 0 ? cameras.Count : at, camera);
    }

    internal void RemoveCamera(Camera camera) => cameras.Remove(camera);

    /// <summary>Called by a source: draws the item at this place of the order, if the camera sees its layer.</summary>
    public void Add(IDrawn item, int layer, DrawOrder order)
    {
        if (Camera.Sees(layer))
            entries.Add(new(order.Key, entries.Count, item, layer));
    }

    public void Paint()
    {
        screenCanvas.Frame = world.Clock.FrameNumber;
        for (int tries = 0; tries < MostTries; tries++)
        {
            screenCanvas.IsVoid = false;
            world.DrawList.Clear();
            foreach (var camera in cameras)
                Paint(camera, world.DrawList, screenCanvas);

            if (tries == 0)
                world.Overlay.Ask();
            screenCanvas.LookAtScreen(world.Screen);
            world.Overlay.Draw(screenCanvas);

            if (!screenCanvas.IsVoid)
                return;
        }
    }

    /// <summary>Paints what one camera sees into a list of its own, whose models are valid until that camera paints again.</summary>
    public DrawList PaintAlone(Camera camera)
    {
        var drawList = new DrawList();
        var canvas = new Canvas(drawList) { Frame = world.Clock.FrameNumber };
        world.Widgets.Update();
        for (int tries = 0; tries < MostTries; tries++)
        {
            canvas.IsVoid = false;
            drawList.Clear();
            Paint(camera, drawList, canvas);
            if (!canvas.IsVoid)
                break;
        }

        return drawList;
    }

    private void Paint(Camera camera, DrawList drawList, Canvas canvas)
    {
        Camera = camera;
        if (camera.ClearsColor)
        {
            drawList.Clear();
            drawList.Background = camera.Background;
        }

        entries.Clear();
        for (int i = 0; i < sources.Count; i++)
            Collect(sources[i]); // one may switch off others
        CollectionsMarshal.AsSpan(entries).Sort(inOrder);
        canvas.Look(camera);
        if (camera.IsPerspective)
            DrawSpace(camera, canvas);
        else
            foreach (var entry in entries)
                Draw(entry.Item, canvas);
    }

    private void DrawSpace(Camera camera, Canvas canvas)
    {
        canvas.LookAtScreen(world.Screen);
        foreach (var entry in entries)
            if (entry.Layer == Layers.Sky)
                Draw(entry.Item, canvas);
        canvas.LookIntoSpace(camera, Sun?.Lighting ?? Lighting.Plain);
        foreach (var entry in entries)
            if (entry.Layer != Layers.Sky)
                Draw(entry.Item, canvas);
    }

    private void Collect(IDrawSource source)
    {
        try
        {
            source.Collect(this);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    private static void Draw(IDrawn item, Canvas canvas)
    {
        canvas.Clip = ClipRegion.None;
        try
        {
            item.Draw(canvas);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}
