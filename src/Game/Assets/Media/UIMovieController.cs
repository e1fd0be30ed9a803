/*
 * Keeps a slider and a film's position in step, and hides itself after a spell without input
 * unless the film is paused. SetMovieClip comes first: it takes the player and the action to run
 * on closing, and hooks up the slider. From then on OnFrame moves the slider along with the film,
 * while a drag or a skip button moves the film through the slider's Changed handler. The waits
 * share one routine, held in closing, so a new wait replaces the one before.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Video;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Assets.Media;

/// <summary>The buttons and the slider over a film. They hide by themselves while it plays.</summary>
public sealed class UIMovieController : Component
{
    private const double Step = 5, ShownFor = 2;

    public Slider? mSlider;
    public Node? mPlayBtn, mPauseBtn, mNextBtn, mPreBtn;

    private VideoPlayer? mVideoClip;
    private Action? mCloseAction;

    /// <summary>How far a button skips, as a share of the film's length.</summary>
    private float mFastTimeValue;

    /// <summary>Whether the film follows the slider, instead of the other way round.</summary>
    private bool mOnSliderValueChangeEvent;

    private Routine? closing;

    private bool IsPaused => mVideoClip.Alive() is { Paused: true };

    public void SetMovieClip(VideoPlayer? player, Action? closeAction)
    {
        Node.Active = true;
        (mVideoClip, mCloseAction) = (player, closeAction);
        if (mSlider.Alive() is { } slider)
        {
            // Cleared first because SetMovieClip can run again for the same slider, and the
            // handlers would otherwise pile up.
            slider.Changed.Clear();
            slider.Changed.Add(_ => OnSliderValueChange());
            slider.DragEnded.Clear();
            slider.DragEnded.Add(_ => InvokeClose());
        }

        ShowButtons();
        if (player.Gone())
            return;

        // A film of 200 s gives 5 / 200 = 0.025. A length of 0 gives 0, so the skip buttons then
        // leave the slider in place.
        mFastTimeValue = player.Length > 0 ? (float)(Step / player.Length) : 0;
        ShowPosition();
        CloseAfter(Wait.Real(0.01), InvokeClose);
    }

    protected override void OnFrame() => ShowPosition();

    /// <summary>Hides the controls: soon while the film plays, not at all while it is paused.</summary>
    public void InvokeClose()
    {
        Stop(closing);
        if (mVideoClip.Gone())
            Close();
        else if (!IsPaused)
            CloseAfter(ShownFor, Close);
    }

    public void Close()
    {
        Stop(closing);
        mCloseAction?.Invoke();
        mVideoClip = null;
        mOnSliderValueChangeEvent = false;
        Node.Active = false;
    }

    [Operation]
    public void OnClickNext() => Leap(mFastTimeValue);

    [Operation]
    public void OnClickPre() => Leap(-mFastTimeValue);

    [Operation]
    public void OnClickPlay()
    {
        mVideoClip.Alive()?.Play();
        ShowButtons();
        InvokeClose();
    }

    [Operation]
    public void OnClickPause()
    {
        mVideoClip.Alive()?.Pause();
        ShowButtons();
        InvokeClose();
    }

    [Operation]
    public void OnClickExit()
    {
        Close();
        MoviePlayerManager.Instance.StopMovie();
    }

    public void OnSliderValueChange()
    {
        if (!mOnSliderValueChangeEvent || mVideoClip.Gone())
            return;
        // Holds the controls open during a drag; DragEnded starts the countdown again.
        Stop(closing);
        mVideoClip.Position = mVideoClip.Length * mSlider!.Value;
    }

    private void Leap(float by)
    {
        if (mSlider.Alive() is { } slider)
        {
            float to = slider.Value + by;
            // Keeps a skip from running past either end: in a film of 100 s, 0.98 + 0.05 = 1.03
            // becomes 0.99, which is 99 s.
            slider.Value = to > 1 ? 0.99f : to < 0 ? 0.01f : to;
        }

        InvokeClose();
    }

    private void ShowPosition()
    {
        if (mSlider.Gone() || mVideoClip.Alive() is not { Length: > 0 } player)
            return;

        // Off while the slider is set from the film, so that OnSliderValueChange returns instead
        // of seeking the film to its own position.
        mOnSliderValueChangeEvent = false;
        mSlider.Value = (float)(player.Position / player.Length);
        mOnSliderValueChangeEvent = true;
    }

    private void ShowButtons()
    {
        mPlayBtn.SetActiveSelf(IsPaused);
        mPauseBtn.SetActiveSelf(!IsPaused);
    }

    private void CloseAfter(Wait wait, Action action)
    {
        Stop(closing);
        closing = Start(Later());

        IEnumerator<Wait> Later()
        {
            yield return wait;
            action();
        }
    }
}
