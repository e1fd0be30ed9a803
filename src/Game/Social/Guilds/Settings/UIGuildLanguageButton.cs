using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Social.Guilds.Settings;

/// <summary>One language in the choice of a guild's language.</summary>
public sealed class UIGuildLanguageButton : Component
{
    public Node? mSelect;
    public AtlasSprite? mLanguageName;

    private short mLanguage;
    private Action<short>? mClickCallBack;

    public void SetInfo(short language, short selected, Action<short>? clickCallBack)
    {
        mLanguage = language;
        mClickCallBack = clickCallBack;
        mLanguageName.ShowLanguage(language);
        mSelect.SetActiveSelf(language == selected);
    }

    [Operation]
    public void OnLanguageClick() => mClickCallBack?.Invoke(mLanguage);
}
