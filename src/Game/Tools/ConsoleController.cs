/*
 * Keeps the newest console lines in a queue and rewrites the whole label from it after each
 * change.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Tools;

/// <summary>Shows the latest lines of the console.</summary>
public sealed class ConsoleController : Component
{
    private const int MostLines = 100;

    private readonly Queue<string> lines = new();

    public Label? mOutput;

    public IReadOnlyCollection<string> Lines => lines;

    public void AddLine(string line)
    {
        // At 100 lines the oldest leaves before the new one enters, so the limit holds.
        if (lines.Count == MostLines)
            lines.Dequeue();
        lines.Enqueue(line);
        Show();
    }

    public void Clear()
    {
        lines.Clear();
        Show();
    }

    private void Show() => mOutput.SetText(string.Join('\n', lines));
}
