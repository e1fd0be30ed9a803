/*
 * Gives typed access by key to the one SettingsStore that Run supplies. The int, float and string
 * getters write a default under a missing key and then read it back, so a first read also creates
 * the key. Booleans are kept as the ints 1 and 0, and 64-bit numbers as invariant text, so a key
 * has to be read with the getter that matches its setter.
 */
using System.Globalization;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Core;

/// <summary>The player's settings and the game's small flags. Reading a missing one stores its default, except for 64-bit numbers.</summary>
public static class LocalPrefs
{
    /// <summary>
    /// These strings are the keys under which values are saved; changing one makes the game lose
    /// sight of the value stored under the old key. A constant's name and its string may differ, as
    /// with the language type.
    /// </summary>
    public const string
        PREFS_NEW_USER = "PREFS_NEW_USER",
        PREFS_SETTING_LANGUAGE_TYPE = "PREFS_SETTING_LANGUAGE_TYPE2",
        PREFS_SETTING_QUALITY = "PREFS_SETTING_QUALITY",
        PREFS_SETTING_SOUND_BGM_MUTE = "PREFS_SETTING_SOUND_BGM_MUTE",
        PREFS_SETTING_SOUND_FX_MUTE = "PREFS_SETTING_SOUND_FX_MUTE",
        PREFS_SETTING_SOUND_BGM_VOLUME = "PREFS_SETTING_SOUND_BGM_VOLUME",
        PREFS_SETTING_SOUND_FX_VOLUME = "PREFS_SETTING_SOUND_FX_VOLUME",
        PREFS_SETTING_VIBRATE_ON = "PREFS_SETTING_VIBRATE_ON",
        PREFS_SETTING_OPENING_VIDEO_ON = "PREFS_SETTING_OPENING_VIDEO_ON",
        PREFS_SETTING_MAIL_SORT = "PREFS_SETTING_MAIL_SORT",
        PREFS_SETTING_MAIL_BADGE = "PREFS_SETTING_MAIL_BADGE",
        PREFS_SETTING_PUSH_HEART_FULL = "PREFS_SETTING_PUSH_HEART_FULL",
        PREFS_SETTING_PUSH_MANAGE = "PREFS_SETTING_PUSH_MANAGE",
        PREFS_SETTING_PUSH_NIGHT = "PREFS_SETTING_PUSH_NIGHT",
        PREFS_SETTING_APPRAISE = "PREFS_SETTING_APPRAISE",
        PREFS_CHALLENGEMODE_START = "PREFS_CHALLENGEMODE_START",
        PREFS_GUILDCHAT_TRANSLATE = "PREFS_GUILDCHAT_TRANSLATE",
        PREFS_LAST_RECIEVE_CHAT_TIME = "PREFS_LAST_RECIEVE_CHAT_TIME",
        PREFS_SAVE_CHAT_LANGUAGE = "PREFS_SAVE_CHAT_LANGUAGE",
        PREFS_AD_REWARD = "PREFS_AD_REWARD",
        PREFS_AD_VIEW = "PREFS_AD_VIEW";

    private static SettingsStore Store => Run.Of<SettingsStore>();

    /// <summary>
    /// The default counts only on the first read. After GetIntFromKey("k", 3) has stored 3, a call
    /// with default 5 still returns 3.
    /// </summary>
    public static int GetIntFromKey(string key, int defaultValue)
    {
        if (!Store.Has(key))
            Store.Set(key, defaultValue);
        return Store.GetInt(key);
    }

    public static void SetIntFromKey(string key, int value) => Store.Set(key, value);

    public static float GetFloatFromKey(string key, float defaultValue)
    {
        if (!Store.Has(key))
            Store.Set(key, defaultValue);
        return Store.GetFloat(key);
    }

    public static void SetFloatFromKey(string key, float value) => Store.Set(key, value);

    public static string GetStringFromKey(string key)
    {
        if (!Store.Has(key))
            Store.Set(key, "");
        return Store.GetText(key);
    }

    public static void SetStringFromKey(string key, string value) => Store.Set(key, value);

    /// <summary>
    /// Only 1 reads as true; a stored 0, 2 or -1 is false. A missing key is created as 1 or 0 from
    /// the default.
    /// </summary>
    public static bool GetBoolFromKey(string key, bool defaultValue) => GetIntFromKey(key, defaultValue ? 1 : 0) == 1;

    public static void SetBoolFromKey(string key, bool value) => Store.Set(key, value ? 1 : 0);

    /// <summary>A text that is no number is emptied, and reads as 0 from then on.</summary>
    public static long GetLongFromKey(string key, long defaultValue)
    {
        // Nothing is stored here, so a later call may pass another default and get it.
        if (!Store.Has(key))
            return defaultValue;
        // The invariant culture matches SetLongFromKey, so the text reads the same whatever the
        // device's region.
        if (long.TryParse(Store.GetText(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out long value))
            return value;
        // The key stays, so later calls fail to parse the empty text and return 0, not
        // defaultValue.
        Store.Set(key, "");
        return 0;
    }

    public static void SetLongFromKey(string key, long value) => Store.Set(key, value.ToString(CultureInfo.InvariantCulture));

    /// <summary>
    /// Also true for a key that nobody set but a getter has filled with its default.
    /// </summary>
    public static bool HasKey(string key) => Store.Has(key);

    public static void DeleteKey(string key) => Store.Delete(key);

    /// <summary>A key of several parts: "{0}_{1}".</summary>
    public static string GetKey(string pattern, params object?[] values) => string.Format(CultureInfo.InvariantCulture, pattern, values);
}
