using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Walking;

namespace Brambello.Game.WorldMap.Animals;

/// <summary>Walks, runs and swims an animal over the open grounds, and tells its animator which of these it does.</summary>
public sealed class ActorMovement : Component
{
    /// <summary>A move has ended when the agent has braked to this share of its speed.</summary>
    private const float ArrivalShare = 0.4f;

    /// <summary>How far above the walking speed a pace still counts as a walk.</summary>
    private const float WalkTolerance = 0.1f;

    public Actor mActor = null!;
    public WalkAgent mNavAgent = null!;

    private readonly WalkPath mNavPath = new();
    private Vector3 mHabitatPosition;
    private bool mFastSpeed;
    private float mCurrentSpeed;

    public bool mWaterIn { get; private set; }

    /// <summary>The middle of the area that it wanders in.</summary>
    public Vector3 GetBaseHabitPosition() => mHabitatPosition;

    public void SetBaseHabitPosition(Vector3 position) => mHabitatPosition = position;

    public void SetNavAgentEnable(bool enable) => mNavAgent.Enabled = enable;

    /// <summary>The game doesn't use it yet.</summary>
    public void SetNavAgentRadius(float radius) => mNavAgent.Radius = radius;

    /// <summary>A walkable point may lie on another island.</summary>
    public bool CanReach(Vector3 target)
    {
        SceneWorld.Walking.FindPath(Node.Position, target, mNavPath);
        return mNavPath.Corners.Count > 0;
    }

    public void SetMovePosition(Vector3 target)
    {
        mNavAgent.Enabled = true;
        mNavAgent.Stopped = false;
        SceneWorld.Walking.FindPath(Node.Position, target, mNavPath);
        mNavAgent.Follow(mNavPath);
    }

    public void ClearMove()
    {
        mNavAgent.Enabled = true;
        mNavAgent.Stopped = true;
        mNavAgent.DropPath();
        ChangeSpeedAni(0);
    }

    public bool IsMoveEnd() => mNavAgent.Speed <= 0 || mNavAgent.DesiredVelocity.Length() / mNavAgent.Speed < ArrivalShare;

    /// <summary>The walkable point near a place, or the habitat when there is none within reach.</summary>
    public Vector3 GetMoveAvaliablePos(Vector3 place, float maxDistance) => SceneWorld.Walking.Sample(place - Vector3.UnitY, maxDistance) ?? mHabitatPosition;

    /// <summary>A speed that the animal's row lacks leaves the one before.</summary>
    public void SetMoveSpeed(bool fast)
    {
        mFastSpeed = fast;
        float[] speeds = (mWaterIn ? mActor.GetActorTable().speedSwim : mActor.GetActorTable().speedMove) ?? [];
        int gait = fast ? 1 : 0;
        if (gait < speeds.Length)
            mCurrentSpeed = speeds[gait];
        mNavAgent.Speed = mCurrentSpeed;
    }

    /// <summary>Keeps the gait in step with the pace, so that a runner walks its last steps.</summary>
    public void SetNavAgentMovingSpeed()
    {
        mNavAgent.Speed = mCurrentSpeed;
        ChangeSpeedAni(mNavAgent.DesiredVelocity.Length());
    }

    public void OnWaterIn() => ChangeElement(inWater: true);

    public void OnWaterOut() => ChangeElement(inWater: false);

    public void ForgetWater() => SetInWater(inWater: false);

    protected override void OnFrame()
    {
        if (mNavAgent.DesiredVelocity != Vector3.Zero || mActor.Timeline.IsPlaying)
            return;
        Node.TurnSideOn(isAsleep: mActor.GetAniState() == ActorAniState.SlEEP);
    }

    private void ChangeElement(bool inWater)
    {
        SetInWater(inWater);
        SetMoveSpeed(mFastSpeed);
        SetNavAgentMovingSpeed();
    }

    private void SetInWater(bool inWater)
    {
        mWaterIn = inWater;
        mActor.mBaseAnimator.SetBool("inWater", inWater);
    }

    private void ChangeSpeedAni(float speed)
    {
        if (!mWaterIn && mActor.GetActorTable().speedMove is [var walk, ..])
            mActor.mBaseAnimator.SetBool("isWalk", speed < walk + WalkTolerance);
    }
}
