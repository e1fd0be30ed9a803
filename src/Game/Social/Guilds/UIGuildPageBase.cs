using Brambello.Engine.Scenes;
using Brambello.Game.Social.Guilds.Management;

namespace Brambello.Game.Social.Guilds;

/// <summary>The page behind a tab of the guild window or of the leader's management popup.</summary>
public abstract class UIGuildPageBase : Component
{
    protected UIWindowGuild? mUIWindowGuild;
    protected UIGuildManagementPopup? mUIGuildManagementPopup;

    /// <summary>Every page is told at each change of tab, and again whenever the guild has changed.</summary>
    public virtual void ShowPage(bool show) { }

    public void SetParent(UIWindowGuild window) => mUIWindowGuild = window;

    public void SetParent(UIGuildManagementPopup popup) => mUIGuildManagementPopup = popup;

    /// <summary>The game doesn't use it yet.</summary>
    public virtual bool OnKeyEscapeExcute() => false;
}
