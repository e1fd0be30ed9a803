/*
 * Keeps the player's settings for news and reminders, and turns them into topics the device
 * follows and notices it shows later. Topics depend on IsManage and the language; a change of
 * language drops the old ones and adds the new. A pause or quit plans the notices through
 * OnFocusOut, and coming back cancels them, as does Initialize on the next start. Initialize also
 * hooks up the language event, without which only switching IsManage on would subscribe.
 */
using Brambello.Engine.Drawing;
using Brambello.Engine.Platform;
using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Account;

/// <summary>Which news the player wants, and the reminders that are planned while the game is away.</summary>
public sealed class PushManager : MonoSingleton<PushManager>
{
    private const string TOPIC_AOS = "tavo_aos", TOPIC_IOS = "tavo_ios", TOPIC_NIGHT = "night";
    private const string AnyLanguage = "universal", ProductName = "Brambello";
    /// <summary>
    /// Gift notices count up from 10 in the order of the gift list, so the third gets 12 and none
    /// takes the heart notice's 1.
    /// </summary>
    private const int HeartNotice = 1, FirstGiftNotice = 10;
    private const int HeartsFullText = 1017000, GiftText = 1017001, AgreedText = 100000127, RefusedText = 100000128;

    /// <summary>Hours of the day.</summary>
    private const int Morning = 9, Evening = 20, ReminderHour = 10;

    private static readonly DomainType[] mListDomain = [DomainType.Dev, DomainType.Qa, DomainType.Production];
    /// <summary>
    /// UnsubscribeAll finds topics by these codes: a language that Subscribe can use must be here
    /// or in LocailManager.CountryCodes, or its topic stays behind.
    /// </summary>
    private static readonly string[] mListLang = [AnyLanguage, "kr", "jp", "en", "cn", "tw", "es", "pt"];
    private static readonly Color mMsgColor = new(1, 0, 0);

    private readonly List<DateTime> mDomantRewardAt = [];

    /// <summary>Any news and reminders at all. Switching it off switches off the other two.</summary>
    public bool IsManage
    {
        get => LocalPrefs.GetBoolFromKey(LocalPrefs.PREFS_SETTING_PUSH_MANAGE, defaultValue: true);
        set
        {
            // Stored before the branches, because Subscribe reads the setting back and adds
            // nothing while it is off.
            LocalPrefs.SetBoolFromKey(LocalPrefs.PREFS_SETTING_PUSH_MANAGE, value);
            if (value)
            {
                User.pushAgreed = TimeManager.Instance.GetCurrentServerTimeLong;
                Subscribe();
            }
            else
            {
                IsNight = IsHeartFull = false;
                UnsubscribeAll();
            }
        }
    }

    public bool IsNight
    {
        get => LocalPrefs.GetBoolFromKey(LocalPrefs.PREFS_SETTING_PUSH_NIGHT, defaultValue: true);
        set
        {
            // Only a yes is stamped with the server's time; a refusal leaves the earlier stamp as
            // it was.
            if (value)
                User.npushAgreed = TimeManager.Instance.GetCurrentServerTimeLong;
            LocalPrefs.SetBoolFromKey(LocalPrefs.PREFS_SETTING_PUSH_NIGHT, value);
        }
    }

    public bool IsHeartFull
    {
        get => LocalPrefs.GetBoolFromKey(LocalPrefs.PREFS_SETTING_PUSH_HEART_FULL, defaultValue: true);
        set => LocalPrefs.SetBoolFromKey(LocalPrefs.PREFS_SETTING_PUSH_HEART_FULL, value);
    }

    private static Notifications Device => PlatformServices.Instance.Notifications;

    private static UserTabData User => CachingManager.Instance.GameCache.userCache.user;

    private static List<ReturnGiftTable> Gifts => GameTableManager.Instance.GetReturnGiftTables();

    /// <summary>Runs before any table or state is loaded. The topics come with the first change of language.</summary>
    public void Initialize()
    {
        UIEvent.AddEvent<EventLangueChange>(OnLanguageChange);
        UnsubscribeAll();
    }

    public void OnLogout() => UnsubscribeAll();

    /// <summary>Tells the player what was chosen, and on which day.</summary>
    public void ShowPushAgree(bool isAgree)
    {
        var today = DeviceClock.LocalNow;
        UIWindowToastLogin.Show(UIUtils.StringFormat(isAgree ? AgreedText : RefusedText, today.Year, today.Month, today.Day));
    }

