using Brambello.Engine.Hosting;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Flow;
using Brambello.Game.Social.Friends;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Account.Options;

/// <summary>The player's settings and the ways to get help, on three pages.</summary>
[GallerySample]
public sealed class UIOptionPopup : UIBasePopup
{
    public enum OPtionTab { NONE, ACCOUNT, SETTING, SUPPORT }

    private const float FadeTime = 0.8f, DarkTime = 0.5f;

    /// <summary>The toggles and the pages are both in the order of the tabs.</summary>
    public Toggle[] mTogglesArray = [];
    public UIOptionPageBase[] mPageArray = [];
    public Label? mLabelVersion;

    private OPtionTab mTab;

    public override bool HasBanner => true;

    /// <summary>Logs out and goes to the login, from wherever the player is.</summary>
    public static void SendLoginScene()
    {
        PushManager.Instance.OnLogout();
        GameAccountManager.Instance.OnLogout(signOut: true, stopRetry: true, ChangeLoginScene);
    }

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mLabelVersion.SetText(AppInfo.Instance.Version);
        if (mTab == OPtionTab.NONE)
            SelectTab(OPtionTab.ACCOUNT);
        else
            ShowPages();
    }

    public void SelectTab(OPtionTab tab) => mTogglesArray.ElementAtOrDefault((int)tab - 1)?.Value = true;

    [Operation]
    public void OnToggleChange(bool isOn)
    {
        if (!isOn)
            return;
        mTab = (OPtionTab)(Array.IndexOf(mTogglesArray, Toggle.Current) + 1);
        ShowPages();
    }

    public override bool OnKeyEscapeExcute() => mPageArray.ElementAtOrDefault((int)mTab - 1)?.OnKeyEscapeExcute() == true || base.OnKeyEscapeExcute();

    private void ShowPages()
    {
        foreach (var (i, page) in mPageArray.Index())
            page.ShowPage(this, isShow: i == (int)mTab - 1);
    }

    private static void ChangeLoginScene()
    {
        FriendManager.Instance.Initialize();
        var game = GameSceneManager.Instance;
        if (game.GetCurSceneType() == GameSceneType.StageScene)
            game.ChangeTargetScene(GameSceneType.LoginScene, callback: null);
        // A fade that is asked for during another is dropped together with its callback.
        else if (UIFade.IsBusy)
            game.RealTimeDelayAction(static () => !UIFade.IsBusy, ChangeLoginScene);
        else
            UIFade.FadeInOut(FadeState.ALPHA, GoLoginScene, FadeTime, startDelay: 0, DarkTime);
    }

    private static void GoLoginScene()
    {
        var game = GameSceneManager.Instance;
        if (game.GetCurSceneType() == GameSceneType.LoginScene)
            LoginScene.ShowLogin();
        else
            game.ChangeScene(GameSceneType.LoginScene, new StageData { sceneName = "LoginScene" }, force: false);
    }

    [GallerySample("game")]
    internal static void GameSample() => UIManager.Instance.OpenModalWindow<UIOptionPopup>()?.SelectTab(OPtionTab.SETTING);

    [GallerySample("help")]
    internal static void HelpSample() => UIManager.Instance.OpenModalWindow<UIOptionPopup>()?.SelectTab(OPtionTab.SUPPORT);

    [GallerySample("languages")]
    internal static void LanguagesSample()
    {
        var popup = UIManager.Instance.OpenModalWindow<UIOptionPopup>();
        popup?.SelectTab(OPtionTab.SETTING);
        popup?.Node.GetAllBelow<UIOptionSystem>(hiddenToo: true).First().OnLanguageClick();
    }
}
