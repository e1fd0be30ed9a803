namespace Brambello.Game.WorldMap.Animals.States;

/// <summary>Stands for a while. Every need, special and flight begins here, and every state comes back here.</summary>
public sealed class Idle(Actor actor) : UnitStateBase(actor)
{
    /// <summary>The most urgent need comes first.</summary>
    private static readonly ActorState[] needs = [ActorState.PAIN, ActorState.HUNGRY, ActorState.SLEEP, ActorState.PRODUCE];

    private float mMaxTime, mTime;

    public override bool OnEnter()
    {
        mTime = 0;
        mMaxTime = Dice.Between(Row.IdleTime.X, Row.IdleTime.Y);
        return base.OnEnter();
    }

    public override bool Update()
    {
        mTime += mActor.SceneWorld.Clock.RealDelta;
        if (mActor.GetStateAni() is ActorAniState.IDLE or ActorAniState.SPECIAL_IDLE)
            mActor.ChangeState(Next());
        else
            mActor.ChangeStateAni(!Movement.mWaterIn && Dice.Next(0, 100) < Row.idle2Rate ? ActorAniState.SPECIAL_IDLE : ActorAniState.IDLE);
        return base.Update();
    }

    private ActorState Next()
    {
        foreach (var need in needs)
            if (IsChangeState(need))
                return need;
        if (IsChangeSpecialState())
            return ActorState.SPECIAL;
        if (CanCowardState())
            return ActorState.RUNAWAY;
        if (mTime <= mMaxTime)
            return ActorState.IDLE;
        return CanFollowState() ? ActorState.FOLLOW : ActorState.WANDERING;
    }

    private bool CanFollowState() => mActor.GetOffLeaderActor() is not null;

    /// <summary>A full counter of a need that the animal does not have starts over, or it would freeze all the others.</summary>
    private bool IsChangeState(ActorState need)
    {
        if (!IsFull(mActor.GetStatusValue(need)))
            return false;
        if (Row.stateTic.AsSpan().Contains((int)need))
            return true;
        Records.ResetActorStatusValue(Row.index, need);
        return false;
    }

    /// <summary>The counter of a special that the animal does not know starts over too.</summary>
    private bool IsChangeSpecialState()
    {
        for (int special = 0; special < Specials; special++)
        {
            if (!IsFull(mActor.GetSpecialStatusValue(special)))
                continue;
            if (special < Row.specialSet?.Length)
                return true;
            Records.ResetActorSpecialStatusValue(Row.index, special);
        }

        return false;
    }
}
