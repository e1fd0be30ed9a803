/*
 * Turns clicks on sign-in buttons into calls of one listener. OnSwitchPlatform sets the grid up:
 * it calls SetActiveButtons, which a derived grid extends with buttons of its own, and then hides
 * the platform in use. Clicks go through Choose, which does nothing as long as AddListener has not
 * been called.
 */
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Core;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Account.Login;

/// <summary>The buttons to sign in with.</summary>
public class UIAuthGrid : GridLayout
{
    private const int OldBrowser = 100001104;

    public Button? mFacebookButton;

    /// <summary>Gets the platform, and whether an existing sign-in with it is enough.</summary>
    private Action<LoginType, bool>? onClickEvent;

    /// <summary>Replaces the previous listener.</summary>
    public void AddListener(Action<LoginType, bool> listener) => onClickEvent = listener;

    public virtual void SetActiveButtons() => Offer(mFacebookButton, OnFacebookButtonClick);

    public virtual void OnFacebookButtonClick()
    {
        var system = SystemManager.Instance;
        // Both must hold for the refusal: with the app installed an old browser does no harm, and
        // without the app a newer browser will do.
        if (!system.IsFacebookInstalled() && system.IsLegacyBrowser())
            UIWindowDialogCommon.BaseOpen(OldBrowser, callBack: null);
        else
            Choose(LoginType.Facebook, authenticated: false);
    }

    /// <summary>Offers every platform but the one in use.</summary>
    public virtual void OnSwitchPlatform(LoginType currentType)
    {
        // Comes first because it shows the buttons again, which would undo the hiding below.
        SetActiveButtons();
        if (currentType == LoginType.Facebook)
            mFacebookButton.SetActiveSelf(false);
        RepositionSoon = true;
    }

    protected static void Offer(Button? button, Action click)
    {
        button.SetActiveSelf(true);
        // The grid can be set up more than once; without clearing, a click after the second time
        // would call the listener twice.
        button?.Clicked.Clear();
        button?.Clicked.Add(_ => click());
    }

    protected void Choose(LoginType type, bool authenticated) => onClickEvent?.Invoke(type, authenticated);
}

/// <summary>
/// Adds Google Play to the base grid's Facebook button and keeps the button for the device's own
/// identity hidden.
/// </summary>
public sealed class UIAndroidAuthGrid : UIAuthGrid
{
    public Button? mGooglePlayButton, mIDLoginButton;

    public override void SetActiveButtons()
    {
        base.SetActiveButtons();
        Offer(mGooglePlayButton, () => Choose(LoginType.GooglePlay, authenticated: true));
        mIDLoginButton.SetActiveSelf(false);
    }

    [Operation]
    public void OnDeviceIDButtonClick() => Choose(LoginType.DeviceID, authenticated: false);

    public override void OnSwitchPlatform(LoginType currentType)
    {
        // The base method calls the SetActiveButtons of this class, which shows the Google Play
        // button, so hiding it has to wait until afterwards.
        base.OnSwitchPlatform(currentType);
        if (currentType == LoginType.GooglePlay)
            mGooglePlayButton.SetActiveSelf(false);
    }
}
