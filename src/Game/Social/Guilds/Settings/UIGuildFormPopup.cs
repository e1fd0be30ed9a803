using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Social.Guilds.Settings;

/// <summary>The base of founding a guild and of changing its settings: introduction, badge, who may join, and language.</summary>
public abstract class UIGuildFormPopup : UIBasePopup
{
    private const int BigStep = 10;

    public AtlasSprite? mBadge, mLanguageSprite;
    public Node? mBadgeLabel, mLanguagePanel;
    public TextInput? mInputMemo;
    public Label? mJoinTypeLabel, mJoinLvLabel;
    public List<UIGuildLanguageButton> mLanguageButtons = [];

    protected short mJoinType, mLanguage;
    protected int mJoinLv = 1, mBadgeId;

    protected static GuildManager Guilds => GuildManager.Instance;

    /// <summary>The number of stages; without any there is no upper bound.</summary>
    private static int mMaxLv => GameTableManager.Instance.GetMaxStageIndex() - GameTableManager.mStartStageIndex + 1;

    [Operation]
    public void OnButtonChangeBadge() => UIManager.Instance.OpenModalWindow<UIWindowGuild_BadgeList>()?.SetInfo(mBadgeId, badge =>
    {
        mBadgeId = badge;
        ShowChoices();
    }, closeCallBack: null);

    [Operation]
    public void OnButtonJoinTypeChange()
    {
        mJoinType = (short)(mJoinType == 0 ? 1 : 0);
        ShowChoices();
    }

    [Operation]
    public void OnButtonJoinLvMinus() => LowerJoinLv(1);

    [Operation]
    public void OnButtonJoinLvMinus10() => LowerJoinLv(BigStep);

    [Operation]
    public void OnButtonJoinLvPlus() => RaiseJoinLv(1);

    [Operation]
    public void OnButtonJoinLvPlus10() => RaiseJoinLv(BigStep);

    [Operation]
    public void OnOpenChangeLanguage() => mLanguagePanel.SetActiveSelf(true);

    [Operation]
    public void OnCloseChangeLanguage() => mLanguagePanel.SetActiveSelf(false);

    [Operation]
    public void OnClose() => Close();

    protected void ShowChoices()
    {
        bool hasBadge = mBadge.ShowBadge(mBadgeId);
        mBadgeLabel.SetActiveSelf(!hasBadge);
        mJoinTypeLabel.ShowJoinType(mJoinType);
        mJoinLvLabel.SetNumber(mJoinLv);
        mLanguageSprite.ShowLanguage(mLanguage);
        OnCloseChangeLanguage();
        for (short i = 0; i < mLanguageButtons.Count; i++)
            mLanguageButtons[i].SetInfo(i, mLanguage, OnLanguage);
    }

    /// <summary>After a refusal the popup stays with all that was entered.</summary>
    protected void CloseOnSuccess(RSCallBackData answer)
    {
        if (answer.success && !this.Gone())
            Close();
    }

    private void OnLanguage(short language)
    {
        mLanguage = language;
        ShowChoices();
    }

    private void LowerJoinLv(int step)
    {
        mJoinLv = Math.Max(mJoinLv - step, Guilds.GetGuildJoinMinLv());
        ShowChoices();
    }

    private void RaiseJoinLv(int step)
    {
        mJoinLv = mMaxLv > 0 ? Math.Min(mJoinLv + step, mMaxLv) : mJoinLv + step;
        ShowChoices();
    }
}
