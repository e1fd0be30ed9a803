using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.Assets.Media;

/// <summary>Subtitles that make room for the controls, which a tap on the film shows and hides.</summary>
public sealed class UIMovieSubtitlesAndController : UIMovieSubtitles
{
    public UIMovieController? mController;

    /// <summary>What is free below the film, and what the controls need there.</summary>
    public int mDifferWidth, mControllerWidth = 320;

    private Vector3? place;

    [Operation]
    public void OnClickControll()
    {
        if (mController.Gone())
            return;

        if (mController.Node.Active)
            MovieControllerOff();
        else
            MovieControllerOn();
    }

    public void MovieControllerOn()
    {
        if (mController.Gone())
            return;

        if (mDifferWidth < mControllerWidth && mSubTitleBottomLabel.Alive() is { } label)
        {
            place ??= label.Node.LocalPosition;
            label.Node.LocalPosition = place.Value + new Vector3(0, mControllerWidth - mDifferWidth, 0);
        }

        mController.SetMovieClip(mVideoClip, MovieControllerOffAction);
    }

    public void MovieControllerOff() => mController.Alive()?.Close();

    public void MovieControllerOffAction()
    {
        if (place is { } usual && mSubTitleBottomLabel.Alive() is { } label)
            label.Node.LocalPosition = usual;
        place = null;
    }
}
