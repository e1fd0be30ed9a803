using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.WorldMap.Animals;

/// <summary>Shows an animal's need over its head; a tap on it cures, feeds or wakes the animal.</summary>
public sealed class ActorBalloon : Component
{
    /// <summary>The icons for pain, hunger and sleep, an empty one, and the one for eating.</summary>
    public Node[] mState = [];

    private Actor? mActor;
    private BalloonState mBalloonState;

    private enum BalloonState { NONE, PAIN, HUNGRY, SlEEP }

    public void SingUpActor(Actor actor)
    {
        mActor = actor;
        SetBalloonShow(ActorAniState.NONE);
    }

    public void SetBalloonShow(ActorAniState animation)
    {
        (mBalloonState, int icon) = animation switch
        {
            ActorAniState.PAIN => (BalloonState.PAIN, 0),
            ActorAniState.HUNGRY => (BalloonState.HUNGRY, 1),
            ActorAniState.SlEEP => (BalloonState.SlEEP, 2),
            ActorAniState.EAT => (BalloonState.NONE, 4),
            _ => (BalloonState.NONE, -1),
        };
        Node.Active = icon >= 0;
        if (icon >= 0) ShowStateBalloon(icon);
    }

    public void ShowStateBalloon(int icon)
    {
        for (int i = 0; i < mState.Length; i++) mState[i].Active = i == icon;
    }

    [Operation]
    public void OnClickBalloon()
    {
        switch (mBalloonState)
        {
            case BalloonState.SlEEP: OnClickWakeUp(); break;
        }
    }

    private void OnClickWakeUp() => mActor?.OnDebuffStateClick();
}
