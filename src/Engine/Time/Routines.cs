using Brambello.Engine.Scenes;

namespace Brambello.Engine.Time;

/// <summary>All routines of a world, in the order they started.</summary>
public sealed class Routines
{
    private readonly List<Routine> all = [];
    private bool someEnded, awaitedEnded;

    internal Routines(Clock clock) => Clock = clock;

    public int Count => all.Count;

    internal Clock Clock { get; }

    /// <summary>Whether a routine has gone on since this was last cleared.</summary>
    internal bool Moved { get; set; }

    internal Routine Start(Component owner, IEnumerator<Wait> body)
    {
        var routine = new Routine(this, owner, body);
        all.Add(routine);
        owner.RoutineCount++;
        if (owner.Destroyed || !owner.Node.Shown)
            routine.Stop();
        else
            routine.Run();
        return routine;
    }

    internal void StopAll(Component owner)
    {
        for (int i = 0; i < all.Count && owner.RoutineCount > 0; i++)
            if (all[i].Owner == owner)
                all[i].Stop();
    }

    internal void Left(Routine routine, bool awaited)
    {
        routine.Owner.RoutineCount--;
        someEnded = true;
        awaitedEnded |= awaited;
    }

    internal void Step()
    {
        for (int i = 0, count = all.Count; i < count; i++)
            if (all[i].WaitsFor is not (Wait.Kind.Physics or Wait.Kind.EndOfFrame))
                all[i].Step();
        while (awaitedEnded)
        {
            // Who waits for a routine that ended after its own turn loses no frame.
            awaitedEnded = false;
            for (int i = 0; i < all.Count; i++)
                if (all[i].WaitsFor == Wait.Kind.Routine)
                    all[i].Step();
        }

        Tidy();
    }

    internal void AfterPhysics() => Release(Wait.Kind.Physics);

    internal void EndOfFrame()
    {
        Release(Wait.Kind.EndOfFrame);
        Tidy();
    }

    internal double DueIn()
    {
        double due = double.PositiveInfinity;
        foreach (var routine in all)
            due = Math.Min(due, routine.DueIn);
        return due;
    }

    private void Release(Wait.Kind kind)
    {
        for (int i = 0, count = all.Count; i < count; i++)
            if (all[i].WaitsFor == kind)
                all[i].Release();
    }

    private void Tidy()
    {
        if (!someEnded)
            return;
        someEnded = false;
        all.RemoveAll(static r => r.Ended);
    }
}
