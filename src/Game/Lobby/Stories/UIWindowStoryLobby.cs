using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Lobby.Stories;

public enum StoryState { Wait, Typer, TyperEnd }

/// <summary>Plays a group of story.csv line by line, in front of the world, with a figure on each side.</summary>
public sealed class UIWindowStoryLobby : UIBaseWindow
{
    /// <summary>The style of lines that nobody speaks. They go on by themselves.</summary>
    private const int Narration = 1;

    /// <summary>The values of a line's <c>inActing</c>, and of the animator's "stroy" that plays them.</summary>
    private const int Appear = 1, Leave = 2;
    private const float NarrationSeconds = 3, FadeStopSeconds = 0.15f;

    public AlphaFade? mFade;

    /// <summary>One of each for every style, which a line's <c>title</c> numbers.</summary>
    public Typewriter[] mTyperArray = [];
    public Label[] mLabelArray = [];
    public Node?[] mGroup = [];

    /// <summary>One of each for the left and the right side.</summary>
    public Node?[] mBalloon = [];
    public Widget[] mCharacterPlace = [];
    public Node? mEndSymbol;
    public Label? mName;
    public Animator? mAni;

    private readonly int[] mCharacterIndex = new int[2];
    private readonly StoryCharacterBase?[] mStoryCharacter = new StoryCharacterBase?[2];
    private StoryState mState;
    private int mIndex;
    private StoryTable mCurrentStory;
    private List<StoryTable> mStroy = [];
    private Action<bool>? mCallback;
    private Routine? automaticNext;
    private bool hidesLobby;

    private Typewriter? CurrentTyper => mTyperArray.ElementAtOrDefault(mCurrentStory.title);

    public override void SetInfo(IUIInfoData? data)
    {
        HideLobby(true);
        base.SetInfo(data);
    }

    public void SetStoryIndex(int group, Action<bool>? callback)
    {
        RemoveCharacters();
        mStroy = GameTableManager.Instance.GetStoryGroupTable(group) ?? [];
        mCallback = callback;
        PlayLine(0);
    }

    /// <summary>A tap completes the line that is being typed, or goes on after one that is complete.</summary>
    [Operation]
    public void OnTypeerSkip()
    {
        if (mState == StoryState.TyperEnd)
            OnNext();
        else if (mState == StoryState.Typer)
            CurrentTyper?.Finish();
    }

    [Operation]
    public void OnNext()
    {
        Pause();
        if (mCurrentStory.inActing == Leave && mAni is not null)
            mAni.SetInt("stroy", Leave);
        else
            PlayLine(mIndex + 1);
    }

    /// <summary>Ends the story as its last line would, without the fade or the entrance that this line may wait for.</summary>
    [Operation]
    public void OnSkip()
    {
        if (mIsClose || mAni.GetIntegerEvent("stroy") == Leave)
            return;

        Pause();
        if (mFade is { mIsPlaying: true })
            mFade.StopOutFade(FadeStopSeconds, SkipToEnd);
        else
            SkipToEnd();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnSkip();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    [Operation]
    public void OnStoryAniShowEnd() => TypeLine();

    [Operation]
    public void OnStoryAniShowOffEnd() => OnClose();

    [Operation]
    public void OnClose()
    {
        var once = Once.Take(ref mCallback);
        Pause();
        RemoveCharacters();
        HideLobby(false);
        Close();
        once?.Invoke(false);
    }

    /// <summary>Gives one side the figure and the emotion of the present line.</summary>
    public void CreateCharacter(bool isRight)
    {
        var side = isRight ? Direction.Right : Direction.Left;
        int slot = (int)side, character = isRight ? mCurrentStory.rightChar : mCurrentStory.leftChar;
        if (character != mCharacterIndex[slot])
        {
            mStoryCharacter[slot]?.Node.Destroy();
            mCharacterIndex[slot] = character;
            mStoryCharacter[slot] = StoryCharacterBase.Create(character, mCharacterPlace.ElementAtOrDefault(slot));
            mStoryCharacter[slot]?.SetChacterDirection(side);
        }

        mStoryCharacter[slot]?.SetEmotion(isRight ? mCurrentStory.rightEmotion : mCurrentStory.leftEmotion);
        mStoryCharacter[slot]?.SetFocus(side == mCurrentStory.direction);
    }

    [GallerySample(Seconds = 3.5)]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIWindowStoryLobby>()?.SetStoryIndex(group: 1, callback: null);

    [GallerySample("talk", Seconds = 3)]
    internal static void TalkSample()
    {
        if (UIManager.Instance.OpenModalWindow<UIWindowStoryLobby>() is not { } story)
            return;
        story.mStroy = GameTableManager.Instance.GetStoryGroupTable(1)?.FindAll(static line => line.leftChar != 0) ?? [];
        story.PlayLine(0);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var typer in mTyperArray)
            typer.Finished.Add(_ => OnTyperEnd());
    }

