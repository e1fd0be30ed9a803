namespace Brambello.Engine.Scenes;

/// <summary>Components in the order they came. One that leaves makes a hole, so that loops over the list may go on meanwhile.</summary>
/// <param name="moved">Tells a component its new place when holes are closed.</param>
internal sealed class ComponentList(Action<Component, int> moved)
{
    private readonly List<Component?> places = [];
    private int holes;

    public int Count => places.Count;

    public Component? this[int place] => places[place];

    /// <summary>Returns its place.</summary>
    public int Add(Component component)
    {
        places.Add(component);
        return places.Count - 1;
    }

    public void RemoveAt(int place)
    {
        places[place] = null;
        holes++;
    }

    /// <summary>Closes the holes when there are enough of them to be worth it, and returns whether it did.</summary>
    public bool Tidy()
    {
        if (holes * 4 <= places.Count)
            return false;

        int kept = 0;
        for (int i = 0; i < places.Count; i++)
        {
            if (places[i] is not { } component)
                continue;
            moved(component, kept);
            places[kept++] = component;
        }

        places.RemoveRange(kept, places.Count - kept);
        holes = 0;
        return true;
    }
}
