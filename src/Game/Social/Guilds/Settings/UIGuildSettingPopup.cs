using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Ui;

namespace Brambello.Game.Social.Guilds.Settings;

/// <summary>Lets the leader change all that was chosen at the founding. The name has a popup of its own, because it has a price.</summary>
public sealed class UIGuildSettingPopup : UIGuildFormPopup
{
    public Label? mNameLabel;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        var guild = Guilds.GetMyGuildData();
        if (guild.id > 0)
        {
            mBadgeId = guild.badge;
            mJoinType = guild.joinType;
            mJoinLv = guild.joinLv;
            mLanguage = guild.language;
        }

        mInputMemo.Begin(ComputerWords.Read(guild.memo, guild.leader), GuildData.LongestLine);
        ShowName();
        ShowChoices();
    }

    [Operation]
    public void OnButtonChangeSetting()
    {
        string memo = mInputMemo.Trimmed();
        if (GuildWords.AcceptLine(memo))
            WebManager.Instance.RequestGuildJoinChange(Guilds.MyGuildID, mJoinType, mJoinLv, memo, mBadgeId, mLanguage, CloseOnSuccess);
    }

    [Operation]
    public void OnButtonChangeName() => UIManager.Instance.OpenModalWindow<UIGuildNameChangePopup>()?.SetCloseCallBack(ShowName);

    private void ShowName() => mNameLabel.SetText(Guilds.GetMyGuildData().name);

    [GallerySample]
    internal static void Sample()
    {
        GuildSamples.Join();
        UIManager.Instance.OpenModalWindow<UIGuildSettingPopup>();
    }

    [GallerySample("language")]
    internal static void LanguageSample()
    {
        Sample();
        UIManager.Instance.FindUIWindow<UIGuildSettingPopup>(active: true)?.OnOpenChangeLanguage();
    }
}
