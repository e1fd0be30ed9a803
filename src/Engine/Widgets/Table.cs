using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

public enum TableOrder { Tree, Name }

/// <summary>Lays out its shown children in rows by the bounds of their widgets.</summary>
public class Table : Component
{
    private readonly List<(Node Child, Bounds2 Bounds)> cells = [];
    private readonly List<float> columnWidths = [];
    private readonly List<float> rowHeights = [];

    /// <summary>Cells in a row; 0 puts all in one.</summary>
    public int Columns { get; set; }

    /// <summary>Rows follow one another upwards instead of downwards.</summary>
    public bool Upwards { get; set; }

    /// <summary>Room between neighbouring cells.</summary>
    public Vector2 Padding { get; set; }

    /// <summary>Which point of the whole table lies on the object: a fraction from the top left corner.</summary>
    public Vector2 Align { get; set; }

    /// <summary>Where a smaller child stands in its cell: a fraction from the top left corner.</summary>
    public Vector2 CellAlign { get; set; } = new(0, 0.5f);

    public TableOrder Order { get; set; }

    /// <summary>Whether it lays out again in the next frame.</summary>
    public bool RepositionSoon { get; set; }

    public EventList<Table> Repositioned { get; } = new();

    protected internal override double DueIn => RepositionSoon ? 0 : double.PositiveInfinity;

    protected internal override void OnFirstFrame() => Reposition();

    protected internal override void OnFrame()
    {
        if (RepositionSoon)
            Reposition();
    }

    public void Reposition()
    {
        RepositionSoon = false;
        Measure();
        float width = Sum(columnWidths, Padding.X), height = Sum(rowHeights, Padding.Y);
        float left = -width * Align.X, top = height * Align.Y, x = left, y = top;
        int columns = Math.Max(1, columnWidths.Count);
        for (int i = 0; i < cells.Count; i++)
        {
            var (child, bounds) = cells[i];
            int column = i % columns, row = i / columns;
            if (column == 0)
                x = left;
            if (column == 0 && row > 0)
                y -= rowHeights[row - 1] + Padding.Y;
            float room = columnWidths[column] - bounds.Size.X, spare = rowHeights[row] - bounds.Size.Y;
            var corner = new Vector2(x + room * CellAlign.X, y - spare * CellAlign.Y); // top left of the child
            if (Upwards)
                corner.Y = 2 * top - height - corner.Y + bounds.Size.Y;
            child.LocalPosition += new Vector3(corner.X - bounds.Min.X, corner.Y - bounds.Max.Y, 0);
            x += columnWidths[column] + Padding.X;
        }

        Repositioned.Raise(this);
    }

    private void Measure()
    {
        cells.Clear();
        columnWidths.Clear();
        rowHeights.Clear();
        foreach (var child in Node.Children)
        {
            if (!child.Active)
                continue;

            var bounds = Layout.BoundsOf(child, Node, hiddenToo: !Node.Shown);
            if (bounds.Any)
                cells.Add((child, bounds));
        }

        if (Order == TableOrder.Name)
            cells.Sort(static (a, b) => string.CompareOrdinal(a.Child.Name, b.Child.Name));
        int columns = Columns > 0 ? Math.Min(Columns, cells.Count) : cells.Count;
        for (int i = 0; i < cells.Count; i++)
        {
            var size = cells[i].Bounds.Size;
            int column = i % columns, row = i / columns;
            if (row == 0)
                columnWidths.Add(0);
            if (column == 0)
                rowHeights.Add(0);
            columnWidths[column] = Math.Max(columnWidths[column], size.X);
            rowHeights[row] = Math.Max(rowHeights[row], size.Y);
        }
    }

    private static float Sum(List<float> sizes, float padding)
    {
        float sum = Math.Max(0, sizes.Count - 1) * padding;
        foreach (float size in sizes)
            sum += size;
        return sum;
    }
}
