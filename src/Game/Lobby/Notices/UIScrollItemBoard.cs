using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.State.Records;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby.Notices;

/// <summary>A banner on the notice board, with the time that it has left.</summary>
public sealed class UIScrollItemBoard : Component
{
    /// <summary>A banner that runs for more than 30 days shows no time.</summary>
    private const int mRemainMaxTime = 2592000;

    public Label? mTimeLabel;
    public TextureView? mTexture;

    /// <summary>The label with its background.</summary>
    public Node? mTimeGroup;

    private BannerData? mBannerData;
    private Action<BannerData>? mClickAction;

    public void SetInfo(BannerData? banner, Action<BannerData>? clickAction)
    {
        mBannerData = banner;
        mClickAction = clickAction;
        if (banner is null)
            return;

        long remaining = banner.end - TimeManager.Instance.GetRealServerTimeLong;
        mTimeGroup.SetActiveSelf(remaining <= mRemainMaxTime);
        mTimeLabel.SetText(UIUtils.GetRemainTime(remaining, oneLine: true));
        mTexture.SetActiveSelf(false);
        WebManager.Instance.RequestTextureURL(BannerLinks.Image(banner), picture => ShowPicture(banner, picture));
    }

    [Operation]
    public void OnClick()
    {
        if (mBannerData is not null)
            mClickAction?.Invoke(mBannerData);
    }

    /// <summary>The cell may show another banner by the time that an image arrives.</summary>
    private void ShowPicture(BannerData askedFor, Texture? picture)
    {
        if (Destroyed || askedFor != mBannerData || picture is null)
            return;
        mTexture.SetTexture(picture);
        mTexture.SetActiveSelf(true);
    }
}
