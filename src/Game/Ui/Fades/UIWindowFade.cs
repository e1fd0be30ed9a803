using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Fades;

/// <summary>The styles, by their places in the fade window.</summary>
public enum FadeState { ALPHA, SCALE }

public record struct UIWindowFadeData : IUIInfoData
{
    public FadeState mState;
    public Fade mFadeActionType;
    public float mDuration;

    /// <summary>Seconds of game time before it begins.</summary>
    public float mStartDelay;

    /// <summary>Seconds of game time that the screen stays covered before it is uncovered again.</summary>
    public float mDelayTillEnd;

    public Action? mFadeInCallBack, mFadeOutCallBack;
}

/// <summary>Holds the styles in which the screen can be covered, and plays one at a time. <see cref="UIFade"/> opens it.</summary>
public sealed class UIWindowFade : UIBaseWindow
{
    public FadeBase[] mFadeArray = [];

    private FadeBase? mCurrentFade;

    public override bool IgnoreBanner => true;

    public bool IsPlaying => mCurrentFade?.mIsPlaying ?? false;

    public bool HasEnded(Fade state) => mCurrentFade is null || (!mCurrentFade.mIsPlaying && mCurrentFade.mState == state);

    public override void SetInfo(IUIInfoData? data)
    {
        if (data is null)
            return;

        if (data is not UIWindowFadeData fadeData)
        {
            Close();
            return;
        }

        fadeData.mFadeInCallBack = Close;
        mCurrentFade = null;
        for (int i = 0; i < mFadeArray.Length; i++)
        {
            mFadeArray[i].Node.Active = i == (int)fadeData.mState;
            if (mFadeArray[i].Node.Active)
                mCurrentFade = mFadeArray[i];
        }

        mCurrentFade?.Play(fadeData);
        base.SetInfo(fadeData);
    }

    /// <summary>No window behind it gets the back key.</summary>
    public override bool OnKeyEscapeExcute() => true;

    public override bool IsKeyEscapeExcute() => true;

    [GallerySample]
    internal static void Sample() => UIFade.FadeInOut(FadeState.ALPHA, mFadeOutCallBack: null, duration: 1.2f, startDelay: 0, delayTillEnd: 0.5f);

    [GallerySample("scale")]
    internal static void ScaleSample() => UIFade.FadeInOut(FadeState.SCALE, mFadeOutCallBack: null, duration: 1, startDelay: 0, delayTillEnd: 0.5f);
}
