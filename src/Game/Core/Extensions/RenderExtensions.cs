using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Core.Extensions;

public static class RenderExtensions
{
    /// <summary>For all renderers that are shown on and below the object.</summary>
    public static void SetRenderQueue(this Node node, int queue)
    {
        foreach (var renderer in node.GetAllBelow<Renderer>()) renderer.Material.RenderQueue = queue;
    }

    /// <summary>From four bytes, red in the lowest: the way back from <see cref="Color.Packed"/>.</summary>
    public static Color ToColor(this uint packed) =>
        new((packed & 255) / 255f, (packed >> 8 & 255) / 255f, (packed >> 16 & 255) / 255f, (packed >> 24) / 255f);
}
