using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Core.Extensions;

/// <summary>More operations of renderers and colours. The game doesn't use it yet.</summary>
public static class RenderExtensions
{
    /// <summary>Sets the render queue of all renderers that are shown on and below the object.</summary>
    public static void SetRenderQueue(this Node node, int queue)
    {
        foreach (var renderer in node.GetAllBelow<Renderer>())
            renderer.Material.RenderQueue = queue;
    }

    /// <summary>Unpacks four bytes with red in the lowest, as <see cref="Color.Packed"/> packs them.</summary>
    public static Color ToColor(this uint packed) =>
        new((packed & 255) / 255f, (packed >> 8 & 255) / 255f, (packed >> 16 & 255) / 255f, (packed >> 24) / 255f);
}
