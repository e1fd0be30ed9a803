using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Stages;

/// <summary>A stage as its text describes it: the rows of the stage tables, and a level for each phase.</summary>
internal sealed record Stage(NormalStageTable Row, StageMapTable Map, IReadOnlyList<Level> Levels)
{
    public const int FirstRow = 10000, FirstDemonstration = 10001;

    public int Number => Row.index - FirstRow;

    /// <summary>Whether it only shows a mechanism: nobody gets there by playing.</summary>
    public bool IsDemonstration => Number >= FirstDemonstration;

    public bool IsHard { get; init; }

    /// <summary>Whether it brings a new piece, or is the rest after a hard stage.</summary>
    public bool IsEasy { get; init; }

    /// <summary>Changes with all that makes it harder or easier.</summary>
    public required string Fingerprint { get; init; }
}

/// <summary>Reads stage texts. The common one holds the lines for all stages that have none of their own.</summary>
internal sealed class StageReader : IDisposable
{
    /// <summary>With the item for three more moves, or the seconds that they are worth, it is still a number that a stage can show.</summary>
    private const int LongestLimit = 96;

    private readonly Run run = new Run().Enter();
    private readonly string commonFile;
    private readonly Entry common;
    private readonly Legend legend;
    private readonly PlayedStages played;

    public StageReader(string commonFile, string tableFolder)
    {
        this.commonFile = commonFile;
        Run.Of<TextAssets>().FromArchives = path => File.ReadAllBytes(Path.Combine(tableFolder, Path.GetFileName(path)));
        foreach (object? _ in GameTableManager.Instance.LoadPuzzleTable())
        {
        }

        RefuseMisreadRows(tableFolder);
        common = Entry.Read(commonFile);
        if (common.Below.Find(static line => !IsCommon(line)) is { } odd)
            throw odd.Wrong($"a stage has no \"{odd.Name}\"");
        legend = new(common.Find("legend"));
        played = PlayedStages.Read(PlayedStages.Beside(commonFile));
    }

    public void Dispose() => run.Dispose();

    /// <summary>Reads all stages that lie beside the common text, by their numbers.</summary>
    /// <exception cref="StageException">One holds a mistake.</exception>
    public SortedDictionary<int, Stage> ReadAll() => new(SourceFile.Find(Path.GetDirectoryName(commonFile)!, ".txt")
        .Where(file => file.Path != Path.GetFileNameWithoutExtension(commonFile)).Select(file => Read(file.File)).ToDictionary(static stage => stage.Number));

    /// <exception cref="StageException">It holds a mistake.</exception>
    public Stage Read(string file)
    {
        var text = Entry.Read(file);
        var number = Line("stage");
        if (int.TryParse(Path.GetFileNameWithoutExtension(file), out int name) && name != number.Number(1))
            throw number.Wrong($"its file is called {name}");

        if (text.Below.Find(static line => !IsCommon(line) && line.Name is not ("stage" or "phase")) is { } odd)
            throw odd.Wrong($"a stage has no \"{odd.Name}\"");
        if (text.Below.Find(line => line.Name is not ("" or "phase") && text.Find(line.Name) != line) is { } twin)
            throw twin.Wrong($"a stage has one \"{twin.Name}\"");
        if (number.Words.Skip(2).Except(["boss", "hard", "easy"]).FirstOrDefault() is { } word)
            throw number.Wrong($"a stage is no \"{word}\"");

        int index = Stage.FirstRow + number.Number(1);
        var levels = ReadPhases(text, number);
        var limit = Line("limit");
        var stars = Line("stars");
        var music = Line("music");
        var gold = Line("gold");
        var reward = Line("reward");
        var heart = Line("heart");
        var row = new NormalStageTable
        {
            index = index,
            stage = index,
            limitType = limit.Word(2) switch
            {
                "moves" => LimitType.Moves,
                "seconds" => LimitType.Time,
                _ => throw limit.Wrong("a limit is in moves or seconds"),
            },
            limitValue = limit.Number(1),
            starScore = stars == common.Find("stars") && played.Find(number.Number(1)) is { } known ? known.Stars : Numbers(stars),
            bgmSound = Numbers(music),
            gold = gold.Number(1),
            starGold = [gold.Number(2), gold.Number(3), gold.Number(4)],
            rewardCnt = reward.Number(1),
            rewardId = reward.Number(2),
            heart = heart.Number(1),
        };
        if (row.limitValue is < 1 or > LongestLimit)
            throw limit.Wrong($"a limit goes from 1 to {LongestLimit}");
        if (row.starScore is not [> 0 and var one, var two, var three] || one >= two || two >= three)
            throw stars.Wrong("stars need three rising scores");

        return new(row, new()
        {
            index = index,
            mapId = [.. levels.Select(static level => level.id)],
            bossStage = number.Words.Contains("boss") ? 1 : 0,
            phaseWay = PhaseWayType.Right,
            recommendSkill = [SkillActionType.Destroy],
        }, levels)
        {
            IsHard = number.Words.Contains("hard"),
            IsEasy = number.Words.Contains("easy"),
            Fingerprint = FingerprintOf(text),
        };

        Entry Line(string name) => text.Find(name) ?? common.Find(name) ?? throw text.Wrong($"a stage needs its \"{name}\"");
    }

    /// <summary>Whether a stage may leave this line to the common text.</summary>
    private static bool IsCommon(Entry line) => line.Name is "" or "limit" or "stars" or "music" or "gold" or "reward" or "heart" or "legend";

    /// <summary>A piece that was misread would show as a mistake in every stage that has it, so what the tables' reader has logged ends the reading.</summary>
    private static void RefuseMisreadRows(string tableFolder)
    {
        foreach (var entry in Log.Entries)
            if (entry.Text.Split([", row ", ": "], 3, StringSplitOptions.None) is [var table, var row, var mistake]
                && int.TryParse(row, CultureInfo.InvariantCulture, out int line))
                throw new StageException(Path.Combine(tableFolder, table), line, mistake);
    }

    private List<Level> ReadPhases(Entry text, Entry number)
    {
        var own = new Legend(text.Find("legend"), legend);
        var levels = new List<Level>();
        foreach (var entry in text.Below.Where(static entry => entry.Name == "phase"))
        {
            var phase = PhaseReader.Read(entry, own, number.Number(1) * 10 + levels.Count + 1);
            new LevelCheck(phase).Run();
            levels.Add(phase.Level);
        }

        return levels.Count > 0 ? levels : throw number.Wrong("a stage needs a phase");
    }

    private static string FingerprintOf(Entry text)
    {
        var lines = text.Below.Where(static entry => entry.Name is "limit" or "legend" or "phase").SelectMany(static entry => entry.All());
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n',
            lines.Select(static line => string.Join(' ', line.Cells))))).AsSpan(0, 6));
    }

    private static int[] Numbers(Entry line) => [.. line.Words.Skip(1).Select(line.Number)];
}
