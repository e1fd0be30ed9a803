using Brambello.Game.Core.Packing;

namespace Brambello.Game.State.Sections;

/// <summary>
/// A part of the player's state. It belongs to its file, and a sync replaces the file: ask the store for it each time, never keep it.
/// </summary>
public abstract class GameCacheBase : IPacked
{
    public long time;
    public string sig = "";

    public virtual void Pack(ref Packer p)
    {
        p.Value(ref time);
        p.Value(ref sig);
    }
}
