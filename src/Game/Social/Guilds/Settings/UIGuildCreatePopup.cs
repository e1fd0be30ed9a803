using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Guilds.Settings;

/// <summary>Founds a guild for a price.</summary>
[GallerySample]
public sealed class UIGuildCreatePopup : UIGuildFormPopup
{
    private const int DefaultIntroduction = 1021048;

    public TextInput? mInputName;
    public GuildPrice? mPrice;

    private string mTempGuildName = "";

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mJoinType = 0;
        mJoinLv = Guilds.GetGuildJoinMinLv();
        mBadgeId = 0;
        mInputName.Begin("", GuildData.LongestName);
        mInputMemo.Begin(GameTableManager.GetText(DefaultIntroduction), GuildData.LongestLine);
        mPrice?.Show(GameTableManager.Instance.ContentsConf?.teamMakeCost);
        ShowChoices();
    }

    [Operation]
    public void OnChangeInputGuildName(string text) => mInputName?.Accept(text, ref mTempGuildName, allowsEmoji: true);

    [Operation]
    public void OnButtonCreateGuild()
    {
        string name = mInputName.Trimmed();
        if (mIsClose || !GuildWords.AcceptName(name, hasBadge: mBadgeId != 0) || mPrice?.CanPay() != true)
            return;
        WebManager.Instance.RequestGuildCreate(name, mInputMemo.Trimmed(), mJoinType, mJoinLv, mBadgeId, mLanguage, CloseOnSuccess);
    }
}
