using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Flies in a bow from one place to another whenever it is switched on, and hides its object at the end. The game doesn't use it yet.</summary>
public sealed class UIMoveDirect : Component
{
    public enum CurveWay { Left, Right, Random }

    /// <summary>How far above an object the flight to it ends.</summary>
    private const float AboveGoal = 20;

    private static readonly Curve full = Curve.Through(new(0, 1), new(1, 1));

    private double begun;
    private Vector3 mVecFrom, mVecGoal;
    private Vector2 mVecPerp;
    private float mCurveValue;
    private Action? mCallback;

    /// <summary>Over the flight: how far on the way, and how far beside it.</summary>
    public Curve mAniSpeed = Curve.Linear, mAniCurve = Curve.Through(new(0, 0), new(0.5f, 1), new(1, 0));

    /// <summary>The sprite's scale and alpha over the flight.</summary>
    public Curve mScaleCurveX = full, mScaleCurveY = full, mAniAlpha = full;

    public Widget? mStartSprite;

    /// <summary>The seconds of the wait, and of the flight.</summary>
    public float mDurationAppear, mDuration_Move = 1;

    public Node? mTrFrom, mTrGoal;
    public CurveWay mCurveWay;
    public float mMinCurveValue = 20, mMaxCurveValue = 70;

    public float mDuration => mDurationAppear + mDuration_Move;

    /// <summary>Between two points of the world. The callback runs at the end, also when the flight is cut short, and at those of later flights.</summary>
    public void StartDirect(Vector3 vecFrom, Vector3 vecGoal, Action? callback)
    {
        if (Destroyed)
            return;

        Node.Position = vecFrom;
        (mVecFrom, mVecGoal) = (Node.LocalPosition, InParent(vecGoal));
        mTrFrom = null;
        mTrGoal = null;
        mCallback = callback;
        StartDirect();
    }

    public void StartDirect(Node? trFrom, Node? trGoal, Action? callback)
    {
        mTrFrom = trFrom;
        mTrGoal = trGoal;
        mCallback = callback;
        StartDirect();
    }

    public void StartDirect()
    {
        if (Running)
            SetOff();
        Node.Active = true;
        Enabled = true;
    }

    protected override void OnEnable() => SetOff();

    protected override void OnFrame()
    {
        double time = SceneWorld.Clock.RealNow - begun + Clock.Epsilon;
        if (time >= mDuration)
        {
            Node.Active = false;
            return;
        }

        if (time < mDurationAppear)
            return;

        float t = (float)(time - mDurationAppear) / mDuration_Move;
        var way = mVecGoal - mVecFrom;
        var offset = new Vector2(way.X, way.Y) * Math.Clamp(mAniSpeed.At(t), 0, 1) + mVecPerp * (mCurveValue * mAniCurve.At(t));
        Node.LocalPosition = mVecFrom + new Vector3(offset, 0);
        if (mStartSprite.Gone())
            return;
        mStartSprite.Node.LocalScale = new(mScaleCurveX.At(t), mScaleCurveY.At(t), 1);
        mStartSprite.Alpha = mAniAlpha.At(t);
    }

    protected override void OnDisable()
    {
        Node.LocalPosition = mVecGoal;
        mCallback?.Invoke();
    }

    private void SetOff()
    {
        begun = SceneWorld.Clock.RealNow;
        if (mTrFrom.Alive() is { } from)
        {
            Node.Position = from.Position;
            mVecFrom = Node.LocalPosition;
        }

        if (mTrGoal.Alive() is { } goal)
            mVecGoal = InParent(goal.Position) + new Vector3(0, AboveGoal, 0);
        mCurveValue = RandomSource.Instance.Between(mMinCurveValue, mMaxCurveValue);
        bool right = mCurveWay == CurveWay.Right || (mCurveWay == CurveWay.Random && RandomSource.Instance.Next(0, 2) == 1);
        var way = mVecGoal - mVecFrom;
        var across = right ? new Vector2(way.Y, -way.X) : new(-way.Y, way.X);
        mVecPerp = across == default ? default : Vector2.Normalize(across);
    }

    private Vector3 InParent(Vector3 place) => Node.Parent?.ToLocal(place) ?? place;
}
