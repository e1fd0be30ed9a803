using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Tweens;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby;

/// <summary>Fades out all that lies over the world, until the player closes this window.</summary>
[GallerySample]
public sealed class UIWindowLobbyUIOff : UIBaseWindow
{
    /// <summary>The way back, shown once all is hidden; and what takes the touches until then.</summary>
    public Node? mObjShow, mObjBackground;

    /// <summary>The model of the fade. It never plays here: copies of it fade the other windows.</summary>
    public AlphaTween? mTweenHide;

    private readonly List<AlphaTween> copies = [];
    private bool isDirectEnd;

    public static UIWindowLobbyUIOff? Inst => UIManager.Instance.FindUIWindow<UIWindowLobbyUIOff>(active: true);

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mObjShow.SetActiveSelf(false);
        isDirectEnd = false;
        if (mTweenHide is null)
        {
            Close();
            return;
        }

        FadeAway(UIManager.Instance.FindUIWindow<UIWindowLobby>(active: true), mTweenHide);
        FadeAway(UIManager.Instance.FindUIWindow<UIWindowTopWidget>(active: true), mTweenHide);
        mObjBackground.SetActiveSelf(true);
        if (copies.Count == 0)
            OnHideEnd();
    }

    [Operation]
    public void OnClickClose()
    {
        if (mObjShow is { Shown: true })
            Close();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnClickClose();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    /// <summary>The other windows come back however this one goes.</summary>
    protected override void OnDisable()
    {
        foreach (var copy in copies)
        {
            copy.value = 1;
            copy.Destroy();
        }

        copies.Clear();
    }

    private void FadeAway(UIBaseWindow? window, AlphaTween model)
    {
        if (window?.mPanel is not { } panel)
            return;

        var copy = model.CopyComponent(panel.Node);
        copy.FinishedOnce = OnHideEnd;
        copy.Restart();
        copies.Add(copy);
    }

    private void OnHideEnd()
    {
        if (isDirectEnd)
            return;

        isDirectEnd = true;
        mObjShow.SetActiveSelf(true);
        mObjBackground.SetActiveSelf(false);
    }
}
