using System.Globalization;
using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Ui.Device;

/// <summary>Shows the screenshot that the player has just taken, and saves it among their pictures.</summary>
public sealed class UIScreenShot : UIBasePopup
{
    private const string Album = "BrambelloPuzzle";
    private const int Saved = 1022062, NotSaved = 1022063, NoPermission = 1022064;
    private const float LandscapeScale = 1.45f;

    public TextureView? mUIScreenShot;
    public Node? mSavePermissionUI, mViewModeScale;

    /// <summary>The area that the screenshot is fitted into, and the card around it, which keeps the margin that its template gives it.</summary>
    public Widget? mRoom, mCard;

    private Texture? mScreenShot;

    /// <summary>The window destroys the texture when it is done with it.</summary>
    public void SetScreenShotImage(Texture? texture)
    {
        if (mScreenShot != texture)
            mScreenShot?.Destroy();
        mScreenShot = texture;
        mUIScreenShot.SetTexture(texture);
        if (texture is not null)
            FitPicture(texture);
        SavePermissionUI(show: false);
        ChangeUIScale();
    }

    public void ChangeUIScale() => mViewModeScale?.LocalScale = new(SceneWorld.Screen.IsLandscape ? LandscapeScale : 1);

    public void SavePermissionUI(bool show) => mSavePermissionUI.SetActiveSelf(show);

    [Operation]
    public void OnSaveScreenShot()
    {
        if (mIsClose)
            return;

        var photos = PlatformServices.Instance.Photos;
        if (!photos.MayWrite)
        {
            UIWindowToast.Show(NoPermission);
            return;
        }

        string name = DeviceClock.LocalNow.ToString("yyyy-MM-dd_HH-mm-ss", CultureInfo.InvariantCulture) + ".png";

        // The file is written within this frame, so no touch can come between and nothing needs a lock.
        bool isSaved = mScreenShot is not null && photos.Save(mScreenShot, Album, name);
        UIWindowToast.Show(isSaved ? Saved : NotSaved);
        if (isSaved)
            Close();
    }

    [Operation]
    public void OnClose() => Close();

    public override void InActive()
    {
        DropPicture();
        base.InActive();
    }

    protected override void OnDestroy() => DropPicture();

    private void DropPicture()
    {
        mUIScreenShot.SetTexture(null);
        mScreenShot?.Destroy();
        mScreenShot = null;
    }

    private void FitPicture(Texture texture)
    {
        if (mUIScreenShot is not { } view || mRoom is null || mCard is null)
            return;

        var rim = mCard.Size - view.Size;
        view.Size = Math.Min(mRoom.Width / texture.Width, mRoom.Height / texture.Height) * new Vector2(texture.Width, texture.Height);
        mCard.Size = view.Size + rim;
    }

    [GallerySample]
    internal static void Sample()
    {
        var picture = PlatformServices.Instance.Screenshots?.Take(SceneWorld.Current.DrawList);
        UIManager.Instance.OpenModalWindow<UIScreenShot>()?.SetScreenShotImage(picture);
    }
}
