/*
 * Looks up the film's time in a list of subtitles on each frame and puts the latest one that has
 * begun into the bottom or top label. SetTitleWidth supplies the film and the list; until then
 * OnFrame does nothing. mSubtitle remembers what was shown last, so the labels change only with
 * the subtitle.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Video;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Assets.Media;

/// <summary>Shows the subtitle for the present time of a film.</summary>
public class UIMovieSubtitles : Component
{
    public Label? mSubTitleBottomLabel, mSubTitleTopLabel;

    protected List<SubtitleSMI>? mSubtitleList;
    protected VideoPlayer? mVideoClip;
    private SubtitleSMI? mSubtitle;

    public void SetTitleWidth(float width, VideoPlayer? player, List<SubtitleSMI>? subtitles)
    {
        foreach (var label in (Label?[])[mSubTitleBottomLabel, mSubTitleTopLabel])
        {
            if (label.Gone())
                continue;
            label.Node.Active = false;
            label.Width = width;
        }

        mVideoClip = player;
        mSubtitleList = subtitles;
        mSubtitle = null;
    }

    protected override void OnFrame()
    {
        if (mVideoClip.Gone() || mSubtitleList is null)
            return;

        long now = (long)(mVideoClip.Position * 1000);
        int last = mSubtitleList.Count - 1;
        // Needs the list in rising order of time. Searching from the end also works after a jump
        // backwards: with starts at 1000 and 3000, 3500 finds the second and 2000 the first.
        while (last >= 0 && mSubtitleList[last].mFrame >= now)
            last--;
        if (last >= 0 && mSubtitleList[last] != mSubtitle)
            Show(mSubtitleList[last]);
    }

    private void Show(SubtitleSMI subtitle)
    {
        mSubtitle = subtitle;
        var (shown, hidden) = subtitle.mPosType == 0 ? (mSubTitleBottomLabel, mSubTitleTopLabel) : (mSubTitleTopLabel, mSubTitleBottomLabel);
        hidden.SetActiveSelf(false);
        if (shown.Gone())
            return;
        shown.Node.Active = true;
        shown.Text = subtitle.mContext;
    }
}
