using Brambello.Engine.Assets;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Tests;

/// <summary>The game's own content, as the build has packed it.</summary>
internal static class PackedContent
{
    private static readonly string folder = Path.Combine(AppContext.BaseDirectory, "content");

    public static void Open(SceneWorld world)
    {
        world.Assets.Open(Archive.Open(folder + "/resources"));
        foreach (string file in Directory.EnumerateFiles(folder + "/assetbundles"))
            if (!file.EndsWith(".txt"))
                world.Assets.Open(Archive.Open(file));
    }
}
