using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Guilds.Settings;

/// <summary>A sheet with all badges that slides in from below.</summary>
public sealed class UIWindowGuild_BadgeList : UIBaseWindow
{
    private const int SlideIn = 1, SlideOut = 2;
    private const double SlideSeconds = 0.3;

    public Animator? mInvenAni;
    public UIListView? mInvenList;
    public Node? mInvenBGObj;

    private Action<int>? mSelectCallBack;
    private Action? mCloseCallBack;

    public void SetInfo(int badgeId, Action<int>? selectCallBack, Action? closeCallBack)
    {
        mSelectCallBack = selectCallBack;
        mCloseCallBack = closeCallBack;
        GuildBadgeTable[] badges = [.. GameTableManager.Instance.FindTable<GuildBadgeTable>()?.OrderByDescending(badge => badge.sort).AsEnumerable() ?? []];
        mInvenList.ShowRows(badges, (UIScrollItemGuildBadge cell, GuildBadgeTable badge) => cell.SetInfo(badge, OnSelect, badgeId));
        OnShowList(isActive: true);
    }

    [Operation]
    public void OnClose()
    {
        // A tap on the sheet while it slides out chooses nothing.
        mSelectCallBack = null;
        Once.Take(ref mCloseCallBack)?.Invoke();
        Start(OnClosePopup());
    }

    public override bool OnKeyEscapeExcute() => true;

    public override bool IsKeyEscapeExcute() => true;

    private void OnSelect(int index)
    {
        mSelectCallBack?.Invoke(index);
        OnClose();
    }

    private IEnumerator<Wait> OnClosePopup()
    {
        OnShowList(isActive: false);
        yield return Wait.Real(SlideSeconds);
        Close();
    }

    private void OnShowList(bool isActive)
    {
        mInvenBGObj.SetActiveSelf(isActive);
        mInvenAni.SetIntegerEvent("show", isActive ? SlideIn : SlideOut);
    }

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIWindowGuild_BadgeList>()?.SetInfo(3, selectCallBack: null, closeCallBack: null);
}
