using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

/// <summary>Puts its shown children on the middles of equal cells, line by line.</summary>
public class GridLayout : Component
{
    public Vector2 Cell { get; set; } = new(200, 200);

    /// <summary>Cells in a line; 0 puts all in one.</summary>
    public int Columns { get; set; }

    /// <summary>Which of the cells' middles lies on the object: a fraction from the first (0, 0) to the last (1, 1).</summary>
    public Vector2 Align { get; set; }

    /// <summary>Whether it lays out again in the next frame.</summary>
    public bool RepositionSoon { get; set; }

    protected internal override double DueIn => RepositionSoon ? 0 : double.PositiveInfinity;

    public void Reposition()
    {
        RepositionSoon = false;
        int count = 0;
        foreach (var child in Node.Children)
            if (child.Active)
                count++;
        if (count == 0)
            return;

        int columns = Columns > 0 ? Math.Min(Columns, count) : count;
        var origin = new Vector2(columns - 1, (count - 1) / columns) * Align;
        int i = 0;
        foreach (var child in Node.Children)
        {
            if (!child.Active)
                continue;

            var place = (new Vector2(i % columns, i / columns) - origin) * Cell;
            child.LocalPosition = new(place.X, -place.Y, child.LocalPosition.Z);
            i++;
        }
    }

    protected internal override void OnFirstFrame() => Reposition();

    protected internal override void OnFrame()
    {
        if (RepositionSoon)
            Reposition();
    }
}
