namespace Brambello.Game.Puzzle.Spawners;

/// <summary>A spawner as it is saved with a running stage. A derived class that has more to keep adds a record class, as pieces do.</summary>
public class SpawnerCache
{
    public int index, group;

    public virtual void Update(TileSpawner spawner) => (index, group) = (spawner.Index, spawner.GetGroupID());
}
