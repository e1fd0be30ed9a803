using System.Numerics;

namespace Brambello.Engine.Walking;

/// <summary>Finds paths over one grid with A* and pulls them straight. It keeps its buffers from search to search.</summary>
internal sealed class PathFinder(WalkGrid grid)
{
    private static readonly Cell[] steps = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1), new(1, 1), new(1, -1), new(-1, 1), new(-1, -1)];

    private readonly float[] costs = new float[grid.Count];
    private readonly int[] towardsGoal = new int[grid.Count];
    private readonly PriorityQueue<(int Index, float Cost), float> open = new(grid.Count);

    public WalkGrid Grid => grid;

    /// <summary>Adds the corners of a path between two walkable points, the last being the goal. It adds nothing when there is no path.</summary>
    public void Find(Vector2 from, Vector2 to, List<Vector2> corners)
    {
        if (grid.IsClear(from, to))
            corners.Add(to);
        else if (Search(Cell.At(from), Cell.At(to)))
            Straighten(from, to, corners);
    }

    /// <summary>The search runs from the goal to the start, so that its links can be followed in walking order.</summary>
    private bool Search(Cell start, Cell goal)
    {
        Array.Fill(costs, float.PositiveInfinity);
        open.Clear();
        Reach(goal, from: -1, cost: 0, start);
        while (open.TryDequeue(out var entry, out _))
        {
            if (entry.Cost > costs[entry.Index])
                continue;

            var cell = grid.CellAt(entry.Index);
            if (cell == start)
                return true;

            foreach (var step in steps)
            {
                var next = new Cell(cell.X + step.X, cell.Z + step.Z);
                bool cutsCorner = !grid.Contains(cell with { X = next.X }) || !grid.Contains(cell with { Z = next.Z });
                if (grid.Contains(next) && !cutsCorner)
                    Reach(next, entry.Index, entry.Cost + Vector2.Distance(cell.Centre, next.Centre), start);
            }
        }

        return false;
    }

    private void Reach(Cell cell, int from, float cost, Cell start)
    {
        int index = grid.IndexOf(cell);
        if (cost >= costs[index])
            return;

        costs[index] = cost;
        towardsGoal[index] = from;
        open.Enqueue((index, cost), cost + Vector2.Distance(cell.Centre, start.Centre));
    }

    /// <summary>Keeps a corner only where the next cell can't be seen from the corner before.</summary>
    private void Straighten(Vector2 from, Vector2 to, List<Vector2> corners)
    {
        var (corner, seen) = (from, from);
        for (int index = grid.IndexOf(Cell.At(from)); index >= 0; index = towardsGoal[index])
            LookAt(grid.CellAt(index).Centre);
        LookAt(to);
        corners.Add(to);

        void LookAt(Vector2 point)
        {
            if (!grid.IsClear(corner, point))
            {
                corner = seen;
                corners.Add(corner);
            }

            seen = point;
        }
    }
}
