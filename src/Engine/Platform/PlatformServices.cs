using Brambello.Engine.Hosting;

namespace Brambello.Engine.Platform;

/// <summary>What the game asks of the machine. Each service has its desktop form until a host or test puts another in its place.</summary>
public sealed class PlatformServices
{
    public static PlatformServices Instance => Run.Of<PlatformServices>();

    public IDevice Device { get; set; } = new DesktopDevice();

    public ILocale Locale { get; set; } = new DesktopLocale();

    public INetwork Network { get; set; } = new DesktopNetwork();

    public IAds Ads { get; set; } = new DesktopAds();

    public IHaptics Haptics { get; set; } = new DesktopHaptics();

    public IOtherApps OtherApps { get; set; } = new DesktopApps();

    public Clipboard Clipboard { get; set; } = new();

    public Browser Browser { get; } = new();

    public PhotoGallery Photos { get; } = new();

    public Notifications Notifications { get; } = new();

    /// <summary>Null while there is no window to draw with.</summary>
    public IScreenshots? Screenshots { get; set; }
}
