using Brambello.Engine.Templates;
using Brambello.Game.Ui;

namespace Brambello.Game.Account.Login;

/// <summary>Offers both games to a guest who has signed in with an identity that has an account already.</summary>
public sealed class UIAccountLoadChoicePopup : UIAccountComparePopup
{
    public static UIAccountLoadChoicePopup? Open(AccountFindResData found, Action<AuthErrorCode>? callback) =>
        Open<UIAccountLoadChoicePopup>(new(found), found, callback);

    /// <summary>Keeping the guest's game needs no request.</summary>
    [Operation]
    public void OnCurrentClick() => Answer(AuthErrorCode.SUCCESS);

    [Operation]
    public void OnOtherClick()
    {
        if (!mIsClose)
            UIAccountLoadCheckPopup.Open(LoadOtherAccount);
    }

    [GallerySample]
    internal static void Sample() => Open(SampleAccount(), callback: null);
}