    /// <summary>The game doesn't use it yet.</summary>
    public void UpdatePushNight()
    {
        if (IsNight)
            Device.Topics.Add(TOPIC_NIGHT);
        else
            Device.Topics.Remove(TOPIC_NIGHT);
    }

    /// <summary>The game doesn't use it yet.</summary>
    public void UpdatePushAgreed(bool agreed)
    {
        IsHeartFull = agreed;
        IsNight = agreed;
        IsManage = agreed;
    }

    public void OnFocusOut()
    {
        if (IsHeartFull)
            RegisterHeart();
        if (IsManage)
            RegisterDormant();
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            OnFocusOut();
        else
            CancelNotices();
    }

    protected override void OnQuit() => OnFocusOut();

    private void OnLanguageChange(IEvent? _)
    {
        // The former language isn't known here, so the topics of all listed languages go before
        // the new one is added.
        UnsubscribeAll();
        Subscribe();
    }

    private void Subscribe()
    {
        if (!IsManage)
            return;

        var domain = GameConfiguration.DomainType_Static;
        string language = LocailManager.Instance.LanguageTypeToCountryCode();
        Device.Topics.Add(Topic(domain, language));
        // With "en" the device follows the "en" topic and the universal one, with "kr" only its
        // own.
        if (language is not ("kr" or "jp"))
            Device.Topics.Add(Topic(domain, AnyLanguage));
        Device.Topics.Add(TOPIC_AOS);
    }

    /// <summary>The topics of Alpha and Beta stay.</summary>
    private static void UnsubscribeAll()
    {
        var languages = mListLang.Union(LocailManager.CountryCodes);
        Device.Topics.ExceptWith(from domain in mListDomain from language in languages select Topic(domain, language));
        Device.Topics.ExceptWith([TOPIC_AOS, TOPIC_IOS]);
        CancelNotices();
    }

    private static string Topic(DomainType domain, string language) => $"{GameConfiguration.NameOf(domain)}_lang_{language}";

    private void RegisterHeart()
    {
        if (GameTableManager.Instance.ContentsConf is null)
            return;

        var fullAt = DeviceClock.LocalNow.AddSeconds(CachingManager.Instance.Hearts.GetHeartFullTime());
        bool mayWake = IsNight && !AccountTerms.MustAgreedPush();
        // Without leave for the night the hour must be 9 to 20, both included: hearts full at
        // 20:59 get a notice, at 21:00 none. Such a notice is dropped, not moved to the morning.
        if (mayWake || fullAt.Hour is >= Morning and <= Evening)
            Plan(HeartNotice, fullAt, HeartsFullText);
    }

    private void RegisterDormant()
    {
        var now = DeviceClock.LocalNow;
        mDomantRewardAt.Clear();
        mDomantRewardAt.AddRange(Gifts.Select(gift => now.AddDays(gift.day)));
        // With IsNight a reminder keeps the time of leaving. Otherwise it comes at 10:00 on the
        // gift's day, or a day later after leaving at 20:00 or later: for a gift after 3 days,
        // leaving on the 1st at 15:00 gives the 4th, at 21:30 the 5th.
        foreach (var (i, time) in mDomantRewardAt.Index())
            Plan(FirstGiftNotice + i, IsNight ? time : time.Date.AddDays(time.Hour >= Evening ? 1 : 0).AddHours(ReminderHour), GiftText);
    }

    private static void Plan(int id, DateTime time, int text)
    {
        // The device is given a delay, not a time of day. A moment that isn't in the future is
        // skipped, such as when no seconds are left until the hearts are full.
        var delay = time - DeviceClock.LocalNow;
        if (delay > TimeSpan.Zero)
            Device.Planned[id] = new(delay, ProductName, GameTableManager.GetText(text), mMsgColor, "notify_icon_big", "default");
    }

    /// <summary>
    /// Goes by the ids that RegisterHeart and RegisterDormant gave, so the gift list must be as
    /// long as it was at planning.
    /// </summary>
    private static void CancelNotices()
    {
        Device.Planned.Remove(HeartNotice);
        for (int i = 0; i < Gifts.Count; i++)
            Device.Planned.Remove(FirstGiftNotice + i);
    }
}
