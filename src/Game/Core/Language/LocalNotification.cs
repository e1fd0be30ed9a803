using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;

namespace Brambello.Game.Core.Language;

/// <summary>The language, country and time zone that the device is set to.</summary>
public static class LocalNotification
{
    private static ILocale Locale => PlatformServices.Instance.Locale;

    public static string GetNativeLanaguage()
    {
        string language = Locale.Language is { Length: > 0 } known ? known : "en";
        Log.Info($"lanaguage type is [{language}] from native.");
        return language;
    }

    public static string GetNativeCountry() => Locale.Country;

    public static string GetNativeTimeZone() => Locale.TimeZone;

    /// <summary>Whole seconds that local time is ahead of UTC.</summary>
    public static int GetNativeTimeZoneGMT() => (int)Locale.UtcOffset.TotalSeconds;
}
