namespace Brambello.Game.Puzzle.Spawners;

/// <summary>A spawner as it is saved with a running stage. A kind that has more to keep adds a record class, as pieces do.</summary>
public class SpawnerCache
{
    public int index, group;

    public virtual void Update(TileSpawner spawner) => (index, group) = (spawner.Index, spawner.GetGroupID());
}

public sealed class AssignementSpawnerCache : SpawnerCache
{
    public int spawnedCount, accumulateCount;

    public override void Update(TileSpawner spawner)
    {
        base.Update(spawner);
        if (spawner is AssignmentSpawner assigned) (spawnedCount, accumulateCount) = (assigned.CurrentSpawnedCount, assigned.CurrentAccumulateCount);
    }
}
