using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Fades;

/// <summary>
/// A way to cover the screen: it moves one value to cover it and back to uncover it. The movement runs on real time,
/// the waits before and between on game time.
/// </summary>
public abstract class FadeBase : Component
{
    private Routine? excute;
    private float mStart, mMax, mCurrentTime;
    private UIWindowFadeData mFadeData;

    public bool mIsPlaying { get; protected set; }

    /// <summary>Where the last fade led; none when it has uncovered the screen.</summary>
    public Fade mState { get; private set; }

    /// <summary>The value that the style changes to cover the screen.</summary>
    protected abstract float Value { get; set; }

    protected abstract bool CanPlay { get; }

    protected UIWindowFadeData FadeData => mFadeData;

    /// <summary>While one request is carried out others are ignored.</summary>
    public virtual void Play(UIWindowFadeData fadeData)
    {
        if (mIsPlaying)
            return;

        mFadeData = fadeData;
        mIsPlaying = true;
        PlayFade(fadeData.mFadeActionType != Fade.In);
    }

    /// <summary>Ends early: goes from wherever it is to nothing, and then counts as faded out.</summary>
    public virtual void StopOutFade(float time, Action? stopOutCallBack)
    {
        mFadeData = mFadeData with { mStartDelay = 0, mDuration = time, mFadeOutCallBack = stopOutCallBack };
        (mStart, mMax) = (Value, 0);
        excute?.Stop();
        excute = Start(FadeExcute(isFadeOut: true));
    }

    protected abstract void PlayFade(bool isFadeOut);

    protected void SetPlayFade(bool isFadeOut, float max, float min)
    {
        mState = isFadeOut ? Fade.Out : Fade.In;
        (mStart, mMax) = isFadeOut ? (min, max) : (max, min);
        if (CanPlay)
        {
            Value = mStart;
            excute?.Stop();
            excute = Start(FadeExcute(isFadeOut));
            return;
        }

        Once.Take(ref mFadeData.mFadeInCallBack)?.Invoke();
        Once.Take(ref mFadeData.mFadeOutCallBack)?.Invoke();
    }

    protected override void OnDisable()
    {
        mIsPlaying = false;
        SceneWorld.Calls.Cancel(this, nameof(DelayTileEndInvoke));
    }

    private IEnumerator<Wait> FadeExcute(bool isFadeOut)
    {
        yield return Wait.Frame;
        mCurrentTime = 0;
        if (mFadeData.mStartDelay != 0)
            yield return mFadeData.mStartDelay;
        yield return Wait.Frame;
        while (mCurrentTime < mFadeData.mDuration)
        {
            mCurrentTime += SceneWorld.Clock.RealDelta;
            Value = float.Lerp(mStart, mMax, Math.Min(mCurrentTime / mFadeData.mDuration, 1));
            yield return Wait.Frame;
        }

        Value = mMax;
        if (isFadeOut)
            OnFadeOutFisnish();
        else
            OnFadeInFisnish();
    }

    private void OnFadeOutFisnish()
    {
        if (mFadeData.mFadeActionType == Fade.InOut)
            SceneWorld.Calls.After(this, mFadeData.mDelayTillEnd, DelayTileEndInvoke, nameof(DelayTileEndInvoke));
        else
            mIsPlaying = false;
        Once.Take(ref mFadeData.mFadeOutCallBack)?.Invoke();
    }

    private void DelayTileEndInvoke() => PlayFade(isFadeOut: false);

    private void OnFadeInFisnish()
    {
        mIsPlaying = false;
        mState = Fade.None;
        Once.Take(ref mFadeData.mFadeInCallBack)?.Invoke();
    }
}