    /// <summary>The lobby must come back even when the story is hidden without being closed.</summary>
    protected override void OnDisable() => HideLobby(false);

    private void PlayLine(int index)
    {
        Pause();
        if (index >= mStroy.Count)
        {
            OnClose();
            return;
        }

        mIndex = index;
        mCurrentStory = mStroy[index];
        if (mCurrentStory.fade != Fade.None && mFade is not null)
        {
            FadeToLine(mFade);
            return;
        }

        PrepareLine();
        StartLine();
    }

    private void FadeToLine(AlphaFade cover)
    {
        var fade = mCurrentStory.fade;
        if (fade == Fade.In)
            PrepareLine();

        cover.Play(new()
        {
            mFadeActionType = fade,
            mDuration = fade == Fade.InOut ? mCurrentStory.fadeTime / 2 : mCurrentStory.fadeTime,
            mFadeInCallBack = StartLine,
            mFadeOutCallBack = () =>
            {
                PrepareLine();
                if (fade == Fade.Out)
                    StartLine();
            },
        });
    }

    private void PrepareLine()
    {
        mName.SetText("");
        mEndSymbol.SetActiveSelf(false);
        mGroup.ShowGroupArrayObject(mCurrentStory.title);
        foreach (var label in mLabelArray)
            label.Text = "";
        if (mCurrentStory.title != Narration)
            mBalloon.ShowGroupArrayObject((int)mCurrentStory.direction);
        CreateCharacter(isRight: false);
        CreateCharacter(isRight: true);
    }

    private void StartLine()
    {
        if (mCurrentStory.inActing == Appear && mAni is not null && mAni.GetInt("stroy") != Appear)
            mAni.SetInt("stroy", Appear);
        else
            TypeLine();
    }

    private void TypeLine()
    {
        if (mCurrentStory.sound > 0)
            SoundManager.Instance.PlaySound(mCurrentStory.sound);
        mState = StoryState.Typer;
        mLabelArray.ElementAtOrDefault(mCurrentStory.title).SetText(GameTableManager.GetText(mCurrentStory.script));
        CurrentTyper?.Restart();
    }

    private void OnTyperEnd()
    {
        if (mState != StoryState.Typer)
            return;

        mState = StoryState.TyperEnd;
        if (mCurrentStory.title == Narration)
            automaticNext = Start(NextAfterReading());
        else
            mEndSymbol.SetActiveSelf(true);
    }

    private IEnumerator<Wait> NextAfterReading()
    {
        yield return NarrationSeconds;
        OnNext();
    }

    private void SkipToEnd()
    {
        CurrentTyper?.Finish();
        mIndex = mStroy.Count - 1;
        mCurrentStory = mStroy.LastOrDefault();
        OnNext();
    }

    /// <summary>Taps do nothing until the next line is typed.</summary>
    private void Pause()
    {
        mState = StoryState.Wait;
        Stop(automaticNext);
    }

    private void RemoveCharacters()
    {
        // At the end of the frame would be too late: they would be painted once more.
        foreach (var figure in mStoryCharacter)
            figure?.Node.DestroyNow();
        Array.Clear(mStoryCharacter);
        Array.Clear(mCharacterIndex);
    }

    private void HideLobby(bool hides)
    {
        if (hides == hidesLobby)
            return;
        hidesLobby = hides;
        UIEvent.Invoke<EventStoryShow>(new BoolEventData(!hides));
    }
}
