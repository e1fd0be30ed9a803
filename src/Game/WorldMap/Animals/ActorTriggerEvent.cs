using Brambello.Engine.Scenes;
using Brambello.Engine.Triggers;

namespace Brambello.Game.WorldMap.Animals;

/// <summary>Tells an animal when it enters and leaves water. A pond may be made of volumes that overlap.</summary>
public sealed class ActorTriggerEvent : Component, ITriggered
{
    private const string WaterTag = "sWater";

    public Actor? mActor;

    private int waters;

    public void OnTriggerEnter(Node other)
    {
        if (other.Tag != WaterTag)
            return;
        waters++;
        mActor?.Movement.OnWaterIn();
    }

    public void OnTriggerExit(Node other)
    {
        if (other.Tag != WaterTag)
            return;

        waters--;
        if (waters == 0)
            mActor?.Movement.OnWaterOut();
    }

    protected override void OnDisable() => waters = 0;
}
