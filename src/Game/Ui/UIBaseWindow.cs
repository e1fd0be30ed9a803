using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Ui;

/// <summary>
/// A window: <see cref="UIManager"/> opens it by its class and keeps it for the next time. Its animator plays the opening while
/// "on" is set; the end of the closing clip hides it. Without an animator it is gone at once.
/// </summary>
public abstract class UIBaseWindow : UIBase
{
    private const string ShownParameter = "on";

    private Action? mCloseCallback, mInactiveCallback;
    private SortingLayerType mAwakeLayer = SortingLayerType.None;

    /// <summary>The place in its layer where it opens if its opener asks for none.</summary>
    public LayerInOrderType mAwakeOrder = LayerInOrderType.Default;

    /// <summary>Closing destroys the window instead of keeping it for the next time.</summary>
    public bool mCloseDestory;

    public Animator? mEnableAni;
    public Panel? mPanel;

    /// <summary>Panels that lie above the main one, from the bottom.</summary>
    public List<Panel> mChildPanel = [];

    /// <summary>Whether the window has its place among the shown ones.</summary>
    public bool mDepthSetting { get; set; }

    public SortingLayerType mCurrentLayer { get; internal set; } = SortingLayerType.None;

    public LayerInOrderType mCurrentOrder { get; internal set; } = LayerInOrderType.None;

    /// <summary>Leaving a scene destroys it, unless it lies on top.</summary>
    public bool isSelfDestroy { get; protected set; } = true;

    /// <summary>An ad banner may be shown while it is the top window.</summary>
    public virtual bool HasBanner => false;

    /// <summary>Whether the window leaves the banner as it is.</summary>
    public virtual bool IgnoreBanner => false;

    /// <summary>Whether the window is closing, so that its buttons should do nothing any more.</summary>
    public bool mIsClose { get; private set; }

    /// <summary>The object that the opening and closing animations scale.</summary>
    public Node? ScaleTransform => mEnableAni.Alive()?.Node;

    public SortingLayerType GetAwakeLayer() => mAwakeLayer;

    public LayerInOrderType GetAwakeOrder() => mAwakeOrder;

    /// <summary>Sets what runs once, when the window begins to close.</summary>
    public void SetCloseCallBack(Action? callback) => mCloseCallback = callback;

    /// <summary>Sets what runs once, when the window is hidden.</summary>
    public void SetInActiveCallBack(Action? callback) => mInactiveCallback = callback;

    protected override void OnCreate() => mAwakeLayer = mPanel.Alive() is { } panel ? (SortingLayerType)panel.SortingLayer : SortingLayerType.None;

    protected override void OnEnable()
    {
        mIsClose = false;
        PlayShowAni(isShow: true);
    }

    /// <summary>A window that stands in a scene from the start takes its place by itself.</summary>
    protected override void OnFirstFrame() => OnCreateUIStart();

    public override void SetInfo(IUIInfoData? data)
    {
        OnCreateUIStart();
        base.SetInfo(data);
    }

    public void OnCreateUIStart()
    {
        if (mDepthSetting)
            return;
        mDepthSetting = true;
        UIManager.Instance.OnCreateUIStart(this);
    }

    /// <summary>False when there is nothing to play.</summary>
    public bool PlayShowAni(bool isShow)
    {
        if (mEnableAni.Gone())
            return false;
        mEnableAni.SetBool(ShownParameter, isShow);
        return true;
    }

    /// <summary>The opening animation has ended.</summary>
    public virtual void OnEndOpenAni() { }

    /// <summary>Does what the back key means here; true when that was something.</summary>
    public virtual bool OnKeyEscapeExcute() => false;

    /// <summary>Whether the window can be the top one: for the back key, the goods shown above it and the banner.</summary>
    public virtual bool IsKeyEscapeExcute() => false;

    public virtual void OnTopUI()
    {
        if (!IgnoreBanner)
            UIEvent.Invoke<UIActiveBannerEvent>(new UIActiveBannerData(HasBanner));
    }

    [Operation]
    public virtual void Close()
    {
        // Whoever is told may open this window again: nothing of this closing may reach that showing.
        mIsClose = true;
        var closed = Once.Take(ref mCloseCallback);
        if (!PlayShowAni(isShow: false))
            InActive();
        closed?.Invoke();
        SendCloseEvent();
    }

    /// <summary>Hides the window; the closing animation ends with it.</summary>
    public virtual void InActive()
    {
        var windows = UIManager.Instance;
        windows.InActiveWindow(this);
        windows.SendTopWidgetSendEvent();
        if (mCloseDestory)
            windows.RemoveUI(this);
        Once.Take(ref mInactiveCallback)?.Invoke();
        if (!IgnoreBanner)
            UIEvent.Invoke<UIActiveBannerEvent>(new UIActiveBannerData(windows.GetTopUIForBannerCondition()?.HasBanner ?? false));
    }

    public void SendCloseEvent() => UIEvent.Invoke<UICloseEvent>(new UICloseData(GetType()));
}
