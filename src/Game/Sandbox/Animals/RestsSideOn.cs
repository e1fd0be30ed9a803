using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Walking;
using Brambello.Game.WorldMap.Animals;

namespace Brambello.Game.Sandbox.Animals;

/// <summary>Turns an animal's side to the player while it neither walks nor plays a special.</summary>
public sealed class RestsSideOn : Component
{
    public WalkAgent Agent = null!;
    public Brambel_Unit_Models Model = null!;

    protected override void OnFrame()
    {
        if (Agent.Running && Agent.DesiredVelocity == Vector3.Zero)
            Node.TurnSideOn(isAsleep: Model.unitState == UnitState.sleep);
    }
}
