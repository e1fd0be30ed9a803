using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Time;
using Brambello.Game.Flow;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Account.Options;

/// <summary>The page of the language, the time zone and the notifications.</summary>
public sealed class UIOptionSystem : UIOptionPageBase
{
    private const int RestartQuestion = 1000021, ZoneLocked = 1000112;

    public AtlasSprite? mLanguageFlag, mLanguageText;

    /// <summary>The list to choose a language from.</summary>
    public Node? mLanguageOption;
    public UILanguageButton[] mLanguageArray = [];
    public UICustomToggleObject? mPushHeart, mPushManage, mPushNight;
    public Node? mObjNight;
    public Label? mTimeZoneText, mAddTimeText;
    public Table[] mTimeZoneGroupTextTables = [];

    private static PushManager Push => PushManager.Instance;

    [Operation]
    public void OnLanguageClick() => mLanguageOption.SetActiveSelf(true);

    [Operation]
    public void OnLanguageClose() => mLanguageOption.SetActiveSelf(false);

    [Operation]
    public void OnTimeZoneClick() => WithSession(static () =>
    {
        long days = GameTableManager.Instance.ContentsConf?.timezoneChange ?? 0;
        var left = TimeSpan.FromDays(days) - TimeManager.Instance.GetTimeZoneChangeAfterTIme;
        if (left <= TimeSpan.Zero)
            UIManager.Instance.OpenModalWindow<UITimeZonePopup>();
        else
            UIWindowDialogCommon.BaseOpen(UIUtils.StringFormat(ZoneLocked, days, UIUtils.GetRemainTime((long)left.TotalSeconds, oneLine: true)),
            callBack: null);
    });

    [Operation]
    public void OnPushManageClick()
    {
        bool isOn = !Push.IsManage;
        bool atNight = isOn && (Push.IsNight || !AccountTerms.MustAgreedPush());
        Push.IsManage = isOn;
        Push.IsNight = atNight;
        Push.ShowPushAgree(isOn);
        ShowPush();
    }

    [Operation]
    public void OnPushHeartClick()
    {
        Push.IsHeartFull = !Push.IsHeartFull;
        if (Push.IsHeartFull)
            AllowPush();
        ShowPush();
    }

    [Operation]
    public void OnPushNightClick()
    {
        Push.IsNight = !Push.IsNight;
        if (Push.IsNight)
            AllowPush();
        ShowPush();
    }

    protected override void OnCreate()
    {
        foreach (var button in mLanguageArray)
            button.mClickCallBack = AskForLanguage;
        this.ListenUntilDestroyed<UICloseEvent>(OnWindowClosed);
    }

    protected override void Refresh()
    {
        OnLanguageClose();
        mObjNight.SetActiveSelf(AccountTerms.MustAgreedPush());
        UILanguageButton.Show(LocailManager.Instance.GetLanguageCode(), mLanguageFlag, mLanguageText);
        ShowZone();
        ShowPush();
    }

    private static void AllowPush()
    {
        if (Push.IsManage)
            return;
        Push.IsManage = true;
        Push.ShowPushAgree(isAgree: true);
    }

    private static void AskForLanguage(LanguageType language) => UIWindowDialogCommon.BaseOpen(RestartQuestion, answer =>
    {
        if (answer != DialogButtonClickType.Confirm)
            return;

        LocailManager.Instance.ChangeLanguage(language, isSetPrefs: true);
        GameTableManager.Instance.LoadReourceLocailTable();
        LocailManager.Instance.LoadFont(isFontChangeEvent: false);
        GameSceneManager.Instance.ChangePatchScene();
    });

    /// <summary>The popup above this page may have changed the zone.</summary>
    private void OnWindowClosed(IEvent? _) => ShowZone();

    private void ShowZone()
    {
        mTimeZoneText.SetText(TimeManager.Instance.GetTimeZoneId);
        mAddTimeText.SetText(UITimeZonePopup.OffsetText(TimeManager.Instance.GetTimeGap));
        foreach (var table in mTimeZoneGroupTextTables)
            table.RepositionSoon = true;
    }

    private void ShowPush()
    {
        mPushManage?.SetToggleActive(Push.IsManage);
        mPushHeart?.SetToggleActive(Push.IsHeartFull);
        mPushNight?.SetToggleActive(Push.IsNight);
    }
}
