using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Assets;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;
using Brambello.Game.WorldMap.Animals.States;
using Brambello.Game.WorldMap.Cameras;

namespace Brambello.Game.WorldMap.Animals;

/// <summary>
/// One animal of the world. It runs the state that decides what the animal does;
/// the states act through <see cref="Movement"/>, <see cref="Effects"/> and <see cref="Timeline"/>, which stand on the same object.
/// </summary>
public sealed class Actor : Component
{
    private const string BalloonTemplate = "characters/usual/AnimalBalloon.prefab";

    /// <summary>A drop falls on walkable ground if there is some this near.</summary>
    private const float DropReach = 2;

    public ActorMovement Movement = null!;
    public ActorEffects Effects = null!;
    public ActorTimeline Timeline = null!;

    /// <summary>The child that holds the toy, and that the camera follows.</summary>
    public Node mGraphicTransform = null!;

    public Animator mBaseAnimator = null!;
    public Node? mBalloonDummy;

    private readonly Dictionary<ActorState, UnitStateBase> mState;
    private readonly CreateProduceItemMsg dropMessage = new();
    private ActorTable mTable;
    private ActorBalloon? mBalloon;
    private UnitStateBase? mCurrentState;
    private ActorState mCurrentStateEnum;
    private ActorAniState mCurrentAniStateEnum;

    public Actor() => mState = new()
    {
        [ActorState.IDLE] = new Idle(this),
        [ActorState.WANDERING] = new Wandering(this),
        [ActorState.RUNAWAY] = new RunAway(this),
        [ActorState.FOLLOW] = new FollowGroup(this),
        [ActorState.HUNGRY] = new Hungry(this),
        [ActorState.SLEEP] = new Sleeping(this),
        [ActorState.PAIN] = new Pain(this),
        [ActorState.PRODUCE] = new ProFire(this),
        [ActorState.SPECIAL] = new Special(this),
    };

    /// <summary>The very record that the player's state counts up and saves.</summary>
    public ActorStatusData? mStatus { get; private set; }

    private static WorldMapManager Map => WorldMapManager.Instance;

    public ref readonly ActorTable GetActorTable() => ref mTable;

    public ActorState GetCurrentStateEnum() => mCurrentStateEnum;

    /// <summary>The animation that was asked for last.</summary>
    public ActorAniState GetAniState() => mCurrentAniStateEnum;

    /// <summary>The animation that the animator knows of, which it forgets when the animal is hidden.</summary>
    public ActorAniState GetStateAni() => (ActorAniState)mBaseAnimator.GetInt("state");

    public Node GetGraphicObject() => mGraphicTransform;

    public int GetStatusValue(ActorState need) => mStatus is null ? 0 : need switch
    {
        ActorState.HUNGRY => mStatus.mHungry,
        ActorState.SLEEP => mStatus.mSleep,
        ActorState.PAIN => mStatus.mPain,
        ActorState.PRODUCE => mStatus.mProduce,
        _ => 0,
    };

    public int GetSpecialStatusValue(int special) => mStatus is null ? 0 : special switch
    {
        0 => mStatus.mSpecial1,
        1 => mStatus.mSpecial2,
        2 => mStatus.mSpecial3,
        _ => 0,
    };

    /// <summary>Makes it the animal of a row and puts it at its home. It stays hidden until <see cref="ShowActor"/>.</summary>
    public void SetInfo(ActorTable row)
    {
        mTable = row;
        mStatus = CachingManager.Instance.Actors.GetActorData(row.index);
        Node.Name = row.animalObj;
        Node.LocalPosition = row.genPosition;
        Node.LocalAngles = new(0, RandomSource.Instance.Between(0, 360), 0);
        Movement.SetBaseHabitPosition(Node.Position);
        AttachBalloon();
        Effects.Attach(row);
    }

    public void ShowActor(bool show)
    {
        bool appears = show && !Node.Active;
        Node.Active = show;
        if (!show)
            return;

        // An animal that appears in a pond enters it anew; one that was in it all along would get no further event.
        if (appears)
            Movement.ForgetWater();
        ChangeState(ActorState.IDLE);
    }

