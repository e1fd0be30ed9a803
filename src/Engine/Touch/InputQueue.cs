using System.Numerics;

namespace Brambello.Engine.Touch;

/// <summary>
/// Keeps what a mouse and a keyboard did in its order, and deals it out to the frames.
/// What came during one slow frame takes as many frames as it needs: two clicks stay two, and a quick swipe stays a press, a drag and a release.
/// </summary>
public sealed class InputQueue(Input input)
{
    private readonly Queue<Report> waiting = [];
    private readonly HashSet<int> pressed = [];
    private Vector2 last;
    private string unfinished = "";

    private enum Kind { Move, Press, Release, Scroll, KeyDown, KeyUp, Type, Compose }

    /// <summary>Whether an input method, as for Korean, has letters that it still puts together.</summary>
    public bool IsComposing => unfinished.Length > 0;

    public bool IsPressed(int id) => pressed.Contains(id);

    public void Move(Vector2 position) => Point(Kind.Move, id: 0, position);

    public void Press(int id, Vector2 position)
    {
        pressed.Add(id);
        Point(Kind.Press, id, position);
    }

    public void Release(int id, Vector2 position)
    {
        if (pressed.Remove(id))
            Point(Kind.Release, id, position);
    }

    /// <summary>
    /// Releases all buttons where the mouse was last seen, and takes unfinished letters as they are.
    /// A window that has lost the focus may never hear of their real end.
    /// </summary>
    public void LetGo()
    {
        if (IsComposing)
        {
            Type(unfinished);
            Compose("");
        }

        foreach (int id in pressed)
            Point(Kind.Release, id, last);
        pressed.Clear();
    }

    public void Scroll(float steps) => waiting.Enqueue(new(Kind.Scroll, Steps: steps));

    public void KeyDown(Key key) => waiting.Enqueue(new(Kind.KeyDown, Key: key));

    public void KeyUp(Key key) => waiting.Enqueue(new(Kind.KeyUp, Key: key));

    public void Type(string text) => waiting.Enqueue(new(Kind.Type, Text: text));

    public void Compose(string text)
    {
        unfinished = text;
        waiting.Enqueue(new(Kind.Compose, Text: text));
    }

    /// <summary>Hands over all that the next frame can tell apart. A button that goes down or up has a frame to itself.</summary>
    public void Deal()
    {
        while (waiting.TryPeek(out var next) && Fits(next))
        {
            Tell(waiting.Dequeue());
            if (next.Kind is Kind.Press or Kind.Release)
                return;
        }
    }

    private void Point(Kind kind, int id, Vector2 position)
    {
        last = position;
        waiting.Enqueue(new(kind, id, position));
    }

    private bool Fits(in Report report) => report.Kind switch
    {
        Kind.Press or Kind.Release => input.Strokes.IsEmpty && !IsDragging(),
        Kind.KeyDown => !input.WentDown(report.Key) || input.Held(report.Key),
        _ => true,
    };

    private bool IsDragging()
    {
        foreach (ref readonly var pointer in input.Pointers)
            if (pointer.Moved != default)
                return true;
        return false;
    }

    private void Tell(in Report report)
    {
        switch (report.Kind)
        {
            case Kind.Move:
                for (int id = Input.Mouse; id >= Input.MouseMiddle; id--)
                    input.Move(id, report.Position);
                break;
            case Kind.Press: input.Press(report.Id, report.Position); break;
            case Kind.Release: input.Release(report.Id, report.Position); break;
            case Kind.Scroll: input.Scroll(report.Steps); break;
            case Kind.KeyDown: input.KeyDown(report.Key); break;
            case Kind.KeyUp: input.KeyUp(report.Key); break;
            case Kind.Type: input.Type(report.Text); break;
            case Kind.Compose: input.Compose(report.Text); break;
        }
    }

    private readonly record struct Report(Kind Kind, int Id = 0, Vector2 Position = default, float Steps = 0, Key Key = Key.None, string Text = "");
}
