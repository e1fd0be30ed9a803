/*
 * Shows the identity in use and the new one, with the player's name and level, and asks whether to
 * link the new one. OnChangeClick sends the request with Answer as its callback, and Close calls
 * Answer with CANCELED. Answer takes the callback out of its field, so a reply that follows a
 * cancel finds nothing left to call.
 */
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Core;
using Brambello.Game.Stage;
using Brambello.Game.State;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Account.Login;

/// <summary>Asks a linked player who has signed in with a free identity whether to link that too.</summary>
public sealed class UIAccountLoadRelinkPopup : UIBasePopup
{
    public AtlasSprite? mCurrentAuthIcon, mChangeAuthIcon;
    public Label? mUserNameLabel, mUserLevelLabel;

    private AuthUserInfo? mChangeAuthUser;
    private Action<AuthErrorCode>? mAcountLinkCallback;

    /// <summary>
    /// Returns null if the window did not open; the callback is then dropped without a call.
    /// </summary>
    public static UIAccountLoadRelinkPopup? Open(AuthUserInfo identity, Action<AuthErrorCode>? callback)
    {
        var popup = UIManager.Instance.OpenModelessWindow<UIAccountLoadRelinkPopup>();
        popup?.OpenPopup(identity, callback);
        return popup;
    }

    public void OpenPopup(AuthUserInfo identity, Action<AuthErrorCode>? callback)
    {
        SetCloseCallBack(null);
        mChangeAuthUser = identity;
        mAcountLinkCallback = callback;
        mUserNameLabel.SetText(CachingManager.Instance.Player.GetUserName());
        mUserLevelLabel.SetNumber(CachingManager.Instance.GameCache.stageCache.Lv());
        mCurrentAuthIcon.ShowPlatform(GameAccountManager.Instance.CurrentAuthUser());
        mChangeAuthIcon.ShowPlatform(identity);
    }

    [Operation]
    public void OnChangeClick()
    {
        // The popup stays open while the request runs. Answer closes it whatever the code, so
        // telling the player of a failure is left to the callback.
        if (!mIsClose)
            GameAccountManager.Instance.RequestAccountLink(mChangeAuthUser, Answer);
    }

    public override void Close() => Answer(AuthErrorCode.CANCELED);

    private void Answer(AuthErrorCode code)
    {
        var callback = Once.Take(ref mAcountLinkCallback);
        // Calling this class's own Close here would lead straight back into Answer.
        base.Close();
        callback?.Invoke(code);
    }

    [GallerySample]
    internal static void Sample()
    {
        CachingManager.Instance.Stages.SetFinalStage(StageSamples.Stage);
        Open(new() { authType = LoginType.Facebook }, callback: null);
    }
}
