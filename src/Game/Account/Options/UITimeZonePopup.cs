using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Account.Options;

/// <summary>Moves the player's days to the time zone that the device has now.</summary>
[GallerySample]
public sealed class UITimeZonePopup : UIBasePopup
{
    private const int Locks = 1000115, SameZone = 1000117;

    public Label? mCurrentTimezone, mCurrentAddTime, mChangeTimezone, mChangeAddTime, mDescription;

    private string mChangeTimeZone = "";

    private static string LockText => UIUtils.StringFormat(Locks, GameTableManager.Instance.ContentsConf?.timezoneChange ?? 0);

    /// <summary>Writes seconds ahead of UTC as "+09:00", "-03:30" or "00:00".</summary>
    public static string OffsetText(int seconds) => (seconds > 0 ? "+" : seconds < 0 ? "-" : "") + $@"{TimeSpan.FromSeconds(seconds):hh\:mm}";

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);

        // The runtime remembers the zone of its start, and the player may have travelled with the game open.
        TimeZoneInfo.ClearCachedData();
        mChangeTimeZone = LocalNotification.GetNativeTimeZone();
        mCurrentTimezone.SetText(TimeManager.Instance.GetTimeZoneId);
        mCurrentAddTime.SetText(OffsetText(TimeManager.Instance.GetTimeGap));
        mChangeTimezone.SetText(mChangeTimeZone);
        mChangeAddTime.SetText(OffsetText(LocalNotification.GetNativeTimeZoneGMT()));
        mDescription.SetText(LockText);
    }

    [Operation]
    public void OnChangeClick()
    {
        if (mIsClose)
            return;

        if (mChangeTimeZone.Contains(TimeManager.Instance.GetTimeZoneId))
            UIWindowToast.Show(SameZone);
        else
            TimeManager.Instance.SetTimeZone(mChangeTimeZone, OnChanged);
    }

    /// <summary>The new zone holds whatever the server has replied: the lobby sends it again.</summary>
    private void OnChanged()
    {
        var store = CachingManager.Instance;
        store.ExpireDataInitialize();
        store.DirtyCaching();
        store.WriteDirtyCaching();
        if (Destroyed)
            return;
        SetInActiveCallBack(static () => UIWindowDialogCommon.BaseOpen(LockText, callBack: null));
        Close();
    }
}
