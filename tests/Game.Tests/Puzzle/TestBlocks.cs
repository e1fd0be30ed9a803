using System.Globalization;
using System.Numerics;
using System.Reflection;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>
/// The blocks and rules that the tests play with, each block with a letter. Change them before the first board is built.
/// Colours R G B Y P O; specials h (row), v (column), t and l (3 x 3), m (missile), a and b (rainbow).
/// </summary>
public sealed class TestBlocks
{
    private static readonly BlockData plain = new()
    {
        layer = TileLayer.Center,
        destructCheck = 1,
        specialExplodeCheck = 1,
        nearExplodeMatch = BlockColor.None,
        overlapExplodeMatch = BlockColor.None,
        icon = "",
        scoreColor = "#FFFFFF",
    };

    private readonly Dictionary<char, int> ids = [];

    public List<BlockData> Rows { get; } = [];
    public List<BlockMatchData> Rules { get; } = [];
    public List<BlockMixhintData> Hints { get; } = [];

    public List<BlockExplodeRangeData> Ranges { get; } =
    [
        new() { index = 1, coordinate1 = [new(0, -1, 0, 1)] }, new() { index = 2, coordinate1 = [new(0, 1, 0, -1)] },
        new() { index = 3, coordinate1 = [new(0, 2, 0, 2)] },
    ];

    public TestBlocks()
    {
        foreach (var (letter, color) in new[]
                 {
                     ('B', BlockColor.Blue), ('G', BlockColor.Green), ('O', BlockColor.Orange),
                         ('P', BlockColor.Purple), ('R', BlockColor.Red), ('Y', BlockColor.Yellow),
                 })
            Add(letter, Colour(color));

        Rule(1, BlockMatchType.Horizontal, 3, 0, priority: 1);
        Rule(2, BlockMatchType.Vertical, 0, 3, priority: 1);
        Rule(3, BlockMatchType.Square, 2, 2, priority: 10);
        Rule(4, BlockMatchType.Horizontal, 4, 0, priority: 20);
        Rule(5, BlockMatchType.Vertical, 0, 4, priority: 20);
        Rule(6, BlockMatchType.TShape, 3, 3, priority: 30);
        Rule(7, BlockMatchType.LShape, 3, 3, priority: 30);
        Rule(8, BlockMatchType.Horizontal, 5, 0, priority: 50);
        Rule(9, BlockMatchType.Vertical, 0, 5, priority: 50);

        Add('m', Special(BlockSubType.Missile, rule: 3));
        Add('h', Special(BlockSubType.Horizontal, rule: 4, range: 1));
        Add('v', Special(BlockSubType.Vertical, rule: 5, range: 2));
        Add('t', Special(BlockSubType.SmallBomb, rule: 6, range: 3));
        Add('l', Special(BlockSubType.SmallBomb, rule: 7, range: 3));
        Add('a', Special(BlockSubType.None, rule: 8) with { type = BlockType.Rainbow, selectExplodeCheck = 0 });
        Add('b', Special(BlockSubType.None, rule: 9) with { type = BlockType.Rainbow, selectExplodeCheck = 0 });
    }

    /// <summary>The game's own blocks, with the same letters for colours and specials.</summary>
    public TestBlocks(IEnumerable<BlockData> rows)
    {
        Rows.AddRange(rows);
        foreach (var row in Rows)
            if (Letter(row) is { } letter)
                ids.TryAdd(letter, row.index);

        static char? Letter(in BlockData row) => row switch
        {
            { type: BlockType.Normal, color: not BlockColor.None } => row.color.ToString()[0],
            { sub: BlockSubType.ColorChange } => 'N',
            { type: BlockType.Rainbow } => 'a',
            { sub: BlockSubType.Horizontal } => 'h',
            { sub: BlockSubType.Vertical } => 'v',
            { sub: BlockSubType.SmallBomb } => 't',
            { sub: BlockSubType.Missile } => 'm',
            _ => null,
        };
    }

    /// <summary>The block of a letter. Setting it gives a block that exists one more letter.</summary>
    public int this[char letter]
    {
        get => ids[letter];
        set => ids[letter] = value;
    }

    public static BlockData Colour(BlockColor color) => plain with
    {
        type = BlockType.Normal,
        sub = (BlockSubType)(color + 1),
        color = color,
        moveCheck = 1,
        matchCheck = 1,
        proliferationCheck = 1,
        score = 10,
        poolCount = 16,
    };

    public static BlockData Special(BlockSubType sub, int rule, int range = 0) => plain with
    {
        type = BlockType.Special,
        sub = sub,
        color = BlockColor.None,
        explodeType = ExplodeType.General,
        moveCheck = 1,
        matchCheck = 1,
        selectExplodeCheck = 1,
        explodeRange = range,
        score = 50,
        matching = rule,
        recipe = [0],
        poolCount = 4,
    };

    /// <summary>Stands still and takes a hit from any match beside it.</summary>
    public static BlockData Obstacle(int steps = 1, int score = 100, BlockSubType sub = BlockSubType.None) => plain with
    {
        type = BlockType.Obstacle,
        sub = sub,
        color = BlockColor.None,
        nearExplodeMatch = BlockColor.Random,
        transitionStep = steps,
        score = score,
    };

    /// <summary>Lies over a piece: it holds it, lets it match, and takes the hit of the match.</summary>
    public static BlockData Cover(int steps = 1, int score = 40) => Obstacle(steps, score) with
    {
        layer = TileLayer.Upper,
        matchCheck = 1,
        nearExplodeMatch = BlockColor.None,
        overlapExplodeMatch = BlockColor.Random,
    };

    /// <summary>Gives the row a number, its own family and a template of its own, unless it has them.</summary>
    public int Add(char letter, BlockData row)
    {
        if (row.index == 0)
            row.index = 100 + Rows.Count;
        if (row.baseID == 0)
            row.baseID = row.index;
        row.resource ??= string.Create(CultureInfo.InvariantCulture, $"piece_{row.index}");
        Rows.RemoveAll(old => old.index == row.index);
        Rows.Add(row);
        return ids[letter] = row.index;
    }

    public void Rule(int index, BlockMatchType type, int row, int column, int priority) =>
        Rules.Add(new(priority) { index = index, type = type, coordinate = [row, column] });

    /// <summary>The letter of a block, "?" when it has none.</summary>
    public char Letter(int block) => ids.FirstOrDefault(entry => entry.Value == block, new('?', 0)).Key;

    public void WriteTo(Dictionary<string, string> files)
    {
        files["block.csv"] = Csv(Rows);
        files["block_match.csv"] = Csv(Rules);
        files["block_mix_hint.csv"] = Csv(Hints);
        files["block_explode_range.csv"] = Csv(Ranges);
    }

    /// <summary>Records as a table's text.</summary>
    public static string Csv<T>(IEnumerable<T> records)
    {
        var fields = typeof(T).GetFields(BindingFlags.Instance | BindingFlags.Public);
        fields = [.. fields.OrderBy(field => field.Name != "index")];
        var lines = records.Select(record => string.Join(',', fields.Select(field => Cell(field.GetValue(record)))));
        return string.Join('\n', [string.Join(',', fields.Select(static field => field.Name)), .. lines]) + "\n";
    }

    private static string Cell(object? value) => value switch
    {
        null => "",
        Vector4 v => FormattableString.Invariant($"({v.X},{v.Y},{v.Z},{v.W})"),
        Vector2 v => FormattableString.Invariant($"({v.X},{v.Y})"),
        Array items => $"\"{{{string.Join(',', items.Cast<object>().Select(Cell))}}}\"",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };
}
