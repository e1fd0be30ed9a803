using System.Text;
using System.Text.Json;
using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Core.Json;

namespace Brambello.Game.Puzzle.Levels;

/// <summary>Level files: one JSON text for each level.</summary>
public static class LevelFile
{
    /// <summary>The most cells along a side.</summary>
    private const int Longest = 64;

    private const int HeaviestColor = 10_000;

    /// <summary>One colour comes less than so many times as often as all others together.</summary>
    private const int MostOfOneColor = 50;

    /// <summary>The classes that a level file may name.</summary>
    public static JsonRecords Records { get; } = new("PlayOrchard.Game.Common",
        typeof(Level),
        typeof(LevelTile), typeof(ColorTile), typeof(SpecialTile), typeof(RainbowTile), typeof(ObstacleTile), typeof(TrainHeadTile), typeof(TrainRailTile),
        typeof(CollectTile), typeof(LockTransformTile), typeof(BucketTile), typeof(PartitionTile), typeof(HoleTile),
        typeof(Goal), typeof(ReachScoreGoal), typeof(CollectBlockGoal), typeof(CollectColorBlockGoal), typeof(CollectSpecialBlockGoal),
        typeof(CollectRainbowBlockGoal), typeof(CollectObstacleBlockGoal), typeof(DestroyAllProliferationGoal),
        typeof(LevelSpawner), typeof(DynamicLevelSpawner), typeof(ColorLevelSpawner), typeof(AssignmentLevelSpawner), typeof(ClimbLevelSpawner),
        typeof(GeneratorLevelSpawner), typeof(RandomLevelSpawner), typeof(ProliferationLevelSpawner), typeof(TrainRailLevelSpawner));

    /// <summary>Loads a level. Returns null, and logs why, when there is no such level or its file is broken.</summary>
    public static Level? Load(int number)
    {
        string path = ResourceUtils.GetLevelDataPath($"{number}.json");
        try
        {
            if (FileUtils.LoadJsonText(path) is { } text && Records.Read<Level>(text) is { } level)
            {
                Check(level);
                level.id = number;
                level.hash = ContentHash.Of(Encoding.UTF8.GetBytes(text));
                level.CheckGoalsBaseId();
                return level;
            }

            Log.Error($"{path}: there is no such level.");
        }
        catch (JsonException e)
        {
            Log.Error($"{path}: {e.Message}");
        }

        return null;
    }

    /// <summary>
    /// Whether colours can fall with these weights. The more often one of them comes, the longer a board takes to rest after a move:
    /// about half a minute at the limit, and minutes far beyond it.
    /// </summary>
    public static bool AreSoundWeights(IReadOnlyCollection<int> weights)
    {
        if (weights.Count == 0)
            return true;
        return weights.All(static weight => weight is >= 0 and <= HeaviestColor) && weights.Max() < MostOfOneColor * (weights.Sum() - weights.Max());
    }

    private static void Check(Level level)
    {
        if (level.width is < 1 or > Longest || level.height is < 1 or > Longest)
            throw new JsonException($"A board of {level.width} x {level.height} cells.");
        if (Parts(level).Contains(null))
            throw new JsonException("Something that the level needs is null.");
        if (!AreSoundWeights(level.availableProbs.Values))
            throw new JsonException("The colours' weights are absurd.");
        if (level.trainRailGroups.Values.Any(rail => rail.Exists(cell => level.GetCoordToXY(cell) is null)))
            throw new JsonException("A rail leaves the board.");
    }

    private static IEnumerable<object?> Parts(Level level) =>
    [
        level.tileLayers, level.spawnerGroups, level.trainRailGroups, level.goals, level.spawners, level.availableColors, level.availableProbs, level.goalposts,
        .. level.goals ?? [], .. level.spawners ?? [], .. level.spawnerGroups?.Values.AsEnumerable() ?? [],
        .. level.trainRailGroups?.Values.AsEnumerable() ?? [],
    ];
}
