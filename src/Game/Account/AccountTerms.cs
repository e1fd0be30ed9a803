using Brambello.Game.Account.Login;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Account;

/// <summary>The consents that a player has to give, which depend on the device's country.</summary>
public sealed class AccountTerms
{
    private const string PREFS_STRING_TERMS_SERVICE = "PREFS_STRING_TERMS_SERVICE";

    /// <summary>The code is in lower case, and empty when the country is not known.</summary>
    public static string GetCountryCode() => LocalNotification.GetNativeCountry().ToLowerInvariant();

    public static bool MustAgreedTerms() => GetCountryCode() switch
    {
        "" => false,
        "kr" or "jp" => true,
        var country => GameTableManager.Instance.FindTable<EuropeTable>()?.Any(row => country.Equals(row.code, StringComparison.OrdinalIgnoreCase)) ?? false,
    };

    /// <summary>Notices at night need a consent of their own.</summary>
    public static bool MustAgreedPush() => GetCountryCode() == "kr";

    public bool HasAgreedTerms() => LocalPrefs.GetBoolFromKey(PREFS_STRING_TERMS_SERVICE, defaultValue: false);

    public void SetAgreedTerms(bool agreed) => LocalPrefs.SetBoolFromKey(PREFS_STRING_TERMS_SERVICE, agreed);

    /// <summary>Asks for the consent where it is needed and missing. The popup closes in no other way than by agreeing.</summary>
    public void OnTermsOfService()
    {
        if (HasAgreedTerms() || !MustAgreedTerms())
            return;
        UIManager.Instance.OpenModalWindow<UITermsOfServicePopup>()?.SetCloseCallBack(() => SetAgreedTerms(true));
    }
}