    /// <summary>Takes the animal away. Its state does not end, so nothing is dropped or cured.</summary>
    public void Clear()
    {
        mCurrentState = null;
        Node.Active = false;
        Node.Destroy();
    }

    /// <summary>Switches the balloon's anchor; whether there is a need to show is the balloon's own switch.</summary>
    public void ShowBalloon(bool show) => mBalloonDummy?.Active = show;

    public void ChangeState(ActorState state)
    {
        if (state == mCurrentStateEnum || !mState.TryGetValue(state, out var next))
            return;

        mCurrentState?.OnExit();
        mCurrentStateEnum = state;
        mCurrentState = next;
        next.OnEnter();
    }

    public void ChangeStateAni(ActorAniState animation)
    {
        mBalloon?.SetBalloonShow(animation);
        var previous = mCurrentAniStateEnum;
        mCurrentAniStateEnum = animation;
        mBaseAnimator.SetInt("state", (int)animation);
        if (ShowsNeed(previous) || ShowsNeed(animation))
            UIEvent.Invoke<WorldActorStateRefrsh>();
    }

    /// <summary>The first other animal that is near enough to scare this one.</summary>
    public Actor? GetThreatActor()
    {
        if (mTable.threatVoid != 1)
            return null;

        foreach (var threat in Map.GetThreatUnitList())
            if (threat != this && DistanceTo(threat) <= threat.mTable.threatScale)
                return threat;
        return null;
    }

    /// <summary>Returns the animal's leader, if that has gone too far away.</summary>
    public Actor? GetOffLeaderActor() =>
        mTable.leaderTarget != 0 && Map.GetActor(mTable.leaderTarget) is { } leader && DistanceTo(leader) >= mTable.leaderDistance ? leader : null;

    /// <summary>Cares for the need that the animal has, if any.</summary>
    public void OnDebuffStateClick() => (mCurrentState as DebuffState)?.OnDebuffStateClick();

    public void CreateProduceItem()
    {
        if (mStatus is null || Effects.mVFXDropDummy is not { } anchor)
            return;

        dropMessage.index = mTable.index;
        dropMessage.genPos = SceneWorld.Walking.Sample(anchor.Position, DropReach) ?? anchor.Position;
        if (dropMessage.Send())
            Effects.HideCritical();
    }

    /// <summary>A tap asks the animal for one of its specials, and takes the camera there to watch.</summary>
    [Operation]
    public void OnSelectable()
    {
        if (mStatus is null)
            return;

        SetSpeicalAdd(mStatus);
        if (Map.GetWorldUIUXType() != WorldUIUXType.SCREEN_SHOT_MODE)
            UIViewMode.Open();
        Map.CamaraFollowTarget(mGraphicTransform, WorldUIUXType.SCREEN_SHOT_MODE, callback: null);
    }

    [Operation]
    public void OnBalloonClick() => OnSelectable();

    /// <summary>The balloon floats as high as the animal is large, but keeps its own size.</summary>
    protected override void OnCreate() => mBalloonDummy?.LocalPosition *= mGraphicTransform.LocalScale;

    protected override void OnFrame() => mCurrentState?.Update();

    private static bool ShowsNeed(ActorAniState animation) => animation is ActorAniState.HUNGRY or ActorAniState.PAIN or ActorAniState.SlEEP;

    private float DistanceTo(Actor other) => Vector3.Distance(Node.Position, other.Node.Position);

    private void AttachBalloon()
    {
        if (mBalloonDummy is null)
            return;
        mBalloon = WorldScene.Create<ActorBalloon>(ResourcesManager.Load<Template>(BalloonTemplate, bundle: false), mBalloonDummy);
        mBalloon?.SingUpActor(this);
    }

    private void SetSpeicalAdd(ActorStatusData status)
    {
        if (mTable.specialSet is not { Length: > 0 } specials || !CachingManager.Instance.Actors.IsAvailableUpdate(status))
            return;
        if (GameTableManager.Instance.AccountConf is not { } config)
            return;

        ushort full = (ushort)config.animalStateMax;
        switch (RandomSource.Instance.Next(0, specials.Length))
        {
            case 0: status.mSpecial1 = full; break;
            case 1: status.mSpecial2 = full; break;
            case 2: status.mSpecial3 = full; break;
        }
    }
}
