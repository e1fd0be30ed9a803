using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Text;
using Brambello.Game.Assets;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Core.Language;

/// <summary>The fonts of the language.</summary>
public sealed partial class LocailManager
{
    /// <summary>The font of labels in a language that has none of its own.</summary>
    private const string BuiltInFont = "baloo-extrabold";

    private Font? mCurrentTitleFont, mCurrentDecriptionFont, mCurrentNumberFont;

    private static Fonts Fonts => Run.Of<Fonts>();

    /// <summary>Returns null when labels keep their own font.</summary>
    public Font? GetTitleFont() => mCurrentTitleFont;

    /// <inheritdoc cref="GetTitleFont"/>
    public Font? GetDecriptionFont() => mCurrentDecriptionFont;

    /// <inheritdoc cref="GetTitleFont"/>
    public Font? GetNumberFont() => mCurrentNumberFont;

    /// <summary>Loads the fonts that came with the game, before any patch.</summary>
    public void LoadResourceFont()
    {
        AssetBundleManager.Instance.LoadFileAssetBundle("tables");
        AssetBundleManager.Instance.LoadFileAssetBundle("fonts");
        GameTableManager.Instance.LoadLocalilFontTable();
        var assets = SceneWorld.Current.Assets;
        Fonts.Reserve = Fonts.Load(assets, [BuiltInFont, .. assets.Names(AssetKind.Font)]);
        LoadFont(isFontChangeEvent: true);
    }

    public void LoadFont(bool isFontChangeEvent)
    {
        var row = GameTableManager.GetNullableData<ResourceFontTable>(Array.FindIndex(mLanguages, known => known.Type == mLanguageType) + 1);
        mCurrentTitleFont = LoadFont(row?.font_label);
        mCurrentDecriptionFont = LoadFont(row?.font);
        mCurrentNumberFont = LoadFont(row?.font_num);
        Fonts.Language = mCountryCode;
        Fonts.Set(mCountryCode, FontRole.Title, mCurrentTitleFont ?? Fonts.Reserve);
        Fonts.Set(mCountryCode, FontRole.Description, mCurrentDecriptionFont ?? Fonts.Reserve);
        Fonts.Set(mCountryCode, FontRole.Number, mCurrentNumberFont ?? Fonts.Reserve);
        if (isFontChangeEvent)
            UIEvent.Invoke<EventLangueChange>();
    }

    /// <summary>Loads a font. "none" stands for the system's own one.</summary>
    private static Font? LoadFont(string? fontName) =>
        fontName is null ? null
        : fontName.Contains("none") ? Fonts.System
        : ResourcesManager.Load<Font>($"{ResourceUtils.FONT_DIR}/{fontName}", bundle: true);
}
