using Brambello.Engine.Scenes;

namespace Brambello.Engine.Tweens;

/// <summary>The tweens and sequences of a world that are under way, in the order they began.</summary>
public sealed class TweenList
{
    private readonly List<Motion> all = [];

    public int Count => all.Count;

    /// <summary>Stops the one with this id; see <see cref="Motion.Kill"/>.</summary>
    public void Kill(int id, bool complete = false)
    {
        for (int i = 0; i < all.Count; i++)
            if (all[i].Id == id)
                all[i].Kill(complete);
    }

    /// <summary>Stops all that moves an object, or something below it.</summary>
    public void Kill(Node node)
    {
        for (int i = 0; i < all.Count; i++)
            if (all[i].Moves(node))
                all[i].Kill();
    }

    internal void Add(Motion motion) => all.Add(motion);

    internal void Remove(Motion motion) => all.Remove(motion);

    internal void Step()
    {
        bool ended = false;
        for (int i = 0, count = all.Count; i < count; i++)
        {
            all[i].Step();
            ended |= !all[i].Active;
        }

        if (ended)
            all.RemoveAll(static m => !m.Active);
    }

    internal double DueIn()
    {
        double due = double.PositiveInfinity;
        foreach (var motion in all)
            due = Math.Min(due, motion.DueIn());
        return due;
    }
}
