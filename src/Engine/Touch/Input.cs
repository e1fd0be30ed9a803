using System.Numerics;

namespace Brambello.Engine.Touch;

public enum Key
{
    None, Escape, Enter, Backspace, Delete, Tab, Left, Right, Up, Down, Home, End, Space, Control, Command, LeftShift, LeftControl,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

/// <summary>A key that went down, or without one a piece of text.</summary>
/// <param name="IsShortcut">Control was held, or a Mac's Command.</param>
/// <param name="IsUnfinished">An input method, as for Korean, still puts the text together. The next such stroke takes its place.</param>
public readonly record struct Stroke(Key Key, string Text, bool IsShortcut = false, bool IsUnfinished = false);

/// <summary>One finger, or a mouse button: fingers count from 0, the mouse is -1 left, -2 right, -3 middle.</summary>
public struct Pointer
{
    public int Id;

    /// <summary>The position is in window pixels, with y downwards.</summary>
    public Vector2 Position;

    /// <summary>What it moved since the last frame, and since it went down.</summary>
    public Vector2 Moved, Dragged;

    public bool WentDown, WentUp;
}

/// <summary>
/// The player's input, whether or not a widget reacts to it. A host reports events as they come; each frame sees those
/// that came before it. A press and its release in one frame both show in that frame.
/// </summary>
public sealed class Input
{
    public const int Mouse = -1, MouseRight = -2, MouseMiddle = -3;

    private readonly List<Pointer> pointers = [];
    private readonly HashSet<Key> held = [], wentDown = [];
    private readonly List<Stroke> strokes = [];

    /// <summary>Pointers that are down, or went up in this frame.</summary>
    public ReadOnlySpan<Pointer> Pointers => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(pointers);

    /// <summary>Where the mouse or the last finger is, in window pixels, y down.</summary>
    public Vector2 Position { get; private set; }

    public float Wheel { get; private set; }

    /// <summary>The factor by which two fingers have spread on a touch screen. The first of them is the mouse.</summary>
    public float Pinch { get; private set; } = 1;

    /// <summary>What was typed for this frame, in its order: a slow frame gets several.</summary>
    public ReadOnlySpan<Stroke> Strokes => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(strokes);

    /// <summary>A finger is down, or something else came in for this frame.</summary>
    public bool Any => pointers.Count + wentDown.Count + strokes.Count > 0 || Wheel != 0;

    /// <summary>Whether Escape, which is the back key, was pressed in this frame.</summary>
    public bool Back => WentDown(Key.Escape);

    /// <summary>The field that takes what is typed.</summary>
    public Widgets.TextInput? Focus { get; internal set; }

    public bool Held(Key key) => held.Contains(key);

    public bool WentDown(Key key) => wentDown.Contains(key);

    public void Press(int id, Vector2 position)
    {
        Position = position;
        int i = Index(id);
        if (i >= 0)
            pointers.RemoveAt(i);
        pointers.Add(new() { Id = id, Position = position, WentDown = true });
    }

    public void Move(int id, Vector2 position)
    {
        Position = position;
        int i = Index(id);
        if (i < 0 || pointers[i].WentUp)
            return;

        var pointer = pointers[i];
        pointer.Moved += position - pointer.Position;
        pointer.Dragged += position - pointer.Position;
        pointer.Position = position;
        pointers[i] = pointer;
    }

    public void Release(int id, Vector2 position)
    {
        Move(id, position);
        int i = Index(id);
        if (i >= 0)
            pointers[i] = pointers[i] with { WentUp = true };
    }

    public void Scroll(float steps) => Wheel += steps;

    public void Spread(float factor) => Pinch *= factor;

    public void KeyDown(Key key)
    {
        if (held.Add(key))
            wentDown.Add(key);
        strokes.Add(new(key, Text: "", IsShortcut: Held(Key.Control) || Held(Key.Command)));
    }

    public void KeyUp(Key key) => held.Remove(key);

    public void Type(string text) => strokes.Add(new(Key.None, text));

    public void Compose(string text) => strokes.Add(new(Key.None, text, IsUnfinished: true));

    /// <summary>Takes back a pointer that went down: nobody hears of it until it goes down again.</summary>
    internal void Forget(int index) => pointers.RemoveAt(index);

    /// <summary>Forgets what belonged to the frame that ends.</summary>
    internal void EndFrame()
    {
        for (int i = pointers.Count - 1; i >= 0; i--)
            if (pointers[i].WentUp)
                pointers.RemoveAt(i);
            else
                pointers[i] = pointers[i] with { WentDown = false, Moved = default };
        wentDown.Clear();
        strokes.Clear();
        Wheel = 0;
        Pinch = 1;
    }

    private int Index(int id)
    {
        for (int i = 0; i < pointers.Count; i++)
            if (pointers[i].Id == id)
                return i;
        return -1;
    }
}
