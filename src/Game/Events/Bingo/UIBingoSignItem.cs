/*
 * Shows a quest's number, progress bar and done mark on the card, and passes a tap on to whatever
 * the popup has put in Tapped.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events.Bingo;

/// <summary>One of the card's nine signs: its number, and how far its quest has come.</summary>
public sealed class UIBingoSignItem : Component
{
    public Label? mIndex;
    public Slider? mProgress;
    public Node? mComplete;

    public Action? Tapped { get; set; }

    /// <summary>
    /// Places count from 0, so place 0 is labelled 1. Without a quest the progress is 0, which
    /// hides the bar, and the sign is not done.
    /// </summary>
    public void SetQuest(int place, QuestCondition? quest)
    {
        float progress = quest?.GetPersent() ?? 0;
        mIndex.SetNumber(place + 1);
        mProgress.SetValue(progress);
        mProgress.SetActiveSelf(progress > 0);
        SetQuestDone(quest?.mIsDone ?? false);
    }

    public void SetQuestDone(bool isDone) => mComplete.SetActiveSelf(isDone);

    [Operation]
    public void OnClick() => Tapped?.Invoke();
}
