/*
 * Copies a template line into a table for each logged text and, while unfolded, scrolls to the
 * newest one. AddLogText is static and reaches the window through the reference that OnCreate
 * stores. Lines that arrive while the window is folded are still added; unfolding it then lays out
 * the table and scrolls.
 */
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Tools.Developer;

/// <summary>Shows lines of text on the screen. It can be folded away.</summary>
public sealed class WindowDebugLog : Component
{
    private const int Folded = 0, Unfolded = 1;

    private sealed class Statics
    {
        public WindowDebugLog? mInstance;
    }

    private Routine? scrolling;

    public ScrollView? mScroll;
    public Table? mTable;

    /// <summary>The folded view and the open one.</summary>
    public Node[] mGroups = [];

    /// <summary>Each line is a copy of this.</summary>
    public Node? mItem;

    public bool mIsOpen { get; private set; }

    /// <summary>Without such a window the line is lost.</summary>
    public static void AddLogText(string text) => Run.Of<Statics>().mInstance.Alive()?.AddLine(text);

    public void ShowGroup(int index)
    {
        mGroups.ShowGroupArrayObject(index);
        mIsOpen = index == Unfolded;
        if (mIsOpen)
            ShowLastLine();
    }

    [Operation]
    public void OnOpen() => ShowGroup(Unfolded);

    [Operation]
    public void OnClose() => ShowGroup(Folded);

    protected override void OnCreate()
    {
        // A window created later takes this place and receives the lines from then on.
        Run.Of<Statics>().mInstance = this;
        OnOpen();
    }

    private void AddLine(string text)
    {
        // If the table, the template line or the copy is missing, the text is dropped without an
        // error.
        if (mTable is null || mItem is null || SceneWorld.Builder.Clone(mItem, mTable.Node) is not { } line)
            return;

        line.GetOrAdd<Label>().Text = text;
        line.Active = true;
        if (mIsOpen)
            ShowLastLine();
    }

    private void ShowLastLine()
    {
        mTable?.Reposition();
        // Ends a scroll that is still waiting, so several lines in one frame lead to a single
        // scroll.
        Stop(scrolling);
        scrolling = Start(ScrollToEnd());
    }

    private IEnumerator<Wait> ScrollToEnd()
    {
        // The bounds are measured one frame after the table was laid out, and only then does the
        // view go to its end.
        yield return Wait.Frame;
        mScroll?.InvalidateBounds();
        mScroll?.SetDragAmount(1, 1);
    }
}
