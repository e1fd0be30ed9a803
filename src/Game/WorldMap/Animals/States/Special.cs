using System.Numerics;
using Brambello.Game.Tables;

namespace Brambello.Game.WorldMap.Animals.States;

/// <summary>Walks to the place of a special and plays its timeline there.</summary>
public sealed class Special : UnitStateBase
{
    /// <summary>The table gives places relative to the island, which stands this high in the scene.</summary>
    private const float IslandHeight = 500;

    /// <summary>An animal that stands this near to the place is put there without a walk.</summary>
    private const float NearEnough = 1;

    private readonly Action onStopped;
    private bool mIsStartTimeLine;
    private ActorTimeLineTable mTimeLineTable;
    private int mSpecialIndex;

    public Special(Actor actor) : base(actor) => onStopped = Finish;

    public override bool OnEnter()
    {
        bool entered = base.OnEnter();
        mIsStartTimeLine = false;
        mSpecialIndex = FirstFullCounter();
        if (!FindRow())
            Finish();
        else if (Vector3.Distance(mActor.Node.LocalPosition, mTimeLineTable.targetPosition) < NearEnough)
            TakePlace();
        else
            MoveHabitatTo(mTimeLineTable.targetPosition + IslandHeight * Vector3.UnitY);
        return entered;
    }

    public override bool Update()
    {
        if (mIsStartTimeLine || !HasArrived())
            return base.Update();

        Movement.ClearMove();
        TakePlace();
        mIsStartTimeLine = mActor.Timeline.SetTimeLineInfo(mTimeLineTable, onStopped);
        if (!mIsStartTimeLine)
            Finish();
        return base.Update();
    }

    public override bool OnExit()
    {
        mActor.Timeline.RemoveTimeLineInfo(onStopped);
        return base.OnExit();
    }

    private int FirstFullCounter()
    {
        for (int special = 0; special < Specials; special++)
            if (IsFull(mActor.GetSpecialStatusValue(special)))
                return special;
        return -1;
    }

    private bool FindRow() =>
        Row.specialSet.IsInOfRange(mSpecialIndex) && GameTableManager.GetData(Row.specialSet[mSpecialIndex], out mTimeLineTable);

    private void TakePlace() => mActor.Node.LocalPosition = mTimeLineTable.targetPosition;

    private void Finish()
    {
        Records.ResetActorSpecialStatusValue(Row.index, mSpecialIndex);
        mActor.ChangeState(ActorState.IDLE);
    }
}
