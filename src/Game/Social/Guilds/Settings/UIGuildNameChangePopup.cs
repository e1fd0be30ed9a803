using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Guilds.Settings;

/// <summary>Renames the guild for a price.</summary>
[GallerySample]
public sealed class UIGuildNameChangePopup : UIBasePopup
{
    public TextInput? mInputName;
    public GuildPrice? mPrice;

    private string mTempGuildName = "";

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mInputName.Begin("", GuildData.LongestName);
        mPrice?.Show(GameTableManager.Instance.ContentsConf?.teamNameChangeCost);
    }

    [Operation]
    public void OnChangeInputGuildName(string text) => mInputName?.Accept(text, ref mTempGuildName, allowsEmoji: true);

    [Operation]
    public void OnButtonChangeName()
    {
        string name = mInputName.Trimmed();
        if (mIsClose || !GuildWords.AcceptName(name) || mPrice?.CanPay() != true)
            return;

        WebManager.Instance.RequestGuildNameChange(GuildManager.Instance.MyGuildID, name, answer =>
        {
            if (answer.success && !this.Gone())
                Close();
        });
    }

    [Operation]
    public void OnClose() => Close();
}
