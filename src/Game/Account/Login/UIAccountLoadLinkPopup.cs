/*
 * Lets the player pick a platform and reports how the sign-in went. The button grid passes the
 * choice to SignIn, which signs in behind the busy indicator. Its reply and Close both end in
 * Answer, which empties the callback field, so the first of them is the one that is reported.
 */
using Brambello.Game.Account.Platforms;
using Brambello.Game.Core;
using Brambello.Game.Ui;

namespace Brambello.Game.Account.Login;

/// <summary>Asks which platform to sign in with.</summary>
[GallerySample]
public sealed class UIAccountLoadLinkPopup : UIBasePopup
{
    public UIAuthGrid? mAndoridButtonGroup, miOSButtonGroup;

    private Action<AuthUserInfo?, AuthErrorCode>? mSelectCallBack;

    /// <summary>The callback is called once: with the result of the sign-in, or when the popup is closed.</summary>
    public static void Open(Action<AuthUserInfo?, AuthErrorCode>? callback) =>
        UIManager.Instance.OpenModelessWindow<UIAccountLoadLinkPopup>()?.mSelectCallBack = callback;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        miOSButtonGroup.SetActiveSelf(false);
        mAndoridButtonGroup.SetActiveSelf(true);
        mAndoridButtonGroup?.AddListener(SignIn);
        // Without an identity in use DeviceID stands in, for which OnSwitchPlatform hides no
        // platform.
        mAndoridButtonGroup?.OnSwitchPlatform(GameAccountManager.Instance.CurrentAuthUser()?.authType ?? LoginType.DeviceID);
    }

    public override void Close() => Answer(identity: null, AuthErrorCode.CANCELED);

    private void SignIn(LoginType type, bool authenticated)
    {
        if (mIsClose)
            return;

        AccountLinking.ShowBusy(true);
        GameAccountManager.Instance.OnSignInAuth(type, authenticated, (identity, code) =>
        {
            AccountLinking.ShowBusy(false);
            Answer(identity, code);
        });
    }

    private void Answer(AuthUserInfo? identity, AuthErrorCode code)
    {
        var callback = Once.Take(ref mSelectCallBack);
        // It has to be the base method: this class's own Close calls Answer, and the two would
        // call each other without end.
        base.Close();
        callback?.Invoke(identity, code);
    }
}
