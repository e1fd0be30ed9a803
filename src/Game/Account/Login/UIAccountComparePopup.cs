using Brambello.Engine.Widgets;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Core;
using Brambello.Game.State;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Account.Login;

/// <summary>What a player is told about an account before choosing it.</summary>
public sealed record AccountChoiceUIData(short mLevel, long mDia, string mNick, short loginType) : IUIInfoData
{
    public AccountChoiceUIData(AccountFindResData found) : this(found.lv, found.dia, found.name, found.loginType)
    {
    }
}

/// <summary>Shows the game on this device beside another account's, and reports once which of them the player chose.</summary>
public abstract class UIAccountComparePopup : UIBasePopup
{
    private const string NoName = "********";

    public Label? mLevel, mDia, mNickName, mServerLevel, mServerDia, mServerNickName;
    public AtlasSprite? mLinkIcon, mServerLinkIcon;
    public Table? mLevelTable, mDiaTable, mLinkTable, mServerLevelTable, mServerDiaTable, mServerLinkTable;

    private AuthUserInfo? mAttemptAuth;
    private Action<AuthErrorCode>? mSelectCallBack;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        if (data is not AccountChoiceUIData other)
            return;

        var store = CachingManager.Instance;
        mNickName.SetText(store.Player.GetUserName() is { Length: > 0 } name ? name : NoName);
        mLinkIcon.ShowPlatform(GameAccountManager.Instance.CurrentAuthUser());
        mLevel.SetText(UIUtils.GetCountComma(store.GameCache.stageCache.Lv()));
        mDia.SetText(UIUtils.GetCountComma(store.Purse.GetDiamondCount()));
        mServerNickName.SetText(other.mNick);
        mServerLinkIcon.SetSprite(AuthProvider.GetAuthPlatformIconName((LoginType)other.loginType));
        mServerLevel.SetText(UIUtils.GetCountComma(other.mLevel));
        mServerDia.SetText(UIUtils.GetCountComma(other.mDia));
        foreach (var table in (Table?[])[mLevelTable, mDiaTable, mLinkTable, mServerLevelTable, mServerDiaTable, mServerLinkTable])
            table?.Reposition();
    }

    public override void Close() => Answer(AuthErrorCode.CANCELED);

    /// <summary>A change of account that is on its way can't be called off, and play must not begin before it has ended.</summary>
    public override bool OnKeyEscapeExcute() => UIIndicator.IsIndicate() || base.OnKeyEscapeExcute();

    /// <summary>Returns null, and shows nothing, when there is no identity in use to compare with.</summary>
    protected static T? Open<T>(AuthUserInfo identity, AccountFindResData found, Action<AuthErrorCode>? callback) where T : UIAccountComparePopup
    {
        if (GameAccountManager.Instance.CurrentAuthUser() is null)
            return null;

        var popup = UIManager.Instance.OpenModelessWindow<T>(new AccountChoiceUIData(found));
        popup?.mAttemptAuth = identity;
        popup?.mSelectCallBack = callback;
        return popup;
    }

    protected static AccountFindResData SampleAccount()
    {
        CachingManager.Instance.Player.SetUserName("Guest4711");
        return new() { lv = 128, dia = 1250, name = "Bramble", loginType = (short)LoginType.GooglePlay };
    }

    protected void LoadOtherAccount()
    {
        if (!mIsClose)
            AccountLinking.LoadAccount(mAttemptAuth, Answer);
    }

    protected void Answer(AuthErrorCode code)
    {
        var callback = Once.Take(ref mSelectCallBack);
        AccountLinking.ShowBusy(false);
        base.Close();
        callback?.Invoke(code);
    }
}
