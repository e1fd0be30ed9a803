using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Mails;

/// <summary>The dot on the mail buttons: something has come into this account's mailbox since it was last opened.</summary>
public static class MailBadge
{
    public static bool IsOn
    {
        get => LocalPrefs.GetBoolFromKey(Key, defaultValue: false);
        set
        {
            LocalPrefs.SetBoolFromKey(Key, value);
            UIEvent.Invoke<EventMailBadge>();
        }
    }

    private static string Key => LocalPrefs.GetKey("{0}_{1}", LocalPrefs.PREFS_SETTING_MAIL_BADGE, GameAccountManager.Instance.GetUserKey());
}
