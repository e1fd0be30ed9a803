using Brambello.Engine.Touch;

namespace Brambello.Desktop;

/// <summary>Judges how much the graphics card, or what stands in for one, can be asked for.</summary>
/// <param name="name">As OpenGL tells it.</param>
internal sealed class GraphicsCard(string name)
{
    /// <summary>Without a graphics card, textures lie in the game's own memory, and may take so much of it.</summary>
    public const int SoftwarePictureBytes = 72 << 20;

    /// <summary>Without a graphics card, models are drawn finer only in a window of up to so many pixels.</summary>
    private const int SoftwareFinePixels = 600_000;

    /// <summary>After so many slow frames with models in a row, the card counts as a weak one.</summary>
    private const int SlowPictures = 5;

    private const double SlowSeconds = 0.04;

    private static readonly string[] softwareNames = ["llvmpipe", "softpipe", "swiftshader", "software", "basic render driver"];

    private int slowInARow;

    public bool IsSoftware { get; } = softwareNames.Any(each => name.Contains(each, StringComparison.OrdinalIgnoreCase));

    public bool IsWeakFor(Screen screen) => slowInARow >= SlowPictures || (IsSoftware && screen.Width * screen.Height > SoftwareFinePixels);

    /// <summary>Notes how long a frame with models took at full fineness.</summary>
    public void NotePicture(TimeSpan took) => slowInARow = took.TotalSeconds > SlowSeconds ? slowInARow + 1 : 0;
}
