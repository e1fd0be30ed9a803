using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.State;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Account.Options;

/// <summary>The page of the player's name, the sound and the graphics.</summary>
public sealed class UIOptionSettings : UIOptionPageBase
{
    public Label? mUserName, mUserPid, mGameVersion;
    public Node? mNickNameBadge, mWithdrawButton;
    public UICustomToggleObject? mSound, mMusic, mVibrate;

    /// <summary>There is a toggle for each quality level.</summary>
    public Toggle[] mTogglesList = [];

    private int mQuiltyLevel = -1;

    [Operation]
    public void OnNickNameClick() => WithSession(() => UIManager.Instance.OpenModalWindow<UINicknamePopup>()?.SetCallBack(ShowUser));

    [Operation]
    public void OnWithdrawClick() => WithSession(static () => UIManager.Instance.OpenModalWindow<UIWindowWithdraw>());

    [Operation]
    public void OnQualityChange(bool isOn)
    {
        if (!isOn)
            return;
        mQuiltyLevel = Array.IndexOf(mTogglesList, Toggle.Current);
        UIUtils.SetQualityLevel(mQuiltyLevel);
    }

    [Operation]
    public void OnSoundClick() => SoundManager.Instance.SetEffectSoundMute(!Flip(mSound));

    [Operation]
    public void OnMusicClick() => SoundManager.Instance.SetBGMMute(!Flip(mMusic));

    [Operation]
    public void OnVibrateClick() => VibrationManager.Instance.SetVibrate(Flip(mVibrate));

    protected override void Refresh()
    {
        ShowUser();
        mWithdrawButton.SetActiveSelf(!GameAccountManager.IsLogout());
        mTogglesList.FirstOrDefault()?.ClearGroup();
        mTogglesList.ElementAtOrDefault(HostSettings.Instance.Quality)?.Value = true;
        mSound?.SetToggleActive(!SoundManager.Instance.mIsFXSoundMute);
        mMusic?.SetToggleActive(!SoundManager.Instance.mIsBGMSoundMute);
        mVibrate?.SetToggleActive(VibrationManager.IsVibrate);
    }

    /// <summary>Returns whether the toggle is on now.</summary>
    private static bool Flip(UICustomToggleObject? toggle)
    {
        toggle?.Toggle();
        return toggle?.mIsActive ?? true;
    }

    private void ShowUser()
    {
        var player = CachingManager.Instance.Player;
        mUserName.SetText(player.GetUserName() is { Length: > 0 } name ? name : "-");
        mUserPid.SetText(GameAccountManager.Instance.GetPID() is { Length: > 0 } pid ? pid : "-");
        mGameVersion.SetText(AppInfo.Instance.Version);
        mNickNameBadge.SetActiveSelf(player.IsNickNameChangeFree());
    }
}
