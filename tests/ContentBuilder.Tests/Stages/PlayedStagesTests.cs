using Brambello.ContentBuilder.Stages;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Tests.Stages;

/// <summary>The game's own stages. Whoever changes one plays it again: <c>ContentBuilder stage NUMBER</c>.</summary>
public sealed class PlayedStagesTests
{
    private const int Early = 20;

    [Fact]
    public void Every_stage_is_as_easy_as_it_should_be()
    {
        string common = Path.Combine(RealContent.Folder, "stages/common.txt");
        using var reader = new StageReader(common, Path.Combine(RealContent.Folder, "tables"));
        GameTableManager.Instance.LoadConfigurationTableFromBundle();
        var stages = reader.ReadAll();
        var played = PlayedStages.Read(PlayedStages.Beside(common));

        var faults = new List<string>();
        for (int number = 1; number <= GameTableManager.Instance.GetNormalMaxStage() - Stage.FirstRow; number++)
        {
            if (!stages.TryGetValue(number, out var stage))
                faults.Add($"{number} is missing");
            else if (played.Find(number) is not { } known || known.Fingerprint != stage.Fingerprint)
                faults.Add($"{number} was not played since it changed");
            else if (Bounds(stage) is var (least, most) && (known.Won < least || known.Won > most))
                faults.Add($"{number} is won {known.Won} times of a hundred, and should be {least} to {most}");
        }

        Assert.Empty(faults);
    }

    private static (int Least, int Most) Bounds(Stage stage) => stage switch
    {
        { IsHard: true } => (40, 60),
        { Number: <= Early } => (90, 100),
        { IsEasy: true } => (85, 100),
        _ => (60, 90),
    };
}
