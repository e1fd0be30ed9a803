using Brambello.Engine.Scenes;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Core.Logs;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby.Tutorials;

/// <summary>Starts tutorials, one at a time: it shows a tutorial's step window, and notes at the end that the player has seen it.</summary>
public sealed class TutorialManager : Singleton<TutorialManager>
{
    private const int FirstSteps = 650100, ReadyItems = 500004, AccountLink = 500005, AccountLinked = 500006;
    private const int FirstNavi = 313001, ReadyItemsStage = 7, AccountLinkStage = 20;

    private static readonly Type[] StepWindows =
    [
        typeof(TutorialStep1), typeof(TutorialStep2), typeof(TutorialStep3), typeof(TutorialStep4), typeof(TutorialStep5), typeof(TutorialInGame),
    ];

    private TutorialStepBase? mStepBase;
    private Action? mEndCallBack;

    public List<int> mCompletList { get; } = [];

    public List<int> mServerComplete { get; } = [];

    public int mPlayingTutorialIndex { get; private set; }

    /// <summary>The account link popup sets it for the login window.</summary>
    public bool mIsEventAccountConnect { get; set; }

    /// <summary>No tutorial starts in this run. Scripts and tests that are about something else set it.</summary>
    public bool IsOff { get; set; }

    private static CachingManager Store => CachingManager.Instance;

    public void Initialize()
    {
        InitializeStep();
        mIsEventAccountConnect = false;
    }

    public void InitializeStep()
    {
        mStepBase = null;
        mPlayingTutorialIndex = 0;
    }

    public void InitializeCompleteData() => mCompletList.Clear();

    /// <summary>The game doesn't use it yet.</summary>
    public void SetCompleteData(int[]? ids)
    {
        mServerComplete.Clear();
        AddCompleteServerIndex(ids);
        AddCompleteIndex(ids);
    }

    public void AddCompleteIndex(int[]? ids) => AddMissing(mCompletList, ids);

    public void AddCompleteServerIndex(int[]? ids) => AddMissing(mServerComplete, ids);

    public bool IsCompleteStep(int id) => Store.Tutorials.IsCompleteStep(id);

    /// <summary>A step window that went with its scene counts as none.</summary>
    public bool IsTutorialPlay() => mStepBase is { Destroyed: false, Node.Active: true };

    /// <summary>The game doesn't use it yet.</summary>
    public bool IsCanAccountLinkTutorial() =>
        !IsCompleteStep(AccountLink) && !IsCompleteStep(AccountLinked) && Store.Stages.GetBestStageNormalNum() >= AccountLinkStage
        && GameAccountManager.IsInstance() && !GameAccountManager.Instance.IsSignedInAuth();

    /// <summary>Welcomes a player who has neither built nor won anything.</summary>
    public void RunLobbyTutorial(Action? endCallBack)
    {
        mEndCallBack = endCallBack;
        if (Store.Stages.GetBestStageNormalNum() != 1)
            EndCallBackInvoke();
        else if (Store.Worlds.GetCurrentWorldData()?.world.navi == FirstNavi)
            RunStep(FirstSteps);
    }

    /// <summary>A tutorial that can't run ends the wait of its caller at once.</summary>
    public void RunStep(int id)
    {
        if (IsOff || IsTutorialPlay() || !GameTableManager.GetData<TutorialTable>(id, out var row) || IsCompleteStep(id))
        {
            EndCallBackInvoke();
            return;
        }

        mStepBase = CreateStepClass(row.className);
        mPlayingTutorialIndex = id;
        if (mStepBase is null)
            EndStep(id);
        else
            mStepBase.Play(row, EndStep);
        if (id == FirstSteps)
            LogManager.SendOnce("A60_T_Start");
    }

    public void TutorialStart(int id)
    {
        if (id != 0 && !IsCompleteStep(id))
            RunStep(id);
    }

    /// <summary>Shows the pages of what is new in this stage, one after the other.</summary>
    public void StageStartTutorial(StageTableBase? stage) => RunInTurn(new(UnseenTutorialsOf(stage)));

    /// <summary>Explains the items that can be taken along.</summary>
    public void StageReadyTutorial(StageModeType mode, int stageIndex)
    {
        if (mode == StageModeType.Normal && GameTableManager.ConvertStageNum(stageIndex) == ReadyItemsStage)
            RunStep(ReadyItems);
    }

    /// <summary>Leads to what a won stage has opened.</summary>
    public void StageEndTutorial(StageTableBase? stage)
    {
        if (stage is not NormalStageTable)
            return;

        mEndCallBack = null;
        var row = GameTableManager.Instance.GetStageEndTutorial(stage.index);
        TutorialStart(row.index);
        if (row is { index: not 0, end: 0 })
            SaveTutorialEnd([row.index]);
    }

    /// <summary>A player who has won a stage needs its pages no more.</summary>
    public void StageStartTutorialEnd(StageTableBase? stage)
    {
        mEndCallBack = null;
        if (UnseenTutorialsOf(stage) is { Length: > 0 } unseen)
            SaveTutorialEnd(unseen);
    }

    /// <summary>Closes the tutorial that runs, and shows none of those that would follow it.</summary>
    public void TutorialStepStop()
    {
        if (mStepBase.Alive() is { } window)
        {
            window.SetInActiveCallBack(null);
            window.Close();
        }

        InitializeStep();
    }

    public void EndCallBackInvoke()
    {
        Once.Take(ref mEndCallBack)?.Invoke();
    }

    private static void SaveTutorialEnd(int[] ids) => Store.Tutorials.AddTutorialCache(ids);

    private int[] UnseenTutorialsOf(StageTableBase? stage) => stage is NormalStageTable
        ? [.. from row in GameTableManager.Instance.GetStageStartTutorials()
              where row.tutorialStart == stage.index && !IsCompleteStep(row.index)
              select row.index]
        : [];

    /// <summary>The next one waits until the step window is hidden, since it uses the same one.</summary>
    private void RunInTurn(Queue<int> ids)
    {
        if (!ids.TryDequeue(out int id))
            return;

        TutorialStart(id);
        if (mPlayingTutorialIndex == id)
            mStepBase?.SetInActiveCallBack(() => RunInTurn(ids));
    }

    private static TutorialStepBase? CreateStepClass(string className) =>
        Array.Find(StepWindows, type => type.Name == className) is { } window ? UIManager.Instance.OpenModalWindow(window) as TutorialStepBase : null;

    private void EndStep(int id)
    {
        if (GameTableManager.GetNullableData<TutorialTable>(id) is { end: 1 })
            SaveTutorialEnd(id == AccountLink ? [id, AccountLinked] : [id]);
        InitializeStep();
        EndCallBackInvoke();
    }

    private static void AddMissing(List<int> list, int[]? ids)
    {
        foreach (int id in ids ?? [])
            list.AddIfNotContains(id);
    }
}
