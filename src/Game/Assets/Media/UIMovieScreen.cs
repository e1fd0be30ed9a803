/*
 * Plays one film at a time on mMovieClip and switches the main camera off meanwhile. Both OnPlay
 * methods go through PreparePlay, which ends an earlier wait, drops the old picture and shows the
 * screen. The opening then sizes its picture, gets its subtitles and starts within the same call;
 * an episode leaves those steps to PlayWhenPrepared, which waits for the player. OnStop ends that
 * wait, lets go of the film, hides the screen and switches the camera on again.
 */
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Video;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;

namespace Brambello.Game.Assets.Media;

/// <summary>Shows a film in place of everything else: the opening upright, an episode lying on its side with controls.</summary>
public sealed class UIMovieScreen : Component
{
    /// <summary>Seconds before its end at which a film counts as over.</summary>
    private const double EndTime = 0.2;

    public Camera? mCamera;
    public Button? mSkipButton;
    public UIMovieSubtitles? mMovieSubtitles;
    public UIMovieSubtitlesAndController? mMovieSubtitlesController;
    public VideoPlayer? mMovieClip;
    public TextureView? mMovieTexture;
    public Widget? mUIScreenSize;

    /// <summary>The choice not to see the opening again.</summary>
    public Node? mObjOpeningOff;

    public Toggle? mToggleOpeningOff;

    private Camera? mMainCamera;
    private Routine? preparing;

    private static MoviePlayerManager Manager => MoviePlayerManager.Instance;

    /// <summary>Plays the opening. Returns false when there is nothing to play it with.</summary>
    public bool OnPlay(VideoClip? clip)
    {
        if (mMovieClip.Gone())
            return false;

        mObjOpeningOff.SetActiveSelf(true);
        // The toggle means "don't show again", so it is the reverse of the stored setting. Without
        // notification, showing the setting doesn't count as the player changing it.
        mToggleOpeningOff.Alive()?.Set(!Manager.mIsOpeningVideo, notify: false);
        PreparePlay(mMovieClip);
        mMovieClip.Clip = clip;
        mMovieClip.Prepare();
        SetResizeTexture(isPortrait: true);
        SetShowController(false);
        // Comes after SetResizeTexture, because the labels take the width that the picture got
        // there.
        mMovieSubtitles.Alive()?.SetTitleWidth(TextureWidth, mMovieClip, SmiLoader.OpenFromResourceSMI(GameConfiguration.Load()?.SubtitlesOpening));
        mMovieClip.Play();
        return true;
    }

    /// <summary>Plays an episode, which begins when the video player has opened it.</summary>
    public bool OnPlay(string url, string subtitle)
    {
        if (mMovieClip.Gone())
            return false;

        mObjOpeningOff.SetActiveSelf(false);
        // Must precede the skip button's activation: when the screen was hidden, Show switches
        // that button off.
        PreparePlay(mMovieClip);
        mSkipButton.SetActiveSelf(true); // until it begins, for it may never do so
        mMovieClip.Address = url;
        preparing = Start(PlayWhenPrepared(mMovieClip, subtitle));
        return true;
    }

    public void OnStop()
    {
        Stop(preparing);
        if (mMovieClip.Alive() is { } player)
        {
            player.Clip = null;
            player.ReleasePicture();
        }

        Show(false);
        if (mMainCamera.Alive() is { } camera)
            camera.Enabled = true;
    }

    /// <summary>
    /// A film of 60 s stops counting as playing once it is past 59.8 s. A paused film still counts,
    /// since only the position matters.
    /// </summary>
    public bool IsPlaying() => mMovieClip.Alive() is { } player && player.Position + EndTime <= player.Length;

    /// <summary>Sets what the skip button calls.</summary>
    public void AttachPlayer(Action stopCallback)
    {
        if (!mCamera.Gone() && !mSkipButton.Gone())
            mSkipButton.Clicked.Add(_ => stopCallback());
    }

    [Operation]
    public void OnClickOffCheck() => Manager.SetOpeningVideoShow(!Manager.mIsOpeningVideo);

    private float TextureWidth => mMovieTexture.Alive()?.Width ?? 0;

    private IEnumerator<Wait> PlayWhenPrepared(VideoPlayer player, string subtitle)
    {
        player.Prepare();
        yield return Wait.Until(() => player.IsPrepared);
        SetResizeTexture(isPortrait: false);
        SetShowController(true);
        if (mMovieSubtitlesController.Alive() is { } subtitles)
        {
            subtitles.SetTitleWidth(TextureWidth, player, SmiLoader.OpenFromBundleSMI(subtitle));
            // The picture lies on its side, so its height runs across the screen's width, and half
            // of what remains is free on each side. A screen 1080 wide and a picture 975 high give
            // 52.5, cut to 52.
            subtitles.mDifferWidth = (int)(((mUIScreenSize.Alive()?.Width ?? 0) - (mMovieTexture.Alive()?.Height ?? 0)) * 0.5f);
        }

        player.Play();
    }

    private void PreparePlay(VideoPlayer player)
    {
        // Otherwise the routine of an earlier episode could still wake up and start playing with
        // the wrong subtitles.
        Stop(preparing);
        player.ReleasePicture();
        // Found once and kept, so that OnStop switches on the same camera that was switched off
        // here.
        mMainCamera ??= SceneWorld.Touches.CurrentCamera;
        if (mMainCamera.Alive() is { } camera)
            camera.Enabled = false;
        Show(true);
    }

    private void Show(bool shown)
    {
        if (Node.Active == shown)
            return;

        // Reached only when the screen's state changes, so that it opens without controls left
        // from the last film.
        mSkipButton.SetActiveSelf(false);
        mMovieSubtitles.SetActiveSelf(false);
        mMovieSubtitlesController.SetActiveSelf(false);
        Node.Active = shown;
    }

    private void SetShowController(bool shown)
    {
        mSkipButton.SetActiveSelf(!shown);
        mMovieSubtitles.SetActiveSelf(!shown);
        mMovieSubtitlesController.SetActiveSelf(shown);
    }

    /// <summary>Makes the film as large as the screen lets it.</summary>
    private void SetResizeTexture(bool isPortrait)
    {
        if (mMovieTexture.Gone() || mMovieClip is not { IsPrepared: true } player)
            return;

        float ratio = GetFitInsideAspectRatio(player, isPortrait);
        mMovieTexture.Width = MathF.Round(ratio * player.Width);
        mMovieTexture.Height = MathF.Round(ratio * player.Height);
        mMovieTexture.Node.LocalAngles = new(0, 0, isPortrait ? 0 : 270);
        mMovieTexture.Texture = player.Picture;
    }

    private float GetFitInsideAspectRatio(VideoPlayer player, bool isPortrait)
    {
        if (mUIScreenSize.Gone())
            return 0;
        // For a film lying on its side the screen's sides swap. A screen of 1080 by 2340 and a
        // film of 1920 by 800 give min(2340 / 1920, 1080 / 800) = 1.21875, so the picture becomes
        // 2340 by 975.
        var (width, height) = isPortrait ? (mUIScreenSize.Width, mUIScreenSize.Height) : (mUIScreenSize.Height, mUIScreenSize.Width);
        return Math.Min(width / player.Width, height / player.Height);
    }
}
