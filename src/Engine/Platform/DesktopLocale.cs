using System.Globalization;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Time;

namespace Brambello.Engine.Platform;

/// <summary>The system's language and place. A setting of the name in <see cref="Keys"/> overrides each.</summary>
public sealed class DesktopLocale : ILocale
{
    public static class Keys
    {
        public const string Language = "DEVICE_LANGUAGE", Country = "DEVICE_COUNTRY", TimeZone = "DEVICE_TIMEZONE", UtcOffset = "DEVICE_UTC_OFFSET";
    }

    private static SettingsStore Settings => Run.Of<SettingsStore>();

    public string Language => Chosen(Keys.Language) ?? (CultureInfo.CurrentUICulture.Name is { Length: > 0 } name ? name : "en");

    /// <summary>Takes the place of the system's country.</summary>
    public string? FixedCountry { get; init; }

    public string Country => Chosen(Keys.Country) ?? FixedCountry
        ?? (RegionInfo.CurrentRegion.TwoLetterISORegionName is { Length: 2 } code and not "IV" ? code : "EN");

    public string TimeZone => Chosen(Keys.TimeZone) ?? NameOnMac ?? (DeviceClock.Zone is { HasIanaId: true, Id: var id } ? id
        : TimeZoneInfo.TryConvertWindowsIdToIanaId(DeviceClock.Zone.Id, Country, out string? iana) ? iana : "Europe/London");

    public TimeSpan UtcOffset => Settings.Has(Keys.UtcOffset)
        ? TimeSpan.FromSeconds(Settings.GetInt(Keys.UtcOffset))
        : ChosenZone.GetUtcOffset(DeviceClock.UtcNow);

    /// <summary>On a Mac .NET knows a zone by its hours alone, and may call Berlin's "Atlantic/Jan_Mayen". The system's link has the name.</summary>
    private static string? NameOnMac => OperatingSystem.IsMacOS() && DeviceClock.Zone.Equals(TimeZoneInfo.Local)
        && new FileInfo("/etc/localtime").LinkTarget?.Split("/zoneinfo/") is [_, var name] ? name : null;

    private static TimeZoneInfo ChosenZone =>
        Chosen(Keys.TimeZone) is { } id && TimeZoneInfo.TryFindSystemTimeZoneById(id, out var zone) ? zone : DeviceClock.Zone;

    private static string? Chosen(string key) => Settings.GetText(key) is { Length: > 0 } text ? text : null;
}
