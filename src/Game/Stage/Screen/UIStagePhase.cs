using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Stage.Screen;

/// <summary>Marks how far the player has come on the way through the stage's boards. A single board needs no marks.</summary>
public sealed class UIStagePhase : Component
{
    /// <summary>As many as a stage may have phases.</summary>
    public List<UIPhase> mPhaseGroup = [];

    public Table? mPhaseTable;

    /// <summary>Lies on the phase that is played.</summary>
    public Node? mCurrentPhaseFx;

    private int mPhaseCount;

    public void InitPhase(int phaseCount)
    {
        mPhaseCount = mPhaseGroup.Count > 0 ? phaseCount : 0;
        mCurrentPhaseFx.SetActiveSelf(false);
        for (int i = 0; i < mPhaseGroup.Count; i++)
            mPhaseGroup[i].Init(phaseCount > 1 && i < phaseCount, phaseCount > 1 && i + 1 < phaseCount);
        mPhaseTable?.Reposition();
    }

    /// <param name="currentPhase">From 1.</param>
    public void SetCurrentPhase(int currentPhase)
    {
        if (mPhaseCount < 2 || currentPhase > mPhaseCount)
            return;

        for (int i = 0; i < Math.Min(mPhaseCount, mPhaseGroup.Count); i++)
        {
            mPhaseGroup[i].SetState(isComplete: i < currentPhase - 1, isCurrent: i == currentPhase - 1);
            if (i != currentPhase - 1 || mCurrentPhaseFx is not { } effect || mPhaseGroup[i].mCurrentMark is not { } mark)
                continue;

            effect.Active = true;
            effect.SetParent(mark, keepWorldPlace: false);
            effect.ResetPlace();
        }
    }
}

/// <summary>The mark of one phase.</summary>
public sealed class UIPhase : Component
{
    /// <summary>The bar leads on to the next phase.</summary>
    public Node? mParent, mCompletMark, mCurrentMark, mNextBar;

    public void Init(bool isShown, bool hasNext)
    {
        mParent.SetActiveSelf(isShown);
        mNextBar.SetActiveSelf(hasNext);
        SetState(isComplete: false, isCurrent: false);
    }

    public void SetState(bool isComplete, bool isCurrent)
    {
        mCompletMark.SetActiveSelf(isComplete);
        mCurrentMark.SetActiveSelf(isCurrent);
    }
}
