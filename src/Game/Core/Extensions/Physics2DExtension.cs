using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Game.Core.Extensions;

public static class Physics2DExtension
{
    /// <summary>Everything of one layer that lies under the pointer, back to front; null without a camera.</summary>
    public static List<TouchArea>? RaycastAll(this Camera? camera, string layerName)
    {
        if (camera.Gone()) return null;
        var (world, hits) = (camera.SceneWorld, new List<TouchArea>());
        world.Touches.FindAll(camera, world.Screen.ToUnits(world.Input.Position), Layers.Find(layerName) & 31, hits);
        return hits;
    }
}
