using System.Numerics;

namespace Brambello.Engine.Touch;

public enum ScreenOrientation { Portrait, LandscapeLeft, LandscapeRight }

/// <summary>The window's size in pixels, and what of the 1080 x 1920 design's space it shows.</summary>
public sealed class Screen
{
    public const float DesignWidth = 1080, DesignHeight = 1920;

    public int Width { get; private set; } = (int)DesignWidth;
    public int Height { get; private set; } = (int)DesignHeight;

    /// <summary>Units from edge to edge: never less than the design in either direction.</summary>
    public Vector2 Visible { get; private set; } = new(DesignWidth, DesignHeight);

    /// <summary>
    /// The game stands upright in a window of any shape until it asks for landscape.
    /// A tall screen then swaps its sides, and swaps them back for portrait; a screen that is wide already stays as it is.
    /// </summary>
    public ScreenOrientation Orientation
    {
        get;
        set
        {
            field = value;
            bool turn = IsLandscape && (IsTurned || Height > Width);
            if (turn == IsTurned)
                return;

            IsTurned = turn;
            if (turn == Height > Width)
                Resize(Height, Width);
        }
    }

    public bool IsLandscape => Orientation != ScreenOrientation.Portrait;

    /// <summary>The sides are swapped for landscape. The window follows when this changes.</summary>
    public bool IsTurned { get; private set; }

    /// <summary>Pixels that one unit covers.</summary>
    public float Scale => Height / Visible.Y;

    /// <summary>Set for the rest of the frame in which the size changed.</summary>
    public bool Resized { get; internal set; }

    public void Resize(int width, int height)
    {
        if (width <= 0 || height <= 0 || (width, height) == (Width, Height))
            return;

        (Width, Height) = (width, height);
        float aspect = (float)width / height;
        Visible = aspect > DesignWidth / DesignHeight ? new(DesignHeight * aspect, DesignHeight) : new(DesignWidth, DesignWidth / aspect);
        Resized = true;
    }

    /// <summary>From window pixels, y down, to units from the middle of the screen, y up.</summary>
    public Vector2 ToUnits(Vector2 pixel) => new((pixel.X / Width - 0.5f) * Visible.X, (0.5f - pixel.Y / Height) * Visible.Y);

    public Vector2 ToPixels(Vector2 unit) => new((unit.X / Visible.X + 0.5f) * Width, (0.5f - unit.Y / Visible.Y) * Height);
}
