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
        foreach (var sprite in Get<Tile>()?.Sprites ?? []) sprite.SortingOrder = AboveTheBoard;
    }

    protected IEnumerator<Wait> Visit(Vector3[] points, double stepTime, Curve? curve, Action? callback)
    {
        foreach (var point in points) yield return Wait.For(Tween.Move(Node, point, stepTime, curve));
        callback?.Invoke();
    }
}

/// <summary>Leads through points, each in the same time.</summary>
public sealed class PathMovement : TileMovement
{
    /// <param name="time">Seconds for the whole path.</param>
    public void Move(IReadOnlyList<Vector3> paths, double time, Action? callback) => Start(Visit([.. paths], time / paths.Count, Curve.QuadIn, callback));
}

/// <summary>Leads once round a ring of objects.</summary>
public sealed class SliderMovement : TileMovement
{
    private const double StepTime = 0.15;

    /// <param name="num">The object that it begins after and ends on.</param>
    public void Move(IReadOnlyList<Node> list, int num, Action? callback)
    {
        Vector3[] points = [.. Enumerable.Range(num + 1, list.Count).Select(i => list[i % list.Count].Position)];
        RaiseAboveTheBoard();
        Start(Visit(points, StepTime, curve: null, callback));
    }
}
