using System.Globalization;
using Brambello.ContentBuilder.Playing;
using Brambello.ContentBuilder.Stages;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Tests.Stages;

/// <summary>The stages as a course: everything that a board can hold is met, taught and met again, one thing at a time.</summary>
public sealed class CourseTests : IDisposable
{
    private const int NearlyAlways = 94, LongestWait = 4, Wave = 10, Theme = 30;

    /// <summary>The last stage of the five themes that the game began with. Later ones may do without anything new.</summary>
    private const int CourseEnd = 150;

    private static readonly string Common = Path.Combine(RealContent.Folder, "stages/common.txt");

    private readonly StageReader reader = new(Common, Path.Combine(RealContent.Folder, "tables"));
    private readonly List<Stage> stages;

    /// <summary>For each lesson the stages that need it, in their order.</summary>
    private readonly ILookup<string, Stage> lessons;

    public CourseTests()
    {
        stages = [.. reader.ReadAll().Values.Where(static stage => !stage.IsDemonstration)];
        lessons = stages.SelectMany(LessonsOf, static (stage, lesson) => (stage, lesson)).ToLookup(static pair => pair.lesson, static pair => pair.stage);
    }

    private IEnumerable<Level> Levels => stages.SelectMany(static stage => stage.Levels);

    public void Dispose() => reader.Dispose();

    [Fact]
    public void Every_kind_of_piece_spawner_goal_and_limit_is_in_some_stage()
    {
        var blocks = GameTableManager.Instance.FindTable<BlockData>()!;
        var met = Levels.SelectMany(Lessons.Pieces).ToList();
        var brought = blocks.Where(block => met.Exists(piece => piece.cloneBlockID == block.index || piece.refID == block.index));
        var madeByCombos = blocks.Where(static block => block.genExplodeCheck == 1);
        Assert.Empty(blocks.Select(static block => block.resource).Except(met.Concat(brought).Concat(madeByCombos).Select(static block => block.resource)));

        Assert.Empty(KindsOf<LevelSpawner>().Except(Levels.SelectMany(static level => level.spawners).Select(static spawner => spawner.GetType())));
        Assert.Empty(KindsOf<Goal>().Except(Levels.SelectMany(static level => level.goals).Select(static goal => goal.GetType())));
        Assert.Empty(Enum.GetValues<LimitType>().Except(stages.Select(static stage => stage.Row.limitType)));
    }

    [Fact]
    public void A_first_stage_shows_its_page_and_is_nearly_always_won()
    {
        var played = PlayedStages.Read(PlayedStages.Beside(Common));
        var pages = ReadPages();
        Assert.All(lessons, lesson =>
        {
            var first = lesson.First();
            Assert.Equal((lesson.Key, first.Row.index), (lesson.Key, pages.GetValueOrDefault(lesson.Key)));
            Assert.True(played.Find(first.Number)?.Won >= NearlyAlways, $"{first.Number} brings {lesson.Key} and is too hard");
        });
    }

    [Fact]
    public void New_things_come_one_to_a_board_and_all_come_again()
    {
        var known = new HashSet<string>();
        foreach (var stage in stages)
            foreach (var level in stage.Levels)
            {
                var news = Lessons.Of(level).Where(known.Add).ToList();
                Assert.True(news.Count <= 1, $"{stage.Number} brings {string.Join(" and ", news)}");
            }

        Assert.Empty(lessons.Where(static lesson => lesson.Count() == 1).Select(static lesson => lesson.Key));
    }

    [Fact]
    public void From_the_second_theme_to_the_fifth_something_new_comes_every_four_stages()
    {
        int[] firsts = [.. lessons.Select(static lesson => lesson.First().Number).Where(static number => number is >= Theme - 1 and <= CourseEnd).Order()];
        Assert.All(firsts.Zip(firsts.Skip(1)), static pair => Assert.InRange(pair.Second - pair.First, 0, LongestWait));
        Assert.InRange(firsts[^1], CourseEnd - Wave, CourseEnd);
    }

    [Fact]
    public void Waves_end_on_a_hard_stage_and_themes_on_a_finale()
    {
        Assert.All(stages.Where(static stage => stage.Number >= Theme), static stage =>
        {
            Assert.Equal((stage.Number, stage.Number % Wave == 0), (stage.Number, stage.IsHard));
            if (stage.Number % Wave == 1)
                Assert.True(stage.IsEasy, $"{stage.Number} is no rest");
            if (stage.Number % Theme == 0)
                Assert.True(stage.Map.bossStage == 1 || stage.Levels.Count > 1, $"{stage.Number} is no finale");
        });
    }

    /// <summary>A boss that is hit in every move never gets its turn, and then it is only one more crate.</summary>
    [Fact]
    public void Every_boss_attacks_in_most_plays()
    {
        var withBoss = stages.Where(static stage => stage.Levels.SelectMany(Lessons.Pieces).Any(static piece => Lessons.IsBoss(piece)));
        var batches = withBoss.SelectMany(static stage => Batch.Cut(stage.Row.index, hasOwnLimit: true, Batch.Size)).ToList();
        var played = batches.AsParallel().Select(batch => (Stage: batch.Row, batch.Play(RealContent.Packed).Plays)).ToList();

        Assert.NotEmpty(played);
        Assert.All(played, static one =>
            Assert.True(2 * one.Plays.Sum(static play => play.Attackers) > one.Plays.Sum(static play => play.Bosses), $"The boss of {one.Stage} is tame."));
    }

    private static IEnumerable<string> LessonsOf(Stage stage)
    {
        if (stage.Row.limitType == LimitType.Time)
            yield return "time";
        if (stage.Levels.Count > 1)
            yield return "boards";
        foreach (string lesson in stage.Levels.SelectMany(Lessons.Of).Distinct())
            yield return lesson;
    }

    private static IEnumerable<Type> KindsOf<T>() => typeof(T).Assembly.GetTypes().Where(static type => type.IsSealed && type.IsSubclassOf(typeof(T)));

    /// <summary>The stage row that shows each page, by the name of its picture. A tutorial, its step and its page share one number.</summary>
    private static Dictionary<string, int> ReadPages()
    {
        var starts = Rows("tutorial.csv").ToDictionary(static row => row["index"], static row => row["tutorialStart"]);
        return Rows("tutorialPage.csv").ToDictionary(
            static row => Path.GetFileNameWithoutExtension(row["fileName"].Trim('{', '}')),
            row => int.Parse(starts[row["index"]], CultureInfo.InvariantCulture));
    }

    /// <summary>The columns that are read here stand before any cell with a comma.</summary>
    private static IEnumerable<Dictionary<string, string>> Rows(string table)
    {
        string[][] lines = [.. File.ReadLines(Path.Combine(RealContent.Folder, "tables", table)).Select(static line => line.Split(','))];
        return lines.Skip(1).Select(cells => lines[0].Zip(cells).ToDictionary());
    }
}
