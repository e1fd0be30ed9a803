using Brambello.Engine.Templates;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Ui;

namespace Brambello.Game.Account.Login;

/// <summary>Offers both accounts to a linked player who has signed in with the identity of another one. Neither game is lost by the choice.</summary>
public sealed class UIAccountLoadChangePopup : UIAccountComparePopup
{
    public static UIAccountLoadChangePopup? Open(AuthUserInfo identity, AccountFindResData found, Action<AuthErrorCode>? callback) =>
        Open<UIAccountLoadChangePopup>(identity, found, callback);

    [Operation]
    public void OnCurrentClick() => Close();

    [Operation]
    public void OnOtherClick() => LoadOtherAccount();

    [GallerySample]
    internal static void Sample() => Open(new(), SampleAccount(), callback: null);
}
