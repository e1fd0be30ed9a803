using Brambello.Engine.Drawing;

namespace Brambello.Engine.Platform;

/// <summary>Turns a draw list into pixels.</summary>
public interface IScreenshots
{
    /// <summary>Draws the list into a new opaque texture of the screen's size, whose pixels can be read.</summary>
    Texture Take(DrawList drawList);
}
