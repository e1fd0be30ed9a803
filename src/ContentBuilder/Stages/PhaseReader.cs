using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Stages;

/// <summary>Makes a level of the lines below "phase". It remembers the line of each goal and piece for the checks.</summary>
internal sealed class PhaseReader
{
    private const int UsualWeight = 20;

    private static readonly Dictionary<string, TileLayer> Grids = new()
    {
        ["board"] = TileLayer.Center,
        ["over"] = TileLayer.Upper,
        ["under"] = TileLayer.Lower,
        ["buried"] = TileLayer.Lowest,
    };

    private static readonly (TileLayer Side, BlockSubType Sub, char Mark)[] Walls =
        [(TileLayer.Column, BlockSubType.ColLine, '|'), (TileLayer.Row, BlockSubType.RowLine, '_')];

    private readonly Legend legend;

    private PhaseReader(Entry phase, Legend legend)
    {
        (Phase, this.legend) = (phase, legend);
    }

    public Entry Phase { get; }

    public Level Level { get; } = new();

    /// <summary>The line of each goal.</summary>
    public Dictionary<CollectBlockGoal, Entry> Goals { get; } = [];

    /// <summary>The line of each piece.</summary>
    public Dictionary<LevelTile, Entry> Tiles { get; } = [];

    public static PhaseReader Read(Entry phase, Legend legend, int id)
    {
        var reader = new PhaseReader(phase, legend);
        reader.Level.id = id;
        reader.Read();
        return reader;
    }

    private void Read()
    {
        if (Phase.Below.Find(line => (IsGrid(line) || line.Name == "posts") && Phase.Find(line.Name) != line) is { } twin)
            throw twin.Wrong($"a phase has one \"{twin.Name}\"");

        var board = Phase.Find("board") ?? throw Phase.Wrong("a phase needs a board");
        (Level.width, Level.height) = (board.Below.Max(row => (int?)LettersOf(row).Length) ?? 0, board.Below.Count);
        foreach (var entry in Phase.Below.Where(IsGrid))
            ReadGrid(entry);
        foreach (var entry in Phase.Below.Where(static entry => !IsGrid(entry)))
            ReadLine(entry);
        bool staysEmpty = Phase.Below.Exists(static entry => entry.Words is ["spawner", "nothing"]);
        if (!staysEmpty && !Level.spawners.OfType<ColorLevelSpawner>().Any())
            AddSpawner(new ColorLevelSpawner(), Top());
        Level.existGoalCollectBlock = Tiles.Keys.Any(static tile => SubOf(tile.index) == BlockSubType.GoalCollect)
            || Level.spawners.OfType<AssignmentLevelSpawner>().Any(static spawner => SubOf(spawner.blockID) == BlockSubType.GoalCollect);
        Level.existGeneratorBlock = Tiles.Keys.Any(static tile => SubOf(tile.index) == BlockSubType.Generator);
        Level.existProliferationBlock = Tiles.Keys.Any(static tile => SubOf(tile.index) == BlockSubType.Proliferation);
    }

    private static BlockSubType? SubOf(int block) => GameTableManager.Instance.GetBlockData(block)?.sub;

    private static bool IsGrid(Entry entry) => entry.Name == "walls" || Grids.ContainsKey(entry.Name);

    private void ReadLine(Entry entry)
    {
        switch (entry.Name)
        {
            case "": break;
            case "colours": ReadColours(entry); break;
            case "goal": ReadGoal(entry); break;
            case "spawner": SpawnerReader.Read(entry, this, legend); break;
            case "rail": ReadRail(entry); break;
            case "posts": Level.goalposts = Cells(entry, 1); break;
            default: throw entry.Wrong($"a phase has no \"{entry.Name}\"");
        }
    }

    /// <summary>A row may be written with or without spaces.</summary>
    private static char[] LettersOf(Entry row) => [.. row.Cells.SelectMany(static cell => cell)];

    private void ReadGrid(Entry grid)
    {
        if (!Grids.TryGetValue(grid.Name, out var layer))
        {
            ReadWalls(grid);
            return;
        }

        var tiles = Level.tileLayers[layer] = [];
        foreach (var (x, y, row, letter) in Letters(grid))
        {
            var tile = letter == Legend.Nothing ? null : legend.Create(letter, row);
            tiles.Add(tile);
            if (tile is null)
                continue;

            (tile.x, tile.y) = (x, y);
            Tiles.Add(tile, row);
            if (tile.IsHole ? layer != TileLayer.Center : GameTableManager.Instance.GetBlockData(tile.index)!.Value.layer != layer)
                throw row.Wrong($"{letter} doesn't belong into \"{grid.Name}\"");
        }
    }

