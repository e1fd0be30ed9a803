using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Device;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Lobby.Notices;

/// <summary>The notice board lists the banners that run now.</summary>
public sealed class UIBoardWindow : UIBasePopup
{
    private const float CellWidth = 722, CellHeight = 300;

    public UIListView mBoardList = null!;

    /// <summary>Says that there is no news.</summary>
    public Node? mEmpty;

    private List<BannerData> mBannerData = [];

    /// <summary>The banner whose shortcut runs when the board is gone.</summary>
    private BannerData? mClickData;

    public override bool HasBanner => true;

    public override void SetInfo(IUIInfoData? data)
    {
        mClickData = null;
        mBannerData = CachingManager.Instance.Events.GetSortBannerData();
        mBoardList.SetItemCount(mBannerData.Count, refresh: false);
        mBoardList.Reset();
        mEmpty.SetActiveSelf(mBannerData.Count == 0);
        base.SetInfo(data);
    }

    public void OnClickAcion(BannerData? banner)
    {
        if (banner is null || mIsClose)
            return;

        switch ((BannerAction)banner.action)
        {
            case BannerAction.WebView when BannerLinks.Page(banner) is { Length: > 0 } page:
                UIWebviewWindow.OpenWebView(page);
                break;
            case BannerAction.Browser when BannerLinks.Page(banner) is { Length: > 0 } page:
                WebPages.Open(page);
                break;
            case BannerAction.Shortcut:
                mClickData = banner;
                Close();
                break;
            case BannerAction.Store when !banner.linkKr.IsNullOrEmpty():
                WebPages.Open(banner.linkKr);
                break;
        }
    }

    [Operation]
    public void OnClose() => Close();

    public override void InActive()
    {
        var clicked = mClickData;
        mClickData = null;
        base.InActive();
        if (clicked is not null)
            LobbyShortcuts.ShortcutsUI(BannerLinks.Link(clicked));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        mBoardList.OnUpdateItem = (index, cell) => cell.Get<UIScrollItemBoard>()?.SetInfo(mBannerData[index], OnClickAcion);
        mBoardList.Init(CellWidth, CellHeight, itemCount: 0, forceItemSize: false);
    }

    [GallerySample(Seconds = 1)]
    internal static void Sample() => WebManager.Instance.RequestServerInfo(static _ => OpenSample("news", "coupon", "faces", "update"), caching: true);

    [GallerySample("empty")]
    internal static void EmptySample() => OpenSample();

    private static void OpenSample(params string[] pictures)
    {
        const long Week = 7 * 86400;
        long now = TimeManager.Instance.GetCurrentServerTimeLong;
        CachingManager.Instance.Events.SetBannerData([.. pictures.Select((name, i) => new BannerData
        {
            id = i + 1,
            priority = (short)i,
            end = now + Week * (1 + 3 * i),
            bannerEn = $"{name}_*.png",
            bannerJp = $"{name}_jp.png",
            bannerKr = $"{name}_kr.png",
        })]);
        UIManager.Instance.OpenModalWindow<UIBoardWindow>();
    }
}
