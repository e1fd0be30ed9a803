using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Game.Events.Marble;

/// <summary>The rabbit that hops from cell to cell. It lies beside the board's positions, below one parent.</summary>
public sealed class UIEventMarble_Piece : Component
{
    /// <summary>Beyond this position the way leads back to the left.</summary>
    private const int LastFacingRight = 7;

    private const double HopSeconds = 0.28;

    public Animator? mAni;

    private Node[] mPosList = [];
    private Action? mTurnCallBack;

    public int mCurrentPosIndx { get; private set; }

    /// <param name="onLap">Called when the piece hops from the last cell onto the start.</param>
    public void Init(Node[] positions, Action onLap)
    {
        mPosList = positions;
        mTurnCallBack = onLap;
    }

    public void Place(int position)
    {
        mCurrentPosIndx = position;
        if (position < mPosList.Length)
            Node.LocalPosition = mPosList[position].LocalPosition;
        SetRotation();
    }

    /// <summary>Hops forward, or back when the steps are below 0.</summary>
    public IEnumerator<Wait> PlayMove(int steps)
    {
        if (mPosList.Length == 0)
            yield break;

        for (int i = 0; i < Math.Abs(steps); i++)
        {
            int next = MarbleBoard.GetCellPos(record: null, mCurrentPosIndx + Math.Sign(steps), mPosList.Length);
            mAni.SetPlayEvent("move");
            var start = Node.LocalPosition;
            for (double seconds = 0; seconds < HopSeconds; seconds += SceneWorld.Clock.Delta)
            {
                Node.LocalPosition = Vector3.Lerp(start, mPosList[next].LocalPosition, (float)(seconds / HopSeconds));
                yield return Wait.Frame;
            }

            Place(next);
            if (steps > 0 && next == 0)
                mTurnCallBack?.Invoke();
        }
    }

    private void SetRotation() => Node.LocalScale = new Vector3(mCurrentPosIndx > LastFacingRight ? -1 : 1, 1, 1);
}
