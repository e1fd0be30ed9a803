/*
 * Settles the game's language and keeps it together with its country code. Initialize reads the
 * stored setting and, when that is Unknown, asks the device through GetLanguage; both paths end in
 * ChangeLanguage, which sets mLanguageType and mCountryCode as a pair. Before that the type is
 * Unknown and the code is empty.
 */
using Brambello.Engine.Hosting;

namespace Brambello.Game.Core;

/// <summary>The language the game speaks: the one the player chose, else the device's.</summary>
public sealed partial class LocailManager : Singleton<LocailManager>
{
    private LanguageType mLanguageType = LanguageType.Unknown;
    private string mCountryCode = "";

    public void Initialize()
    {
        var chosen = GetPrefsLanguageType();
        if (chosen == LanguageType.Unknown)
        {
            var language = GetLanguage();
            Log.Info($"not found prefs language type setting from native [{language}].");
            // Leaves the stored setting at Unknown, so the next start asks the device again and
            // follows a change made there.
            ChangeLanguage(language, isSetPrefs: false);
            return;
        }
        ChangeLanguage(chosen, isSetPrefs: false);
        Log.Info($"found prefs language type [{chosen}].");
    }

    /// <summary>The device's language, English when the game does not speak it.</summary>
    public LanguageType GetLanguage()
    {
        // Lower case lets the comparisons below work however the device writes its tag: "ko-KR"
        // becomes "ko-kr", which contains "ko-".
        string device = LocalNotification.GetNativeLanaguage().ToLowerInvariant();
        if (Is("ko")) return LanguageType.Korean;
        if (Is("ja")) return LanguageType.Japanese;
        // "zh-cn" and "zh-hans-sg" give simplified Chinese; the rest, such as "zh-tw" or a bare
        // "zh", give traditional.
        if (Is("zh")) return device.Contains("zh-cn") || device.Contains("zh-hans") ? LanguageType.ChineseSimplified : LanguageType.ChineseTraditional;
        if (Is("es")) return LanguageType.Spanish;
        if (Is("pt")) return LanguageType.Portuguese;
        if (Is("fr")) return LanguageType.French;
        if (Is("de")) return LanguageType.German;
        if (Is("it")) return LanguageType.Italian;
        if (Is("tr")) return LanguageType.Turkish;
        if (Is("pl")) return LanguageType.Polish;
        if (Is("nl")) return LanguageType.Dutch;
        return Is("ru") ? LanguageType.Russian : LanguageType.English;

        // The hyphen keeps longer codes apart: "es" and "es-mx" match "es", but "est" does not.
        bool Is(string code) => device == code || device.Contains(code + "-");
    }

    /// <summary>Speaks another language from now on; texts and fonts follow when they are loaded again.</summary>
    public void ChangeLanguage(LanguageType type, bool isSetPrefs)
    {
        mLanguageType = type;
        if (isSetPrefs) SetPrefsLanguageType(type);
        mCountryCode = TargetLanguageTypeToCountryCode(type);
    }

    /// <summary>
    /// The enum's number is what gets stored, so renumbering LanguageType would change the meaning
    /// of settings already saved.
    /// </summary>
    public void SetPrefsLanguageType(LanguageType type) => LocalPrefs.SetIntFromKey(LocalPrefs.PREFS_SETTING_LANGUAGE_TYPE, (int)type);

    public LanguageType GetPrefsLanguageType() =>
        (LanguageType)LocalPrefs.GetIntFromKey(LocalPrefs.PREFS_SETTING_LANGUAGE_TYPE, (int)LanguageType.Unknown);

    public string LanguageTypeToCountryCode() => TargetLanguageTypeToCountryCode(mLanguageType);

    /// <summary>The two letters in the names of a language's files.</summary>
    public string TargetLanguageTypeToCountryCode(LanguageType targetLanguage) => targetLanguage switch
    {
        LanguageType.Korean => "kr",
        LanguageType.Japanese => "jp",
        LanguageType.ChineseSimplified => "cn",
        LanguageType.ChineseTraditional => "tw",
        LanguageType.Spanish => "es",
        LanguageType.Portuguese => "pt",
        LanguageType.French => "fr",
        LanguageType.German => "de",
        LanguageType.Italian => "it",
        LanguageType.Turkish => "tr",
        LanguageType.Polish => "pl",
        LanguageType.Dutch => "nl",
        LanguageType.Russian => "ru",
        _ => "en",
    };

    /// <summary>
    /// Empty until ChangeLanguage has run, whereas LanguageTypeToCountryCode already answers "en"
    /// for Unknown.
    /// </summary>
    public string GetCountryCode() => mCountryCode;

    public LanguageType GetLanguageCode() => mLanguageType;
}
