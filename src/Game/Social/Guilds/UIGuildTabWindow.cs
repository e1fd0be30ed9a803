using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui;

namespace Brambello.Game.Social.Guilds;

/// <summary>A window with a toggle, a badge and a page for each tab. Tabs are counted from 1.</summary>
public abstract class UIGuildTabWindow : UIBasePopup
{
    public List<Toggle> mTabToggles = [];
    public List<Node> mTabBadges = [];
    public List<UIGuildPageBase?> mTabPages = [];

    public int mTabIndex { get; private set; }

    protected static GuildManager Guilds => GuildManager.Instance;

    [Operation]
    public void OnToggleTab(Toggle toggle)
    {
        if (toggle.Value)
            ChangeTab(mTabToggles.IndexOf(toggle) + 1);
    }

    [Operation]
    public void OnClose() => Close();

    public void SetTabBadge()
    {
        for (int i = 0; i < mTabBadges.Count; i++)
            mTabBadges[i].Active = HasNews(tab: i + 1);
    }

    protected abstract bool HasNews(int tab);

    /// <summary>The toggles are set without notice, because a page may ask the server each time that it is shown.</summary>
    protected void ChangeTab(int tab)
    {
        mTabIndex = tab;
        for (int i = 0; i < mTabToggles.Count; i++)
            mTabToggles[i].Set(on: i + 1 == tab, notify: false);
        ShowTabPage();
    }

    protected virtual void ShowTabPage()
    {
        for (int i = 0; i < mTabPages.Count; i++)
            mTabPages[i]?.ShowPage(i + 1 == mTabIndex);
        SetTabBadge();
    }
}
