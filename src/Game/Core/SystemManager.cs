/*
 * Wraps the platform's device and app services for the game. Initialize copies the two ids into
 * fields, which the static properties read through the shared instance; the other figures are
 * fetched from the device at each call and turned into MiB.
 */
using Brambello.Engine.Platform;

namespace Brambello.Game.Core;

/// <summary>What the game knows of the device, and the apps it hands things to. Sizes are whole MiB.</summary>
public sealed class SystemManager : Singleton<SystemManager>
{
    private const string Facebook = "com.facebook.katana", LegacyBrowser = "com.android.browser";

    private string deviceId = "", advertisingId = "";

    /// <summary>Empty until <see cref="Initialize"/>.</summary>
    public static string DeviceID => Instance.deviceId;

    /// <summary>Empty also where the player allows no tracking.</summary>
    public static string AdvertisingID => Instance.advertisingId;

    private static IDevice Device => PlatformServices.Instance.Device;

    private static IOtherApps Apps => PlatformServices.Instance.OtherApps;

    public void Initialize()
    {
        deviceId = Device.Id;
        // A missing id becomes an empty text, so AdvertisingID never gives null.
        advertisingId = Device.AdvertisingId ?? "";
    }

    public long GetTotalSpace() => ToMiB(Device.DiskSize);

    public long GetFreeSpace() => ToMiB(Device.DiskFree);

    public int GetSystemMemory() => (int)ToMiB(Device.Memory);

    public int GetGraphicsMemory() => (int)ToMiB(Device.GraphicsMemory);

    public string GetGraphicsDevice() => Device.GraphicsName;

    public long GetTotalReservedMemory() => ToMiB(Device.ReservedMemory);

    public long GetFreeReservedMemory() => ToMiB(Device.FreeReservedMemory);

    public bool IsAppInstalled(string bundleID) => Apps.IsInstalled(bundleID);

    public bool IsFacebookInstalled() => IsAppInstalled(Facebook);

    /// <summary>
    /// Only the Facebook app receives the title; without it, the message alone goes to ShareLink.
    /// </summary>
    public void ShareText(string title, string message)
    {
        if (IsFacebookInstalled())
            Apps.ShareText(Facebook, title, message);
        else
            OpenFacebookFeedShare(message);
    }

    public void OpenFacebookFeedShare(string url) => Apps.ShareLink(url);

    public string GetBrowserPackageName() => Apps.DefaultBrowser;

    public bool IsLegacyBrowser() => GetBrowserPackageName() == LegacyBrowser;

    /// <summary>
    /// Cuts off the fraction: 1572864 bytes are 1.5 MiB and give 1. The float holds about seven
    /// digits, so large counts are rounded before the division.
    /// </summary>
    private static long ToMiB(long bytes) => (long)((float)bytes * (1f / 1024) * (1f / 1024));
}
