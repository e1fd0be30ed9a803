using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Tables;

namespace Brambello.Game.Lobby.Stories;

/// <summary>A speech balloon in a step window, which types the lines of a row of tutorialStory.csv.</summary>
public sealed class UITutorialStory : Component
{
    public Typewriter mTyper = null!;
    public Label? mLabel;
    public Node? mEndSymbol;

    /// <summary>What is shown and can be touched only after the last line.</summary>
    public Node? mDirectObject;
    public TouchArea? mClickCollider;

    /// <summary>Who speaks, and where that figure stands.</summary>
    public int mCharacter;
    public Widget? mCharacterPlace;

    private StoryCharacterBase? mStoryCharacter;
    private StoryState mState;
    private int mIndex;
    private TutorialStoryTable? mTable;
    private Action<bool>? mTypingEndCallback;
    private Action? mCallbackAutoTyperEnd;

    private int[] Lines => mTable?.stringArray ?? [];

    public void SetStoryIndex(int id, Action<bool>? endCallback)
    {
        mStoryCharacter ??= StoryCharacterBase.Create(mCharacter, mCharacterPlace);
        mTypingEndCallback = endCallback;
        mTable = GameTableManager.GetNullableData<TutorialStoryTable>(id);
        mIndex = 0;
        TypeLine();
    }

    /// <summary>The callback runs when the last line is complete, before the player has tapped it away. The game doesn't use it yet.</summary>
    public void SetAutoTyperEndCallback(Action? callback) => mCallbackAutoTyperEnd = callback;

    [Operation]
    public void OnNext()
    {
        mIndex++;
        TypeLine();
    }

    [Operation]
    public void OnTypeerSkip() => OnNext();

    protected override void OnCreate() => mTyper.Finished.Add(_ => OnTyperEnd());

    protected override void OnDisable() => mDirectObject.SetActiveSelf(false);

    private void TypeLine()
    {
        bool isOver = mIndex >= Lines.Length;
        mState = isOver ? StoryState.Wait : StoryState.Typer;
        mEndSymbol.SetActiveSelf(false);
        mClickCollider.SetEnableSelf(isOver);
        mDirectObject.SetActiveSelf(isOver);
        if (isOver)
        {
            End();
            return;
        }

        if (mTable?.emotion is { } emotions && mIndex < emotions.Length)
            mStoryCharacter?.SetEmotion((Emotion)emotions[mIndex]);
        mLabel.SetText(GameTableManager.GetText(Lines[mIndex]));
        mTyper.Restart();
    }

    private void OnTyperEnd()
    {
        if (mState != StoryState.Typer)
            return;

        mState = StoryState.TyperEnd;
        mEndSymbol.SetActiveSelf(true);
        if (mIndex == Lines.Length - 1)
            mCallbackAutoTyperEnd?.Invoke();
    }

    private void End()
    {
        mTyper.Finish();
        Once.Take(ref mTypingEndCallback)?.Invoke(false);
    }
}
