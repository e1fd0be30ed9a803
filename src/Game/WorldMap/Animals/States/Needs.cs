namespace Brambello.Game.WorldMap.Animals.States;

/// <summary>A need. The animal stands still and shows it, until the player cares for it or its recovery time has passed.</summary>
/// <param name="actor">The animal.</param>
/// <param name="mRecoveryCheckState">The animation that shows the need.</param>
public abstract class DebuffState(Actor actor, ActorAniState mRecoveryCheckState) : SpecialStateBase(actor)
{
    private const float HappySeconds = 2;

    public override bool OnEnter()
    {
        Records.SetActorRecoveryTime(Row.index);
        return base.OnEnter();
    }

    public override bool Update()
    {
        bool running = base.Update();
        if (mActor.GetAniState() == mRecoveryCheckState && Records.IsOverRecoveryTime(Row.index))
            OnDebuffStateClick();
        return running;
    }

    /// <summary>Cares for the need.</summary>
    public virtual void OnDebuffStateClick() => mActor.mStatus?.mRecoveryTime = 0;

    protected override void Show() => SetSpcialState(mRecoveryCheckState);

    protected void Relieve(ActorState need)
    {
        mActor.Effects.ShowHappFx(HappySeconds);
        Records.ResetActorStatusValue(Row.index, need);
    }
}

/// <summary>Hunger ends with a meal; the state lasts until that has been eaten.</summary>
public sealed class Hungry(Actor actor) : DebuffState(actor, ActorAniState.HUNGRY)
{
    private bool mIsEat;

    public override bool OnEnter()
    {
        mIsEat = false;
        return base.OnEnter();
    }

    public override bool OnExit()
    {
        mActor.Effects.FoodShow(show: false);
        return base.OnExit();
    }

    public override void OnDebuffStateClick()
    {
        if (mIsEat)
            return;

        mIsEat = true;
        Relieve(ActorState.HUNGRY);
        mActor.Effects.FoodShow(show: true);
        mActor.ChangeStateAni(ActorAniState.EAT);
        base.OnDebuffStateClick();
    }
}

/// <summary>A need that care ends at once. It is relieved however its state is left.</summary>
public abstract class Ailment(Actor actor, ActorState need, ActorAniState animation) : DebuffState(actor, animation)
{
    public override bool OnExit()
    {
        Relieve(need);
        return base.OnExit();
    }

    public override void OnDebuffStateClick()
    {
        mActor.ChangeState(ActorState.IDLE);
        base.OnDebuffStateClick();
    }
}

public sealed class Sleeping(Actor actor) : Ailment(actor, ActorState.SLEEP, ActorAniState.SlEEP);

public sealed class Pain(Actor actor) : Ailment(actor, ActorState.PAIN, ActorAniState.PAIN);
