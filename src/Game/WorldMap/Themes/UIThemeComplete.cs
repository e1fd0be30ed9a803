using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.WorldMap.Themes;

/// <summary>The show of a finished theme: the camera tours the island, and after a while the buttons appear.</summary>
public sealed class UIThemeComplete : UIBaseWindow
{
    private const int Fanfare = 41002;
    private const float OpenDelay = 1, FadeSeconds = 0.5f, ShowSeconds = 8;

    public Label? mTitle;
    public Node? mThemeExplainGroup;

    private bool mCanUseKeyEscapeExcute, mIsClosing;

    private static WorldMapManager Map => WorldMapManager.Instance;

    /// <summary>Nothing can be touched from a theme's last step until its show begins.</summary>
    public static void LockClicks(bool isLock)
    {
        UIUtils.SetClickLock(isLock);
        Map.SetClickLock(isLock);
    }

    /// <summary>Leaves a moment to look at the last step, then unlocks the clicks and begins the show.</summary>
    /// <param name="opener">The component that asks. When it is gone by then, so is the lobby.</param>
    public static void OpenSoon(Component opener) => UIUtils.DelayUnScaledTime(OpenDelay, () =>
    {
        if (opener.Destroyed)
            return;

        BehindFade(() =>
        {
            LockClicks(false);
            if (!opener.Destroyed)
                UIManager.Instance.OpenModalWindow<UIThemeComplete>();
        });
    });

    public void IsExplainShow(bool show)
    {
        mThemeExplainGroup.SetActiveSelf(show);
        mCanUseKeyEscapeExcute = show;
    }

    [Operation]
    public void OnClose()
    {
        if (mIsClosing || !mCanUseKeyEscapeExcute)
            return;

        mIsClosing = true;
        BehindFade(() =>
        {
            if (Destroyed)
                return;

            PlayShow(false);
            IsExplainShow(false);
            Close();
        });
    }

    [Operation]
    public void OnScreenShot() => Map.OnScreenShot();

    public override bool IsKeyEscapeExcute() => true;

    public override bool OnKeyEscapeExcute()
    {
        OnClose();
        return true;
    }

    /// <summary>The show begins here, not when the window is enabled: making a window enables it for a moment.</summary>
    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        int theme = CachingManager.Instance.Worlds.LastShowWorldIndex;
        string name = GameTableManager.GetData<WorldTable>(theme, out var row) ? GameTableManager.GetText(row.name) : "";
        mIsClosing = false;
        mTitle.SetText(UIUtils.StringFormat(TextId.ThemeComplete, name));
        PlayShow(true);
        Map.SetDirectingAnmatorParametrs(theme);
        SoundManager.Instance.PlaySound(Fanfare);
        IsExplainShow(false);
        StopAll();
        Start(ExplainLater());
    }

    private IEnumerator<Wait> ExplainLater()
    {
        yield return ShowSeconds;
        IsExplainShow(true);
    }

    private static void PlayShow(bool play)
    {
        Map.SetLobbyUIShowAni(play ? UILobbyState.HIDE : UILobbyState.SHOW);
        Map.ShowDirecting(play);
        Map.ShowActorAllBalloon(!play);
    }

    /// <summary>A fade that is asked for while another runs is dropped with its callback: then the step is done in plain sight.</summary>
    private static void BehindFade(Action step)
    {
        if (UIFade.IsBusy)
            step();
        else
            UIFade.FadeInOut(FadeState.ALPHA, step, FadeSeconds, startDelay: 0, delayTillEnd: FadeSeconds);
    }

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIThemeComplete>()?.IsExplainShow(true);
}
