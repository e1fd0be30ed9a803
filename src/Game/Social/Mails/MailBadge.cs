using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Net;
using Brambello.Game.State.Records;
using Brambello.Game.Ui;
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

    /// <summary>The setting with the id of the newest mail that has reached this device. A later mail has a higher id.</summary>
    private static string NewestKey => $"{Key}_NEWEST";

    /// <summary>Lights the dot for mail that has come while the mailbox is shut, but not for the login's present, which the lobby opens.</summary>
    public static void Notice(List<Mail> mails)
    {
        long known = LocalPrefs.GetLongFromKey(NewestKey, defaultValue: 0);
        var news = mails.FindAll(mail => mail.id > known);
        if (news.Count == 0)
            return;

        LocalPrefs.SetLongFromKey(NewestKey, news.Max(static mail => mail.id));

        long? present = WebManager.Instance.mRSLogin?.mailData.id;
        bool isShut = UIManager.Instance.FindUIWindow<UIWindowMail>(active: true) is null;
        if (isShut && news.Exists(mail => mail.id != present))
            IsOn = true;
    }
}
