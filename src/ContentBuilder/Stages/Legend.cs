using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Stages;

/// <summary>What the letters in the grids stand for: a piece of the block table, and what is special about this one.</summary>
internal sealed class Legend
{
    public const char Hole = '#', Nothing = '.', RandomColor = 'r';

    private readonly Dictionary<char, Entry> letters;

    /// <param name="common">Its letters hold as long as the entry doesn't explain them anew.</param>
    public Legend(Entry? entry, Legend? common = null)
    {
        letters = common is null ? [] : new(common.letters);
        foreach (var letter in entry?.Below ?? [])
        {
            if (letter.Words is [])
                continue;
            if (letter.Name is not [var name] || name is Hole or Nothing or RandomColor)
                throw letter.Wrong($"\"{letter.Name}\" can't be explained");
            if (entry!.Find(letter.Name) != letter)
                throw letter.Wrong($"{name} is explained already");
            letters[name] = letter;
            Create(name, letter);
        }
    }

    /// <summary>The block of a name, as its template has it: "crate" is the first row of block_crate.</summary>
    /// <param name="hits">How many hits it still takes; 0 for the first row.</param>
    public static BlockData Block(Entry place, string name, int hits = 0)
    {
        foreach (var row in GameTableManager.Instance.FindTable<BlockData>()!)
            if (row.resource == "block_" + name && (hits == 0 || row.transitionStep == hits))
                return row;
        throw place.Wrong(hits == 0 ? $"there is no piece {name}" : $"there is no {name} of {hits} hits");
    }

    /// <summary>The block of a letter or a name.</summary>
    public BlockData Find(Entry place, string word) =>
        word is [var letter] ? GameTableManager.Instance.GetBlockData(Create(letter, place).index)!.Value : Block(place, word);

    /// <param name="place">The line that the letter stands in.</param>
    public LevelTile Create(char letter, Entry place)
    {
        if (letter == Hole)
            return new HoleTile();
        if (letter == RandomColor)
            return new ColorTile { color = BlockColor.Random, index = GameTableManager.Instance.GetBlockIndexByColor(BlockColor.Blue)!.Value };
        if (!letters.TryGetValue(letter, out var entry))
            throw place.Wrong($"the legend doesn't know {letter}");

        bool hasHits = entry.Words is [_, _, "hits", ..];
        var block = Block(entry, entry.Word(1), hasHits ? entry.Number(3) : 0);
        var record = Record(block);
        record.index = block.index;
        for (int i = hasHits ? 4 : 2; i < entry.Words.Length; i++)
        {
            switch (entry.Words[i], record)
            {
                case ("shield", _): record.shield = entry.Number(++i); break;
                case ("group", _): record.group = entry.Number(++i); break;
                case ("open", LockTransformTile locked): locked.startStep = 2; break;
                case ("cars", TrainHeadTile train): train.tailCount = entry.Number(++i); break;
                case ("collects", BucketTile bucket):
                    bucket.collectCount = entry.Number(++i);
                    bucket.collectBlock = Block(entry, entry.Word(++i)).index;
                    break;
                case ("order", BucketTile bucket): bucket.collectOrder = entry.Number(++i); break;
                default: throw entry.Wrong($"\"{entry.Words[i]}\" says nothing about {entry.Words[1]}");
            }
        }

        return record;
    }

    private static LevelTile Record(in BlockData block) => block switch
    {
        { type: BlockType.Normal, color: not BlockColor.None } => new ColorTile { color = block.color },
        { type: BlockType.Special } => new SpecialTile(),
        { type: BlockType.Rainbow } => new RainbowTile(),
        { type: BlockType.Partition } => new PartitionTile(),
        { sub: BlockSubType.PieceCollect } => new CollectTile(),
        { sub: BlockSubType.LockTransform } => new LockTransformTile(),
        { sub: BlockSubType.Bucket } => new BucketTile(),
        { sub: BlockSubType.GeneralTrainHead or BlockSubType.ExpressTrainHead } => new TrainHeadTile(),
        { sub: BlockSubType.TrainRail } => new TrainRailTile(),
        _ => new ObstacleTile(),
    };
}
