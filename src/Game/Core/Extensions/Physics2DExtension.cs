using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Game.Core.Extensions;

public static class Physics2DExtension
{
    /// <summary>Lists everything of one layer under the pointer, from back to front; returns null without a camera. The game doesn't use it yet.</summary>
    public static List<TouchArea>? RaycastAll(this Camera? camera, string layerName)
    {
        if (camera.Gone())
            return null;

        var (world, hits) = (camera.SceneWorld, new List<TouchArea>());
        world.Touches.FindAll(camera, world.Screen.ToUnits(world.Input.Position), Layers.Find(layerName) & 31, hits);
        return hits;
    }
}
