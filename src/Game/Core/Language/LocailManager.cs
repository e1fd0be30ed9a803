using Brambello.Engine.Hosting;

namespace Brambello.Game.Core.Language;

/// <summary>The language of the game: the one that the player chose, else the device's.</summary>
public sealed partial class LocailManager : Singleton<LocailManager>
{
    /// <param name="Device">What devices call it.</param>
    /// <param name="Code">The two letters in the names of its files.</param>
    private sealed record Language(LanguageType Type, string Device, string Code);

    /// <summary>The languages of the game, in the order of the font table.</summary>
    private static readonly Language[] mLanguages =
    [
        new(LanguageType.Korean, "ko", "kr"),
        new(LanguageType.Japanese, "ja", "jp"),
        new(LanguageType.English, "en", "en"),
        new(LanguageType.ChineseSimplified, "zh", "cn"),
        new(LanguageType.ChineseTraditional, "zh", "tw"),
        new(LanguageType.Spanish, "es", "es"),
        new(LanguageType.Portuguese, "pt", "pt"),
        new(LanguageType.French, "fr", "fr"),
        new(LanguageType.German, "de", "de"),
        new(LanguageType.Italian, "it", "it"),
        new(LanguageType.Turkish, "tr", "tr"),
        new(LanguageType.Polish, "pl", "pl"),
        new(LanguageType.Dutch, "nl", "nl"),
        new(LanguageType.Russian, "ru", "ru"),
    ];

    private LanguageType mLanguageType = LanguageType.Unknown;
    private string mCountryCode = "";

    /// <summary>The two-letter code of each of the game's languages.</summary>
    public static IEnumerable<string> CountryCodes => mLanguages.Select(static language => language.Code);

    public static LanguageType? LanguageOfCountryCode(string code) => mLanguages.FirstOrDefault(known => known.Code == code)?.Type;

    public void Initialize()
    {
        var chosen = GetPrefsLanguageType();
        if (chosen == LanguageType.Unknown)
        {
            var language = GetLanguage();
            Log.Info($"not found prefs language type setting from native [{language}].");
            ChangeLanguage(language, isSetPrefs: false);
            return;
        }

        ChangeLanguage(chosen, isSetPrefs: false);
        Log.Info($"found prefs language type [{chosen}].");
    }

    /// <summary>Returns the device's language, or English when the game doesn't have it.</summary>
    public LanguageType GetLanguage()
    {
        string device = LocalNotification.GetNativeLanaguage().ToLowerInvariant();
        var language = mLanguages.FirstOrDefault(known => device == known.Device || device.Contains(known.Device + "-"))?.Type ?? LanguageType.English;
        return language == LanguageType.ChineseSimplified && !device.Contains("zh-cn") && !device.Contains("zh-hans")
            ? LanguageType.ChineseTraditional
            : language;
    }

    /// <summary>Changes the language. Texts and fonts follow when they are loaded again.</summary>
    public void ChangeLanguage(LanguageType type, bool isSetPrefs)
    {
        mLanguageType = type;
        if (isSetPrefs)
            SetPrefsLanguageType(type);
        mCountryCode = TargetLanguageTypeToCountryCode(type);
    }

    public void SetPrefsLanguageType(LanguageType type) => LocalPrefs.SetIntFromKey(LocalPrefs.PREFS_SETTING_LANGUAGE_TYPE, (int)type);

    public LanguageType GetPrefsLanguageType() =>
        (LanguageType)LocalPrefs.GetIntFromKey(LocalPrefs.PREFS_SETTING_LANGUAGE_TYPE, (int)LanguageType.Unknown);

    public string LanguageTypeToCountryCode() => TargetLanguageTypeToCountryCode(mLanguageType);

    /// <summary>The two letters in the names of a language's files.</summary>
    public string TargetLanguageTypeToCountryCode(LanguageType targetLanguage) =>
        mLanguages.FirstOrDefault(known => known.Type == targetLanguage)?.Code ?? "en";

    public string GetCountryCode() => mCountryCode;

    public LanguageType GetLanguageCode() => mLanguageType;
}
