using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Engine.Widgets;

/// <summary>Shows one of several texts, and unfolds all of them to choose from.</summary>
public sealed class ChoiceList : Component
{
    private readonly List<string> entries = [];
    private readonly List<Node> rows = [];

    public Label ValueLabel = null!;

    /// <summary>This object is shown while the list is unfolded.</summary>
    public Node Unfolded = null!;

    /// <summary>A hidden button with a label. Each entry gets a copy, named "entry_0" and so on.</summary>
    public Widget Row = null!;

    public IReadOnlyList<string> Entries => entries;

    /// <summary>Raised when the value becomes another one, by a click or by code.</summary>
    public EventList<ChoiceList> Changed { get; } = new();

    public string Value
    {
        get;
        set
        {
            if (field == value)
                return;
            ValueLabel.Text = field = value;
            Changed.Raise(this);
        }
    } = "";

    public void Clear() => entries.Clear();

    public void Add(string entry) => entries.Add(entry);

    /// <summary>The rows hang below it, or stand above it where the screen ends too soon.</summary>
    [Operation]
    public void Unfold()
    {
        Fold();
        float length = (entries.Count + 0.5f) * Row.Height * Node.WorldScale.Y;
        int firstPlace = Node.Position.Y - length < -SceneWorld.Screen.Visible.Y / 2 ? -entries.Count : 1;
        for (int i = 0; i < entries.Count; i++)
            AddRow(i, firstPlace + i);
        Unfolded.Active = true;
    }

    [Operation]
    public void Fold()
    {
        Unfolded.Active = false;
        foreach (var row in rows)
            row.Destroy();
        rows.Clear();
    }

    protected internal override void OnDisable() => Fold();

    private void AddRow(int index, int place)
    {
        string entry = entries[index];
        var row = SceneWorld.Builder.Clone(Row.Node, Unfolded)!;
        row.Name = $"entry_{index}";
        row.LocalPosition = new(0, -place * Row.Height, 0);
        row.GetBelow<Label>(hiddenToo: true)!.Text = entry;
        row.Get<Button>()!.Clicked.Add(_ =>
        {
            Fold();
            Value = entry;
        });
        row.Active = true;
        rows.Add(row);
    }
}
