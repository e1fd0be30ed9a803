using Brambello.Engine.Hosting;

namespace Brambello.Engine.Triggers;

/// <summary>Tests the volumes against each other after every physics step, and tells their listeners what has changed.</summary>
internal sealed class TriggerPairs
{
    private readonly record struct Pair(TriggerVolume Listener, TriggerVolume Other);

    private readonly List<TriggerVolume> volumes = [];
    private readonly List<Pair> touching = new(capacity: 64);
    private readonly List<(Pair Pair, bool Entered)> changes = new(capacity: 64);

    public void Add(TriggerVolume volume) => volumes.Add(volume);

    /// <summary>Its pairs are forgotten without an exit, and are entered anew when it comes back.</summary>
    public void Remove(TriggerVolume volume)
    {
        volumes.Remove(volume);
        touching.RemoveAll(pair => pair.Listener == volume || pair.Other == volume);
    }

    public void Step()
    {
        changes.Clear();
        foreach (var pair in touching)
            if (!pair.Listener.Overlaps(pair.Other))
                changes.Add((pair, Entered: false));
        foreach (var listener in volumes)
            if (listener.HasListener)
                FindEntries(listener);

        // Listeners may switch volumes, so they are told only when all tests are done.
        foreach (var (pair, entered) in changes)
        {
            if (!IsOn(pair.Listener) || !IsOn(pair.Other))
                continue;

            if (entered)
                touching.Add(pair);
            else
                touching.Remove(pair);
            Tell(pair, entered);
        }
    }

    private static bool IsOn(TriggerVolume volume) => volume is { Running: true, Destroyed: false };

    private void FindEntries(TriggerVolume listener)
    {
        foreach (var other in volumes)
            if (other != listener && listener.Overlaps(other) && !touching.Contains(new(listener, other)))
                changes.Add((new(listener, other), Entered: true));
    }

    private static void Tell(Pair pair, bool entered)
    {
        var components = pair.Listener.Node.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not ({ Running: true, Destroyed: false } and ITriggered listener))
                continue;

            try
            {
                if (entered)
                    listener.OnTriggerEnter(pair.Other.Node);
                else
                    listener.OnTriggerExit(pair.Other.Node);
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }
}
