using Brambello.Engine.Scenes;

namespace Brambello.Game.Social.Guilds;

/// <summary>The page behind a tab of the guild window or of the leader's management popup.</summary>
public abstract class UIGuildPageBase : Component
{
    /// <summary>Every page is told at each change of tab, and the page on show again whenever its data has changed.</summary>
    public virtual void ShowPage(bool show) { }

    public virtual bool OnKeyEscapeExcute() => false;
}
