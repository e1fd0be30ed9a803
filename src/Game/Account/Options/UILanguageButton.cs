using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Language;

namespace Brambello.Game.Account.Options;

/// <summary>One language in the list to choose from.</summary>
public sealed class UILanguageButton : Component
{
    public LanguageType mLanguage = LanguageType.Unknown;
    public Node? mSelect;
    public AtlasSprite? mFlag, mName;

    internal Action<LanguageType>? mClickCallBack;

    private bool IsCurrent => mLanguage == LocailManager.Instance.GetLanguageCode();

    /// <summary>A language's name is a sprite, so that it can be read whatever font the game has at present.</summary>
    public static void Show(LanguageType language, AtlasSprite? flag, AtlasSprite? name)
    {
        flag.SetSprite(language.ToString().ToLowerInvariant());
        name.SetSprite($"text_nation_{(int)language}");
    }

    [Operation]
    public void OnClick()
    {
        if (!IsCurrent)
            mClickCallBack?.Invoke(mLanguage);
    }

    protected override void OnEnable()
    {
        Show(mLanguage, mFlag, mName);
        mSelect.SetActiveSelf(IsCurrent);
    }
}
