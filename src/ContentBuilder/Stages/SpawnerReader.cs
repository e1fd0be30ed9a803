using Brambello.Game.Puzzle.Levels;

namespace Brambello.ContentBuilder.Stages;

/// <summary>Adds the spawner that a line "spawner ..." describes to its phase.</summary>
internal static class SpawnerReader
{
    public static void Read(Entry entry, PhaseReader phase, Legend legend)
    {
        switch (entry.Words)
        {
            case [_, "nothing"]: break;
            case [_, "colours", ..]: phase.AddSpawner(new ColorLevelSpawner(), phase.Cells(entry, first: 2)); break;
            case [_, "spread", var name, var count]:
                phase.AddSpawner(new ProliferationLevelSpawner { blockID = Legend.Block(entry, name).index, proliferationCount = entry.Number(count) }, []);
                break;
            case [_, "generate", var name, var count]:
                phase.AddSpawner(new GeneratorLevelSpawner { blockID = Legend.Block(entry, name).index, maxSpawnCount = entry.Number(count) }, []);
                break;
            case [_, "mix", var count, var name, "with", var others, ..]:
                phase.AddSpawner(new RandomLevelSpawner
                {
                    mainBlockID = legend.Find(entry, name).index,
                    mainBlockCount = entry.Number(count),
                    subBlockIDs = [.. others.Select(letter => legend.Find(entry, letter.ToString()).index)],
                }, phase.Cells(entry, first: 6));
                break;
            case [_, "drop", var count, var name, "most", var most, ..]:
                phase.AddSpawner(new AssignmentLevelSpawner
                {
                    blockID = legend.Find(entry, name).index,
                    maxSpawnCount = entry.Number(count),
                    activityLimitCount = entry.Number(most),
                }, phase.Cells(entry, first: 6));
                break;
            case [_, "climb", var count, var name, "most", var most, "every", var moves, ..]:
                bool isStarted = entry.Words is [_, _, _, _, _, _, _, _, "now", ..];
                phase.AddSpawner(new ClimbLevelSpawner
                {
                    blockID = legend.Find(entry, name).index,
                    spawnTileCount = entry.Number(count),
                    activityLimitCount = entry.Number(most),
                    spawnTurnCount = entry.Number(moves),
                    isStarted = isStarted,
                }, phase.Cells(entry, first: isStarted ? 9 : 8));
                break;
            default: throw entry.Wrong("there is no such spawner");
        }
    }
}
