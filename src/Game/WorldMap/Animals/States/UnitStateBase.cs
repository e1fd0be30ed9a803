using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.State;
using Brambello.Game.Tables;

namespace Brambello.Game.WorldMap.Animals.States;

/// <summary>One thing that an animal does. Each animal has its own object of every state.</summary>
public abstract class UnitStateBase(Actor actor) : FsmState
{
    /// <summary>An animal has this many counters for specials.</summary>
    protected const int Specials = 3;

    protected Actor mActor => actor;
    protected ActorMovement Movement => actor.Movement;
    protected ref readonly ActorTable Row => ref actor.GetActorTable();
    protected Vector3 Position => actor.Node.Position;

    protected static RandomSource Dice => RandomSource.Instance;
    protected static ActorRecords Records => CachingManager.Instance.Actors;

    protected static bool IsFull(int counter) => GameTableManager.Instance.AccountConf is { } config && counter >= config.animalStateMax;

    protected bool CanCowardState() => actor.GetThreatActor() is not null;

    protected void MoveTo(Vector3 destination, bool mustRun = false)
    {
        Movement.SetMovePosition(destination);
        if (mustRun)
            Movement.SetMoveSpeed(fast: true);
        else
            MoveSpeedSetting();
        actor.ChangeStateAni(ActorAniState.MOVE);
    }

    /// <summary>Makes the walkable point near a place the animal's habitat, and sets off for it.</summary>
    protected void MoveHabitatTo(Vector3 place)
    {
        const float reach = 3;
        var habitat = Movement.GetMoveAvaliablePos(place, reach);
        Movement.SetBaseHabitPosition(habitat);
        MoveTo(habitat);
    }

    /// <summary>Plays one frame of a move, and returns true when it has ended.</summary>
    protected bool HasArrived()
    {
        if (Movement.IsMoveEnd())
            return true;
        Movement.SetNavAgentMovingSpeed();
        return false;
    }

    /// <summary>The animal's run rate is its chance in ten of running.</summary>
    private void MoveSpeedSetting() => Movement.SetMoveSpeed(fast: Row.runRate > Dice.Next(0, 10));
}
