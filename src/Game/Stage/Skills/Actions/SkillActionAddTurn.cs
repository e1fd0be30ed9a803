/*
 * Works out the gift once, before the shows, so that the label and the stage use the same number.
 */
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Stage.Skills.Shows;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage.Skills.Actions;

/// <summary>Gives <c>actionValue</c> moves, or in a timed stage the seconds that they are worth.</summary>
public sealed class SkillActionAddTurn : SkillAction
{
    private int mAddTurnCount;

    protected override void InitOperationData()
    {
        mAddTurnCount = Row.actionValue;
        // With an exchangeTime of 3, five moves become 15 seconds; without the configuration the
        // factor is 1.
        if (Session.CurrentStage?.limitType == LimitType.Time)
            mAddTurnCount *= GameTableManager.Instance.SystemConf?.exchangeTime ?? 1;
    }

    protected override void OnDirectingSuccess(UISkillDirectingWindow window) => window.EffectLabelChange($"+{mAddTurnCount}");

    protected override void OnOperationCallback(PuzzleBoard board) => Session.SkillAddTurn(mAddTurnCount, Complete);
}
