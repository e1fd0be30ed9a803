using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Tests.Stages;

/// <summary>What a player has to know to play a level. A lesson is called like the picture of the help page that teaches it.</summary>
internal static class Lessons
{
    /// <summary>The pieces that another one's page explains. Every other piece has a page of its own name.</summary>
    private static readonly Dictionary<string, string> PageOfPiece = new()
    {
        ["ring"] = "treasure",
        ["car"] = "treasure",
        ["teddy"] = "treasure",
        ["bucket"] = "basket",
        ["fence_row"] = "fence",
        ["fence_column"] = "fence",
        ["hatchling"] = "nest",
        ["leaves"] = "hedgehog",
        ["climber_rope"] = "climber",
        ["engine"] = "train",
        ["wagon"] = "train",
        ["rail"] = "train",
        ["tunnel"] = "train",
        ["station"] = "train",
        ["coach"] = "express",
        ["rail_item"] = "express",
        ["rail_plan"] = "express",
        ["linked_crate"] = "linked",
    };

    public static IEnumerable<string> Of(Level level) =>
        Pieces(level).Select(OfPiece).Concat(Tiles(level).Select(OfVariant)).Concat(level.goals.Select(OfGoal))
            .Concat(level.spawners.Select(OfSpawner)).Concat(OfBoard(level)).OfType<string>().Distinct();

    /// <summary>The pieces that stand on the board or that a spawner brings.</summary>
    public static IEnumerable<BlockData> Pieces(Level level) => Tiles(level).Select(static tile => tile.index)
        .Concat(level.spawners.OfType<AssignmentLevelSpawner>().Select(static spawner => spawner.blockID))
        .Concat(level.spawners.OfType<ClimbLevelSpawner>().Select(static spawner => spawner.blockID))
        .Concat(level.GetAvailableColorIndies())
        .Distinct().Select(Block);

    public static bool IsBoss(BlockData block) => block is { sub: BlockSubType.Generator, intervalTurn: > 0 };

    private static IEnumerable<LevelTile> Tiles(Level level) =>
        level.tileLayers.Values.SelectMany(static tiles => tiles).OfType<LevelTile>().Where(static tile => !tile.IsHole);

    private static BlockData Block(int index) => GameTableManager.Instance.GetBlockData(index)!.Value;

    private static string NameOf(BlockData block) => block.resource["block_".Length..];

    /// <summary>Specials are taught where a match first makes them, which no stage text tells.</summary>
    private static string? OfPiece(BlockData block) => block switch
    {
        { type: BlockType.Special or BlockType.Rainbow } => null,
        { type: BlockType.Normal, color: not BlockColor.None } => "help_match",
        _ => PageOfPiece.GetValueOrDefault(NameOf(block), NameOf(block)),
    };

    private static string? OfVariant(LevelTile tile) => (tile, Block(tile.index)) switch
    {
        (BucketTile { collectOrder: > 0 }, _) => "queue",
        (BucketTile bucket, _) when Block(bucket.collectBlock).type != BlockType.Normal => "crib",
        ({ shield: 0 }, _) or (_, { sub: BlockSubType.Generator or BlockSubType.VendingMachine }) => null,
        (_, { sub: BlockSubType.ManualColorTransform }) => "thick_egg",
        (_, { type: BlockType.Special }) => "lasting_bomb",
        _ => "shield",
    };

    private static string? OfGoal(Goal goal) => goal switch
    {
        ReachScoreGoal => "score",
        CollectSpecialBlockGoal => "special_goal",
        CollectRainbowBlockGoal => "rainbow_goal",
        CollectBlockGoal collect => NameOf(Block(collect.collect)) switch
        {
            "leaves" => "leaves",
            "chameleon" => "chameleon_goal",
            "fence_row" => "fence_goal",
            _ => null,
        },
        _ => throw new NotSupportedException($"No page is known for {goal}."),
    };

    private static string? OfSpawner(LevelSpawner spawner) => spawner switch
    {
        RandomLevelSpawner => "mixed",
        ProliferationLevelSpawner { proliferationCount: > 1 } => "swamp",
        AssignmentLevelSpawner dropped => Block(dropped.blockID) switch
        {
            { type: BlockType.Special or BlockType.Rainbow } => "supplies",
            { sub: BlockSubType.GoalCollect or BlockSubType.TrainRailItem } => null,
            _ => "drop",
        },
        _ => null,
    };

    private static IEnumerable<string> OfBoard(Level level)
    {
        var tops = Enumerable.Range(0, level.width).Select(x => level.GetCoord(x, level.GetFirstColumn(x))).Where(static cell => cell >= 0);
        if (!level.spawners.OfType<ColorLevelSpawner>().Any())
            yield return "dry";
        else if (!tops.All(level.IsColorSpawner))
            yield return "spring";
        if (level.goalposts.Count > 0)
            yield return "posts";
        if (level.trainRailGroups.Count > 1)
            yield return "two_trains";
        if (Tiles(level).Count(static tile => IsBoss(Block(tile.index))) > 1)
            yield return "two_bosses";
    }
}