    /// <summary>"|" stands at the right of its cell, "_" below it, "+" is both.</summary>
    private void ReadWalls(Entry grid)
    {
        foreach (var (side, sub, mark) in Walls)
        {
            int wall = GameTableManager.Instance.FindTable<BlockData>()!.Where(row => row.sub == sub).Select(static row => row.index).FirstOrDefault();
            var tiles = Level.tileLayers[side] = [];
            foreach (var (x, y, row, letter) in Letters(grid))
            {
                if (!"|_+.#".Contains(letter))
                    throw row.Wrong($"{letter} is no wall");

                tiles.Add(letter == mark || letter == '+' ? new PartitionTile { x = x, y = y, index = wall } : null);
                if (tiles[^1] is { } tile)
                    Tiles.Add(tile, row);
            }
        }
    }

    private IEnumerable<(int X, int Y, Entry Row, char Letter)> Letters(Entry grid)
    {
        if (grid.Below.Count != Level.height)
            throw grid.Wrong($"{grid.Below.Count} rows instead of {Level.height}");

        foreach (var (y, row) in grid.Below.Index())
        {
            char[] letters = LettersOf(row);
            if (letters.Length != Level.width)
                throw row.Wrong($"{letters.Length} cells instead of {Level.width}");
            for (int x = 0; x < letters.Length; x++)
                yield return (x, y, row, letters[x]);
        }
    }

    /// <summary>A number behind a letter says how often the colour comes, compared with the others.</summary>
    private void ReadColours(Entry entry)
    {
        foreach (string word in entry.Words.Skip(1))
        {
            var color = legend.Find(entry, word[..1]).color;
            int weight = word.Length > 1 ? entry.Number(word[1..]) : UsualWeight;
            if (color == BlockColor.None || weight == 0)
                throw entry.Wrong($"{word} is no colour that comes");
            if (!Level.availableProbs.TryAdd(color, weight))
                throw entry.Wrong($"{word[0]} stands twice");
            Level.availableColors.Add(color);
        }

        if (!LevelFile.AreSoundWeights(Level.availableProbs.Values))
            throw entry.Wrong("with these weights the board would hardly ever rest");
    }

    private void ReadGoal(Entry entry)
    {
        if (entry.Word(1) == "score")
        {
            int score = entry.Number(2);
            if (score <= 0)
                throw entry.Wrong("this goal asks for nothing");
            Level.goals.Add(new ReachScoreGoal { score = score });
            return;
        }

        var block = legend.Find(entry, entry.Word(1));
        CollectBlockGoal goal = block switch
        {
            { sub: BlockSubType.Proliferation } => new DestroyAllProliferationGoal(),
            { type: BlockType.Normal } => new CollectColorBlockGoal(),
            { type: BlockType.Special } => new CollectSpecialBlockGoal(),
            { type: BlockType.Rainbow } => new CollectRainbowBlockGoal(),
            { type: BlockType.Obstacle or BlockType.Partition } => new CollectObstacleBlockGoal(),
            _ => throw entry.Wrong($"no goal counts {entry.Words[1]}"),
        };
        goal.collect = block.baseID;
        goal.amount = entry.Word(2) == "all" ? Tiles.Keys.Count(tile => IsOf(tile, block.baseID)) : entry.Number(2);
        Level.goals.Add(goal);
        Goals.Add(goal, entry);
    }

    /// <summary>Whether a piece counts for goals that name the family.</summary>
    public static bool IsOf(LevelTile tile, int family) => GameTableManager.Instance.GetBlockData(tile.index)?.baseID == family && !Rail.IsCar(tile);

    /// <summary>"rail 0,6 6,6 6,2"; of "rail laid 4 0,6 6,6" only four cells are there, and items lay the others.</summary>
    private void ReadRail(Entry entry)
    {
        if (entry.Word(1) != "laid")
        {
            new Rail(this, entry).Lay(Cells(entry, 1), int.MaxValue);
            return;
        }

        new Rail(this, entry).Lay(Cells(entry, 3), entry.Number(2));
        if (!Level.spawners.OfType<TrainRailLevelSpawner>().Any())
            AddSpawner(new TrainRailLevelSpawner(), []);
    }

    /// <summary>Every spawner has a group of its own.</summary>
    public void AddSpawner(LevelSpawner spawner, List<int> cells)
    {
        Level.spawners.Add(spawner);
        spawner.groupID = Level.spawners.Count;
        Level.spawnerGroups.Add(spawner.groupID, cells);
    }

    /// <summary>Reads cells like "3,0" from this word on. "top" stands for the highest cell of each column.</summary>
    public List<int> Cells(Entry entry, int first)
    {
        if (entry.Word(first) == "top")
            return Top();
        return [.. entry.Words.Skip(first).Select(word => ReadCell(entry, word))];
    }

    private int ReadCell(Entry entry, string word)
    {
        int cell = word.Split(',') is [var x, var y] ? Level.GetCoord(entry.Number(x), entry.Number(y)) : -1;
        if (cell < 0 || Level.IsHole(cell))
            throw entry.Wrong($"{word} is no cell");
        return cell;
    }

    private List<int> Top() =>
        [.. Enumerable.Range(0, Level.width).Where(x => Level.GetFirstColumn(x) >= 0).Select(x => Level.GetCoord(x, Level.GetFirstColumn(x)))];
}
