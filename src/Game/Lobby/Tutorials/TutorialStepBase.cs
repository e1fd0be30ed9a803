using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Game.Account;
using Brambello.Game.Lobby.Stories;
using Brambello.Game.Stage;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby.Tutorials;

public enum TutorialStepType { None, StroyLobby, StroyTutorial, StroyPopup }

/// <summary>
/// Walks through the entries of a tutorial. A story opens a window of its own; every other entry shows the next of this window's objects:
/// a dialogue, a page, or for the entry 0 whatever that object is.
/// </summary>
public abstract class TutorialStepBase : UIBaseWindow
{
    public Node?[] mObjectArray = [];

    /// <summary>The cells whose pieces stay touchable in <see cref="TileInputOn"/>.</summary>
    public Vector2[] mInputTileArray = [];

    private readonly TutorialBoard board = new();
    private int mObjectArrayIndex;
    private TutorialTable mTable;
    private Action<int>? mCloseCallback;

    /// <summary>The position of the entry that runs next.</summary>
    protected int mStartIndex { get; private set; }

    /// <summary>The callback for the end of a dialogue or a page. Without it one of the window's buttons has to lead on.</summary>
    protected Action<bool>? mTypingEndCallback { get; set; }

    /// <summary>The window may be closed again when this returns.</summary>
    public virtual void Play(TutorialTable row, Action<int>? closeCallback)
    {
        Initialize();
        mTable = row;
        mCloseCallback = closeCallback;
        Node.Find("bottomright/btn_skip").SetActiveSelf(row.skip == 1);
        if (row.step.IsNullOrEmpty() || (row.skipOffline == 1 && !GameAccountManager.IsLogging()))
            Close();
        else
            RunNextStep(isPerformMove: false);
    }

    public virtual void Initialize()
    {
        mStartIndex = 0;
        mObjectArrayIndex = 0;
    }

    [Operation]
    public void RunNextStep(bool isPerformMove)
    {
        if (mIsClose)
            return;

        PreRunNextStepAction();
        if (!mTable.step.IsInOfRange(mStartIndex))
        {
            Close();
            return;
        }

        HideObjects();
        if (!Show(mTable.step[mStartIndex++]))
            RunNextStep(isPerformMove: false);
    }

    [Operation]
    public void RunNextInvoke(float seconds) => RunNextDelayCalled(seconds);

    /// <summary>Goes on after some game time, unless the window is hidden before.</summary>
    [Operation]
    public void RunNextDelayCalled(float seconds) => Start(RunNextAfter(seconds));

    [Operation]
    public void OnSkipClick()
    {
        if (mTable.skip == 1 && !mIsClose)
            Close();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnSkipClick();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    /// <summary>The object that is shown stays for the closing animation.</summary>
    public override void Close()
    {
        var closed = mCloseCallback;
        int id = mTable.index;
        OnStop();
        closed?.Invoke(id);
    }

    /// <summary>Closes the window without telling anybody.</summary>
    public virtual void OnStop()
    {
        Initialize();
        mCloseCallback = null;
        board.RestoreTiles();
        base.Close();
    }

    [Operation]
    public void BoardHandleInputBlock() => PuzzleStageManager.Instance.OnChangedBoostMode(BoosterModeType.ActionMode);

    [Operation]
    public void BoardHandleInputRelease() => PuzzleStageManager.Instance.OnChangedBoostMode(BoosterModeType.ActionExit);

    /// <summary>Lets the player move the pieces of <see cref="mInputTileArray"/> alone.</summary>
    [Operation]
    public void TileInputOn(bool isPerformMove)
    {
        board.LockTiles(except: mInputTileArray);
        BoardHandleInputRelease();
    }

    [Operation]
    public void ChangeAllTileLayer(bool isLocked)
    {
        if (isLocked)
            board.LockTiles(except: []);
        else
            board.RestoreTiles();
    }

    /// <summary>The game doesn't use it yet.</summary>
    public static void AddOnLevelWasRearranged(Action<bool> action) => TutorialBoard.Settled?.Add(action);

    /// <summary>The game doesn't use it yet.</summary>
    public static void RemoveOnLevelWasRearranged(Action<bool> action) => TutorialBoard.Settled?.Remove(action);

    /// <summary>Runs before each entry, while <see cref="mStartIndex"/> is still that entry's position.</summary>
    protected virtual void PreRunNextStepAction() { }

    /// <summary>Pieces are pooled: one that stayed locked would ignore touches in a later stage.</summary>
    protected override void OnDisable()
    {
        board.RestoreTiles();
        HideObjects();
    }

    /// <summary>False when the entry has nothing to show.</summary>
    private bool Show(int entry)
    {
        if (entry == 0)
            return ShowObjectArray() is not null;
        if (!GameTableManager.GetData<TutorialStepTable>(entry, out var step) || step.dialogue == 0)
            return false;

        switch ((TutorialStepType)step.type)
        {
            case TutorialStepType.StroyLobby when UIManager.Instance.OpenModalWindow<UIWindowStoryLobby>() is { } story:
                story.SetStoryIndex(step.dialogue, RunNextStep);
                return true;
            case TutorialStepType.StroyTutorial when ShowObjectArray()?.Get<UITutorialStory>() is { } dialogue:
                dialogue.SetStoryIndex(step.dialogue, mTypingEndCallback);
                return true;
            case TutorialStepType.StroyPopup when ShowObjectArray()?.Get<UITutorialPopupStory>() is { } page:
                page.SetStoryIndex(step.dialogue, mTypingEndCallback);
                return true;
            default:
                return false;
        }
    }

    private Node? ShowObjectArray()
    {
        var next = mObjectArray.ElementAtOrDefault(mObjectArrayIndex++);
        next.SetActiveSelf(true);
        return next;
    }

    private void HideObjects()
    {
        foreach (var one in mObjectArray)
            one.SetActiveSelf(false);
    }

    private IEnumerator<Wait> RunNextAfter(float seconds)
    {
        yield return seconds;
        RunNextStep(isPerformMove: false);
    }

    /// <summary>Plays a made-up row for the gallery.</summary>
    private protected static void PlaySample<T>(params int[] steps) where T : TutorialStepBase =>
        UIManager.Instance.OpenModalWindow<T>()?.Play(new TutorialTable { skip = 1, step = steps }, closeCallback: null);
}
