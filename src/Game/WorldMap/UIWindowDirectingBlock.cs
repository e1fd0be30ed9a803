/*
 * Show(true) opens this modal window and Show(false) closes the active one, if there is one.
 * Hiding the lobby's interface hangs on the window being enabled and showing it again on its being
 * disabled, so it returns however the window goes.
 */
using Brambello.Game.Ui;

namespace Brambello.Game.WorldMap;

/// <summary>Takes all touches and the back key while the world plays an animation.</summary>
[GallerySample]
public sealed class UIWindowDirectingBlock : UIBaseWindow
{
    public static void Show(bool isShow)
    {
        var windows = UIManager.Instance;
        if (isShow)
            windows.OpenModalWindow<UIWindowDirectingBlock>();
        else
            windows.FindUIWindow<UIWindowDirectingBlock>(active: true)?.Close();
    }

    public override bool OnKeyEscapeExcute() => true;

    public override bool IsKeyEscapeExcute() => true;

    protected override void OnEnable()
    {
        base.OnEnable();
        WorldMapManager.Instance.SetLobbyUIShowAni(UILobbyState.HIDE);
    }

    protected override void OnDisable() => WorldMapManager.Instance.SetLobbyUIShowAni(UILobbyState.SHOW);
}
