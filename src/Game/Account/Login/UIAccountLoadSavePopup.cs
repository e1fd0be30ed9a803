/*
 * Shows the platform the account is linked with and leads on to UIAccountLoadLinkPopup for another
 * sign-in. One callback is either handed to that popup or answered with CANCELED on closing.
 */
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Core;
using Brambello.Game.Ui;

namespace Brambello.Game.Account.Login;

/// <summary>Tells a player whose account is linked so, and offers to change it.</summary>
[GallerySample]
public sealed class UIAccountLoadSavePopup : UIBasePopup
{
    public AtlasSprite? mCurrentAuthIcon;

    private Action<AuthUserInfo?, AuthErrorCode>? mAuthChangeCallback;

    public static void Open(Action<AuthUserInfo?, AuthErrorCode>? callback) =>
        UIManager.Instance.OpenModelessWindow<UIAccountLoadSavePopup>()?.OpenPopup(callback);

    public void OpenPopup(Action<AuthUserInfo?, AuthErrorCode>? callback)
    {
        SetCloseCallBack(null);
        // Stored before the identity is looked at, since the Close below reports CANCELED through
        // this field.
        mAuthChangeCallback = callback;
        if (GameAccountManager.Instance.CurrentAuthUser() is { } identity)
            mCurrentAuthIcon.ShowPlatform(identity);
        else
            Close();
    }

    /// <summary>The next popup takes over the callback.</summary>
    [Operation]
    public void OnChangeAccountClick()
    {
        if (mIsClose)
            return;
        // Taking the callback empties the field, so the Close that follows reports nothing;
        // otherwise the caller would hear CANCELED while the next popup is still open.
        UIAccountLoadLinkPopup.Open(Once.Take(ref mAuthChangeCallback));
        Close();
    }

    public override void Close()
    {
        var callback = Once.Take(ref mAuthChangeCallback);
        base.Close();
        callback?.Invoke(null, AuthErrorCode.CANCELED);
    }
}
