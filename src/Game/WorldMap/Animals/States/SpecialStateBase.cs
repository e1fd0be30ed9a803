namespace Brambello.Game.WorldMap.Animals.States;

/// <summary>Something that an animal does on dry land only: one that swims first makes for its home.</summary>
public abstract class SpecialStateBase(Actor actor) : UnitStateBase(actor)
{
    private bool GettingOutWater;

    public override bool OnEnter()
    {
        if (!GetOutWater())
            Show();
        return base.OnEnter();
    }

    public override bool Update()
    {
        if (GettingOutWater && HasArrived())
            ComeAshore();
        return base.Update();
    }

    public override bool OnExit()
    {
        if (GettingOutWater)
            Movement.ClearMove();
        Movement.SetNavAgentEnable(enable: true);
        return base.OnExit();
    }

    /// <summary>Begins to show what the state is about.</summary>
    protected abstract void Show();

    /// <summary>Shows an animation on the spot, from which no other animal can push this one.</summary>
    protected void SetSpcialState(ActorAniState animation)
    {
        Movement.SetNavAgentEnable(enable: false);
        mActor.ChangeStateAni(animation);
    }

    private bool GetOutWater()
    {
        GettingOutWater = Movement.mWaterIn;
        if (GettingOutWater)
            SetMoveGenPos();
        return GettingOutWater;
    }

    /// <summary>The row's place is local, so in the lobby no ground lies near it and the animal makes for its present habitat, which is dry too.</summary>
    private void SetMoveGenPos() => MoveHabitatTo(Row.genPosition);

    private void ComeAshore()
    {
        GettingOutWater = false;
        Movement.ClearMove();
        Movement.SetNavAgentEnable(enable: false);
        if (Movement.mWaterIn)
            DirectTeleportation();
        Show();
    }

    private void DirectTeleportation() => mActor.Node.LocalPosition = Row.genPosition;
}

/// <summary>Works on its produce, which drops when the state ends.</summary>
public sealed class ProFire(Actor actor) : SpecialStateBase(actor)
{
    private const float SparkleSeconds = 1.5f;

    public override bool OnExit()
    {
        mActor.CreateProduceItem();
        Records.ResetActorStatusValue(Row.index, ActorState.PRODUCE);
        return base.OnExit();
    }

    protected override void Show()
    {
        mActor.Effects.ShowProductFX(SparkleSeconds);
        mActor.ChangeStateAni(ActorAniState.FIRE);
    }
}
