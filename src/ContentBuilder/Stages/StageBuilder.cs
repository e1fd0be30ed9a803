using System.Text;
using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;
using Brambello.Game.Puzzle.Levels;

namespace Brambello.ContentBuilder.Stages;

/// <summary>Makes the level files and the stage tables of the stage texts.</summary>
/// <param name="common">What holds for all stages.</param>
public sealed class StageBuilder(string common, IReadOnlyList<SourceFile> stages, string tableFolder)
{
    public void BuildLevels(SourceFile source, Output output, Problems problems)
    {
        using var reader = Open(problems);
        if (reader is null || Read(reader, source, problems) is not { } stage)
            return;
        foreach (var level in stage.Levels)
            output.Add($"levels/{level.id}.json", builtIn: false, AssetKind.Text, Encoding.ASCII.GetBytes(LevelFile.Records.Write(level)));
    }

    public void BuildTables(SourceFile source, Output output, Problems problems)
    {
        using var reader = Open(problems);
        if (reader is null)
            return;
        var read = stages.Select(file => Read(reader, file, problems)).OfType<Stage>().OrderBy(static stage => stage.Row.index).ToList();
        Add("stage", "index,phaseWay,name,bossStage,recommendSkill,mapId",
            static stage => $"{stage.Map.index},{stage.Map.phaseWay},0,{stage.Map.bossStage},{List(stage.Map.recommendSkill)},{List(stage.Map.mapId)}");
        Add("stage_normal", "index,limitType,stage,gold,heart,limitValue,rewardId,rewardCnt,bgmSound,starScore,hintVideoLink,starGold",
            static stage => stage.Row is var row
            ? $"{row.index},{row.limitType},{row.stage},{row.gold},{row.heart},{row.limitValue},{row.rewardId},{row.rewardCnt},"
                + $"{List(row.bgmSound)},{List(row.starScore)},{row.hintVideoLink},{List(row.starGold)}"
            : "");

        Add("stage_special",
            "index,limitType,stage,gold,limitValue,bgmSound,starScore,heart,rewardId,rewardCnt,character,characterLv,starRewardId,starRewarCnt",
            ChallengeRow);

        void Add(string name, string columns, Func<Stage, string> row) =>
            output.Add($"tables/{name}.csv", builtIn: false, AssetKind.Text,
                Encoding.UTF8.GetBytes(string.Concat(read.Select(row).Prepend(columns).Select(static line => line + "\n"))));
    }

    /// <summary>The weekly challenge plays the same boards under their plain numbers. Only the hard ones, which end its waves, pay their items again.</summary>
    private static string ChallengeRow(Stage stage)
    {
        var row = stage.Row;
        var (reward, count) = stage.IsHard ? (row.rewardId, row.rewardCnt) : (0, 0);
        return $"{stage.Number},{row.limitType},{row.stage},{row.gold},{row.limitValue},{List(row.bgmSound)},{List(row.starScore)},0,{reward},{count},0,0,,";
    }

    private StageReader? Open(Problems problems)
    {
        try
        {
            return new(common, tableFolder);
        }
        catch (StageException mistake)
        {
            problems.Add(mistake.File, mistake.Line, mistake.Message);
            return null;
        }
    }

    private static Stage? Read(StageReader reader, SourceFile source, Problems problems)
    {
        try
        {
            return reader.Read(source.File);
        }
        catch (StageException mistake)
        {
            problems.Add(mistake.File, mistake.Line, mistake.Message);
            return null;
        }
    }

    private static string List<T>(IEnumerable<T>? values) => $"\"{{{string.Join(',', values ?? [])}}}\"";
}
