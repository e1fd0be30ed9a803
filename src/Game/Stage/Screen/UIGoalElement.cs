using System.Globalization;
using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Stage.Screen;

/// <summary>A block or a score that the stage asks for, and how much of it is still missing.</summary>
public sealed class UIGoalElement : Component, IGoalElement
{
    private const int AllOfThem = 2120100;

    /// <summary>Points have five or six digits where blocks have two.</summary>
    private const float ScoreWidth = 176;

    public AtlasSprite? image;
    public Widget? checkImage, crossImage;
    public Label? amountText;

    /// <summary>What counts for the goal: the block, or its whole family by its base id.</summary>
    private int block;

    /// <summary>All that is asked for, and what of it was collected when it was last shown. Spreading blocks count those that are there.</summary>
    private int collectAmount, currentAmount;

    private ReachScoreGoal? scoreGoal;

    public bool IsCompleted { get; private set; }

    public CollectBlockGoal? CurrentGoal { get; private set; }

    protected override void OnCreate()
    {
        checkImage.SetActiveSelf(false);
        crossImage.SetActiveSelf(false);
    }

    public void Fill(Goal goal)
    {
        CurrentGoal = goal as CollectBlockGoal;
        scoreGoal = goal as ReachScoreGoal;
        if (scoreGoal is not null)
        {
            image.SetSprite(ReachScoreGoal.Icon);
            amountText?.Width = ScoreWidth;
            ShowAmount(scoreGoal.score);
        }

        if (CurrentGoal is null || GameTableManager.GetNullableData<BlockData>(CurrentGoal.collect) is not { } row)
            return;

        block = CurrentGoal.isBase ? row.baseID : row.index;
        image.SetSprite(Path.GetFileNameWithoutExtension(row.icon));
        collectAmount = CurrentGoal.totalCount;
        amountText.SetActiveSelf(row.sub != BlockSubType.Generator);
        if (row.sub == BlockSubType.Generator)
            amountText.SetText("");
        else if (goal is DestroyAllProliferationGoal)
            amountText.SetText(GameTableManager.GetText(AllOfThem));
        else
            ShowAmount(collectAmount);
    }

    public void UpdateGoal(GameState state)
    {
        if (CurrentGoal is null || collectAmount == currentAmount)
            return;

        if (CurrentGoal is DestroyAllProliferationGoal spreading)
        {
            currentAmount = collectAmount;
            if (spreading is { destroyedAllBlocks: true, completed: false })
            {
                spreading.completed = true;
                Complete();
            }
        }
        else
        {
            int amount = state.GetTotalCollectBlockAmount(block, CurrentGoal.isBase);
            if (amount == 0 || amount == currentAmount)
                return;

            currentAmount = Math.Min(amount, collectAmount);
            if (currentAmount == collectAmount)
                Complete();
            ShowAmount(collectAmount - currentAmount);
        }

        UIEvent.SendExpression(ExpressionAni.PROGRESS);
    }

    /// <summary>Counts a score goal down. Other goals ignore it.</summary>
    public void UpdateScore(int score)
    {
        if (scoreGoal is null || IsCompleted)
            return;

        if (score >= scoreGoal.score)
            Complete();
        else
            ShowAmount(scoreGoal.score - score);
    }

    public void SetCollectAmount(int count)
    {
        collectAmount = count;
        if (CurrentGoal is not DestroyAllProliferationGoal)
            ShowAmount(count);
    }

    public bool IsGoalCollect(int blockId) => CurrentGoal?.collect == blockId;

    /// <summary>Returns the place in the world to which its icons fly.</summary>
    public Vector3 GetGoalPosition() => image?.Node.Position ?? default;

    /// <summary>Marks the goal as met, or as missed.</summary>
    public void SetCompletedTick(bool done)
    {
        IsCompleted = done;
        amountText.SetActiveSelf(false);
        checkImage.SetActiveSelf(done);
        crossImage.SetActiveSelf(!done);
    }

    private void Complete()
    {
        SetCompletedTick(true);
        SoundManager.Instance.PlaySound(SoundManager.mReachedGoalSound);
    }

    private void ShowAmount(int amount) => amountText.SetText(amount.ToString(CultureInfo.InvariantCulture));
}
