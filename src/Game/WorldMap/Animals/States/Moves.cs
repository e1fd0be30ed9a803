using System.Numerics;

namespace Brambello.Game.WorldMap.Animals.States;

/// <summary>A move over the grounds, which ends on arrival or at the sight of a threat.</summary>
public abstract class MovingState(Actor actor) : UnitStateBase(actor)
{
    private const float ShortestMove = 1;

    public override bool Update()
    {
        if (!MeetsThreat() && HasArrived())
            mActor.ChangeState(ActorState.IDLE);
        return base.Update();
    }

    public override bool OnExit()
    {
        Movement.ClearMove();
        return base.OnExit();
    }

    /// <summary>Begins a flight if there is a reason for one.</summary>
    protected virtual bool MeetsThreat()
    {
        if (!CanCowardState())
            return false;
        mActor.ChangeState(ActorState.RUNAWAY);
        return true;
    }

    protected bool IsWorthAMove(Vector3 destination) => Vector3.Distance(destination, Position) >= ShortestMove && Movement.CanReach(destination);

    /// <summary>The walkable point that is nearer to a place than the animal is, or else the habitat.</summary>
    protected Vector3 WalkableNear(Vector3 place) => Movement.GetMoveAvaliablePos(place, Vector3.Distance(place, Position));
}

/// <summary>Takes a few steps at random, inside the habitat.</summary>
public sealed class Wandering(Actor actor) : MovingState(actor)
{
    public override bool OnEnter()
    {
        var habitat = Movement.GetBaseHabitPosition();
        var target = Position + RandomStep();
        if (Vector3.Distance(target, habitat) > Row.baseAreaSize)
            target = habitat + RandomStep();
        var destination = WalkableNear(target);
        MoveTo(IsWorthAMove(destination) ? destination : habitat);
        return base.OnEnter();
    }

    private static int RandomSign() => Dice.Between(-2, 2) > 0 ? 1 : -1;

    private Vector3 RandomStep()
    {
        float x = Dice.Between(Row.wanderDistance.X, Row.wanderDistance.Y);
        float z = Dice.Between(Row.wanderDistance.X, Row.wanderDistance.Y);
        return new(x * RandomSign(), 0, z * RandomSign());
    }
}

/// <summary>Catches up with the leader.</summary>
public sealed class FollowGroup(Actor actor) : MovingState(actor)
{
    public override bool OnEnter()
    {
        bool entered = base.OnEnter();
        float half = Row.leaderDistance / 2;
        if (mActor.GetOffLeaderActor() is not { } leader)
            mActor.ChangeState(ActorState.IDLE);
        else
            MoveTo(WalkableNear(leader.Node.Position + new Vector3(Dice.Between(-half, half), 0, Dice.Between(-half, half))));
        return entered;
    }
}

/// <summary>Runs straight away from a threat, and turns when it meets another one.</summary>
public sealed class RunAway(Actor actor) : MovingState(actor)
{
    private const float FlightDistance = 8;

    private Actor? mThreat;

    public override bool OnEnter()
    {
        bool entered = base.OnEnter();
        mThreat = null;
        if (!MeetsThreat())
            mActor.ChangeState(ActorState.IDLE);
        return entered;
    }

    protected override bool MeetsThreat()
    {
        if (mActor.GetThreatActor() is not { } threat || threat == mThreat)
            return false;

        mThreat = threat;
        var away = Position - threat.Node.Position;
        var direction = away == Vector3.Zero ? away : Vector3.Normalize(away);
        MoveTo(Refuge(direction), mustRun: true);
        return true;
    }

    /// <summary>An animal with its back to the rim breaks out sideways; otherwise it would twitch on the spot until the threat has left.</summary>
    private Vector3 Refuge(Vector3 away)
    {
        var sideways = Vector3.Cross(Vector3.UnitY, away);
        foreach (var direction in (ReadOnlySpan<Vector3>)[away, sideways, -sideways])
        {
            var refuge = WalkableNear(Position + FlightDistance * direction);
            if (IsWorthAMove(refuge))
                return refuge;
        }

        return Movement.GetBaseHabitPosition();
    }
}
