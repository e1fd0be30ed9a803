using Brambello.Engine.Animation;

namespace Brambello.Game.WorldMap.Animals;

/// <summary>Belongs to some states of an animal's animator, which stands on a child of the animal.</summary>
public abstract class ActorBaseHaviour : StateBehaviour
{
    protected Actor? mActor => field ??= Node.Parent?.Get<Actor>();
}

/// <summary>Ends dust and spray, so it belongs to every state that raises neither.</summary>
public sealed class ActorWalkHaviour : ActorBaseHaviour
{
    protected override void OnStateEnter() => mActor?.Effects.ShowMove(MoveState.Walk);
}

public sealed class ActorRunHaviour : ActorBaseHaviour
{
    protected override void OnStateEnter() => mActor?.Effects.ShowMove(MoveState.Run);
}

public sealed class ActorSwimHaviour : ActorBaseHaviour
{
    protected override void OnStateEnter() => mActor?.Effects.ShowMove(MoveState.Swim);
}

/// <summary>Ends the hunger when the meal has played once.</summary>
public sealed class ActorEatHaviour : ActorBaseHaviour
{
    protected override void OnStateUpdate(double time)
    {
        if (time > 1)
            mActor?.ChangeState(ActorState.IDLE);
    }
}

/// <summary>Ends the producing, which drops the produce, when its clip has played once.</summary>
public sealed class ActorFireHaviour : ActorBaseHaviour
{
    protected override void OnStateUpdate(double time)
    {
        if (time > 1)
            mActor?.ChangeState(ActorState.IDLE);
    }
}

/// <summary>Lets the plain idle follow the special one, unless a move or a need is what cut that short.</summary>
public sealed class ActorSpecialIdleHaviour : ActorBaseHaviour
{
    protected override void OnStateExit()
    {
        if (mActor?.GetAniState() == ActorAniState.SPECIAL_IDLE)
            mActor.ChangeStateAni(ActorAniState.IDLE);
    }
}
