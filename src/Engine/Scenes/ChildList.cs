namespace Brambello.Engine.Scenes;

/// <summary>The living children of a node, for <c>foreach</c> without an allocation.</summary>
public readonly struct ChildList(List<Node> all)
{
    public Enumerator GetEnumerator() => new(all);

    public struct Enumerator(List<Node> all)
    {
        private int next;

        public Node Current { get; private set; } = null!;

        public bool MoveNext()
        {
            while (next < all.Count)
            {
                Current = all[next++];
                if (!Current.Destroyed)
                    return true;
            }

            return false;
        }
    }
}
