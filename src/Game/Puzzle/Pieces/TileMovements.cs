using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>Moves a piece in a way that its own move sequence doesn't know.</summary>
public abstract class TileMovement : Component
{
    private const int AboveTheBoard = 200;

    protected void RaiseAboveTheBoard()
    {
        foreach (var sprite in Get<Tile>()?.Sprites ?? [])
            sprite.SortingOrder = AboveTheBoard;
    }
}

/// <summary>
/// Visits points in the order they came in. More can be added while it is under way, and it arrives only once. The game doesn't use it yet.
/// </summary>
public abstract class QueueMovement : TileMovement
{
    private readonly Queue<Vector3> points = [];
    private Routine? way;
    private double stepTime;
    private Action? mArriveCallback;

    /// <param name="stepTime">Seconds to each point, by the number of those that are still to be visited.</param>
    protected void Visit(IEnumerable<Vector3> more, Func<int, double> stepTime, Curve? curve, Action? callback)
    {
        if (way is not { Ended: false })
            points.Clear();
        foreach (var point in more)
            points.Enqueue(point);
        (this.stepTime, mArriveCallback) = (stepTime(points.Count), callback);
        if (way is not { Ended: false })
            way = Start(Visit(curve));
    }

    private IEnumerator<Wait> Visit(Curve? curve)
    {
        while (points.TryDequeue(out var point))
            yield return Wait.For(Tween.Move(Node, point, stepTime, curve));
        way = null; // the callback may send it on at once
        mArriveCallback?.Invoke();
    }
}

/// <summary>Leads through points, each in the same time. The game doesn't use it yet.</summary>
public sealed class PathMovement : QueueMovement
{
    /// <param name="time">Seconds for the whole path.</param>
    public void Move(IReadOnlyList<Vector3> paths, double time, Action? callback) => Visit(paths, count => time / count, Curve.QuadIn, callback);
}

/// <summary>Leads once round a ring of objects. The game doesn't use it yet.</summary>
public sealed class SliderMovement : QueueMovement
{
    private const double StepTime = 0.15;

    /// <param name="num">The object that it begins after and ends on.</param>
    public void Move(IReadOnlyList<Node> list, int num, Action? callback)
    {
        RaiseAboveTheBoard();
        Visit(Enumerable.Range(num + 1, list.Count).Select(i => list[i % list.Count].Position), static _ => StepTime, curve: null, callback);
    }
}
