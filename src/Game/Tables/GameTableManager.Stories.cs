namespace Brambello.Game.Tables;

public sealed partial class GameTableManager
{
    private readonly Dictionary<int, List<StoryTable>> StoryGroupTable = [];
    private readonly List<TutorialTable> mStageStartTutorial = [];
    private readonly List<TutorialTable> mStageEndTutorial = [];

    public void LoadStoryTable()
    {
        AddTable<StoryTable>("story.csv");
        StroyWrapping();
    }

    public void StroyWrapping() => StoryGroupTable.Regroup(Rows<StoryTable>(row => row.index), row => row.group);

    /// <summary>The lines of all story scenes, by scene.</summary>
    public IReadOnlyDictionary<int, List<StoryTable>> GetStoryGroupTable() => StoryGroupTable;

    /// <summary>The lines of a story scene.</summary>
    public List<StoryTable>? GetStoryGroupTable(int index) => StoryGroupTable.GetValueOrDefault(index);

    /// <summary>Loads the episodes. The game has none, so nothing calls it.</summary>
    public void LoadOvaTable() => AddTable<OvaTable>("ova.csv");

    public List<OvaTable>? GetOvaTables() => NullIfEmpty(Rows<OvaTable>().Cast<OvaTable>());

    /// <summary>The episodes of a character, once for each time that they name it.</summary>
    public List<OvaTable>? GetOvaTables(int chrId) => chrId <= 0 ? null : GetOvaTables()
        ?.SelectMany(row => (row.actor ?? []).Where(actor => actor == chrId).Select(_ => row)).ToList();

    /// <summary>The episode that a stage unlocks.</summary>
    public OvaTable? GetOvaTableForStageIndex(short stageId)
    {
        if (stageId <= 0)
            return null;
        int number = ConvertStageNum(stageId);
        return Rows<OvaTable>().Cast<OvaTable?>().FirstOrDefault(row => row?.stageLock == number);
    }

    public void LoadTutorialTable()
    {
        AddTable<TutorialTable>("tutorial.csv");
        AddTable<TutorialStepTable>("tutorialStep.csv");
        AddTable<TutorialStoryTable>("tutorialStory.csv");
        AddTable<TutorialPageTable>("tutorialPage.csv");
        WrappingStageStartTutorial();
    }

    /// <summary>A tutorial with both a start and an end stage runs at the start.</summary>
    public void WrappingStageStartTutorial()
    {
        mStageStartTutorial.Refill(Rows<TutorialTable>(row => row.tutorialStart));
        mStageStartTutorial.RemoveAll(row => row.tutorialStart <= 0);
        mStageEndTutorial.Refill(Rows<TutorialTable>(row => row.tutorialEnd));
        mStageEndTutorial.RemoveAll(row => row.tutorialStart > 0 || row.tutorialEnd <= 0);
    }

    public List<TutorialTable> GetStageStartTutorials() => mStageStartTutorial;

    /// <summary>The tutorial at the start of a stage; its index is 0 where there is none.</summary>
    public TutorialTable GetStageStartTutorial(int stageIndex) => mStageStartTutorial.Find(row => row.tutorialStart == stageIndex);

    /// <summary>The tutorial after a stage; its index is 0 where there is none.</summary>
    public TutorialTable GetStageEndTutorial(int stageIndex) => mStageEndTutorial.Find(row => row.tutorialEnd == stageIndex);
}
