using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

/// <summary>Only the next stage can be played. So a colour that missions and events ask for must never stay away for long.</summary>
public sealed class AskedColorTests : RealTablesTest
{
    /// <summary>The stages that a player tries on a day, and on how many of them a colour is at least.</summary>
    private const int Day = 7, Fewest = 2;

    private static readonly Archive levels = Archive.Open(Content("assetbundles/levels"));

    [Fact]
    public void Every_day_has_stages_with_each_color_that_is_asked_for()
    {
        Load();
        Run.Of<TextAssets>().FromArchives = static path => levels.Find("assets/datas/" + path) is { } level ? levels.Read(level) : null;
        var course = Rows<NormalStageTable>().Select(static row => row.index).Order()
            .Where(static stage => stage > Tables.ContentsConf!.noticeLobbyOpen && stage <= Tables.GetNormalMaxStage());
        Follow("the course", StageModeType.Normal, course);
        foreach (var week in Rows<ChallengeSchedule>())
            Follow($"week {week.index} of the challenge", StageModeType.Challenge, week.specialStage!);
        Assert.Empty(Faults);
    }

    private void Follow(string where, StageModeType mode, IEnumerable<int> stages)
    {
        var boards = stages.Select(stage => (Stage: stage, Colors: ColorsOf(mode, stage))).ToList();
        Assert.True(boards.Count > Day);
        foreach (var color in Asked())
            for (int first = 0; first + Day <= boards.Count; first++)
                Check(boards.Skip(first).Take(Day).Count(board => board.Colors.Contains(color)) >= Fewest,
                    $"{where}: {color} is rare from stage {boards[first].Stage} on");
    }

    private static List<BlockColor> Asked()
    {
        var missions = Rows<QuestTable>().Concat(Rows<QuestBaseTable>()).Where(static quest => quest.subType == QuestSubType.Destroy);
        var blocks = missions.Select(static quest => quest.target)
            .Concat(Rows<EventTreasureTable>().Select(static chest => chest.index))
            .Concat(Rows<EventNightShiftQuestTable>().SelectMany(static shift => shift.target!));
        var colors = blocks.Select(static block => Tables.GetBlockData(block)!.Value.color).Where(static color => color != BlockColor.None).Distinct().ToList();
        Assert.NotEmpty(colors);
        return colors;
    }

    private static HashSet<BlockColor> ColorsOf(StageModeType mode, int stage)
    {
        var map = GameTableManager.GetNullableData<StageMapTable>(Tables.GetStageTable(mode, stage)!.stage)!.Value;
        return [.. map.mapId!.SelectMany(static level => LevelFile.Load(level)!.availableColors)];
    }
}
