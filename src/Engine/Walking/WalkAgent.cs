using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Walking;

/// <summary>
/// Walks its object along paths, on game time, and turns the object's +z the way it goes.
/// While it is switched off, the object may be put anywhere, and others still walk around it.
/// Switched on, it steps to the nearest walkable point.
/// </summary>
public sealed class WalkAgent : Component
{
    private const float BrakingDistance = 1, ArrivalDistance = 0.02f, DegreesPerSecond = 540;

    /// <summary>Units a second by which a standing agent gives way at most.</summary>
    private const float StandingPush = 1;

    /// <summary>A walking agent is pushed by at most this share of its own pace, so that it always gets through.</summary>
    private const float WalkingPush = 0.7f;

    private readonly List<Vector2> corners = new(capacity: 32);

    public float Speed { get; set; } = 1;

    /// <summary>Agents that are closer than the sum of their radii push each other apart.</summary>
    public float Radius { get; set; } = 0.5f;

    /// <summary>An agent does not give way to those with a higher number.</summary>
    public int AvoidancePriority { get; set; } = 50;

    /// <summary>A stopped agent keeps its path but does not walk.</summary>
    public bool Stopped { get; set; }

    /// <summary>Full speed towards the next corner, falling to zero over the last unit of the path.</summary>
    public Vector3 DesiredVelocity
    {
        get
        {
            if (Stopped || corners.Count == 0)
                return Vector3.Zero;
            var velocity = Direction(corners[0] - Place) * Math.Max(0, Speed) * Math.Min(1, RemainingDistance / BrakingDistance);
            return new(velocity.X, 0, velocity.Y);
        }
    }

    public float RemainingDistance
    {
        get
        {
            float distance = 0;
            for (int i = 0; i < corners.Count; i++)
                distance += Vector2.Distance(i == 0 ? Place : corners[i - 1], corners[i]);
            return distance;
        }
    }

    protected internal override double DueIn => corners.Count > 0 ? 0 : double.PositiveInfinity;

    private WalkMap Map => SceneWorld.Walking;

    private Vector2 Place
    {
        get => WalkMap.Flat(Node.Position);
        set => Node.Position = new(value.X, Node.Position.Y, value.Y);
    }

    /// <summary>Takes over the corners of a path that begins where the agent stands.</summary>
    public void Follow(WalkPath path)
    {
        StepOntoGrid();
        corners.Clear();
        foreach (var corner in path.Corners)
            if (corners.Count > 0 || corner != Place)
                corners.Add(corner);
    }

    public void DropPath() => corners.Clear();

    protected internal override void OnCreate() => Map.Agents.Add(this);

    protected internal override void OnEnable() => StepOntoGrid();

    protected internal override void OnDisable() => DropPath();

    protected internal override void OnDestroy() => Map.Agents.Remove(this);

    protected internal override void OnFrame()
    {
        float seconds = SceneWorld.Clock.Delta;
        var velocity = DesiredVelocity;
        float pace = velocity.Length();
        if (pace > 0)
        {
            Node.TurnTowards(float.RadiansToDegrees(MathF.Atan2(velocity.X, velocity.Z)), DegreesPerSecond * seconds);
            Advance(pace * seconds);
        }

        GiveWay(WalkMap.Flat(velocity), (pace > 0 ? pace * WalkingPush : StandingPush) * seconds);
    }

    private static Vector2 Direction(Vector2 way) => way == Vector2.Zero ? way : Vector2.Normalize(way);

    private void StepOntoGrid()
    {
        if (Map.Sample(Node.Position) is { } nearest)
            Node.Position = nearest;
    }

    private void Advance(float distance)
    {
        var place = Place;
        while (corners.Count > 0)
        {
            float toCorner = Vector2.Distance(place, corners[0]);
            if (toCorner > distance + ArrivalDistance)
            {
                place = Vector2.Lerp(place, corners[0], distance / toCorner);
                break;
            }

            place = corners[0];
            corners.RemoveAt(0);
            distance = Math.Max(0, distance - toCorner);
        }

        Place = place;
    }

    /// <summary>A push is refused when it leads off the grid or out of sight of the next corner.</summary>
    private void GiveWay(Vector2 velocity, float most)
    {
        var place = Place;
        var push = Vector2.Zero;
        foreach (var other in Map.Agents)
            if (other != this && other.Node.Shown && other.AvoidancePriority <= AvoidancePriority)
                push += PushFrom(other, place, velocity);
        if (push == Vector2.Zero)
            return;

        var pushed = place + Direction(push) * Math.Min(1, push.Length()) * most;
        if (Map.Grid.IsClear(place, pushed) && (corners.Count == 0 || Map.Grid.IsClear(pushed, corners[0])))
            Place = pushed;
    }

    /// <summary>The push grows to its full length of 1 halfway into the other agent. One that lies ahead pushes sideways, which leads around it.</summary>
    private Vector2 PushFrom(WalkAgent other, Vector2 place, Vector2 velocity)
    {
        var away = place - other.Place;
        float room = Radius + other.Radius;
        if (away.LengthSquared() >= room * room)
            return Vector2.Zero;

        float strength = 2 * (1 - away.Length() / room);
        if (away == Vector2.Zero)
            away = Id < other.Id ? Vector2.UnitX : -Vector2.UnitX;
        if (Vector2.Dot(away, velocity) >= 0)
            return Direction(away) * strength;
        var right = Direction(new(velocity.Y, -velocity.X));
        return (Vector2.Dot(away, right) >= 0 ? right : -right) * strength;
    }
}
