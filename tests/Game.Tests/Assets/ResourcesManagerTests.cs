using System.Text;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Assets;

namespace Brambello.Game.Tests.Assets;

public sealed class ResourcesManagerTests : AssetTest
{
    private sealed class Player : Component;

    private static string? Text(string path) => ResourcesManager.Load<byte[]>(path, true) is { } bytes ? Encoding.UTF8.GetString(bytes) : null;

    private static Texture? Picture(string path, bool bundle = false) => ResourcesManager.LoadCache<Texture>(path, bundle);

    [Fact]
    public void Built_in_resources_are_found_without_their_extension_and_kept_until_they_are_unloaded()
    {
        OpenBuiltIn(("images/hill", "picture"), ("ui/templates/door", "<group/>"));
        Assert.NotSame(Picture("images/hill"), Picture("images/hill"));

        ResourcesManager.Instance.Initialize();
        var hill = Picture("images/Hill.png");
        Assert.NotNull(hill);
        Assert.Same(hill, Picture("IMAGES/hill"));
        Assert.NotSame(hill, ResourcesManager.Load<Texture>("images/hill", false));
        Assert.Null(ResourcesManager.LoadCache<Template>("images/hill", false));
        Assert.Equal("ResourcesManager.GetAsset() : [images/hill] 리소스 로딩 에러!", Assert.Single(Errors));

        var unloading = SceneWorld.AddRoot("player").Add<Player>().Start(ResourcesManager.UnloadUnusedAssets(true));
        Until(() => unloading.Ended);
        Assert.NotSame(hill, Picture("images/hill"));
    }

    [Fact]
    public void Archives_are_asked_for_whole_paths_and_the_first_that_was_opened_wins()
    {
        Pack("levels", ("levels/1.json", "one"), ("levels/2.json", "two"));
        Pack("more", ("levels/2.json", "zwei"), ("levels/3.json", "drei"), ("images/hill.png", "picture"));
        Assert.Null(Text("levels/1.json"));

        foreach (string name in (string[])["levels", "more", "missing", "levels"])
            Bundles.LoadFileAssetBundle(name);

        Assert.Equal("one", Text("Levels/1.JSON"));
        Assert.Equal("two", Text("levels/2.json"));
        Assert.Equal("drei", Text("levels/3.json"));
        Assert.Null(Text("levels/1"));
        Assert.Null(Text(""));
        Assert.Same(Picture("images/hill.png", bundle: true), Picture("Images/Hill.png", bundle: true));
        Assert.Null(ResourcesManager.LoadCache<Sprite>("images/hill.png", true));
    }

    [Fact]
    public void A_patch_closes_every_archive_but_the_fonts_and_destroys_only_their_pictures()
    {
        OpenBuiltIn(("icons", "pictures leaf"));
        Pack("images", ("images/hill.png", "picture"), ("images/page.atlas", "pictures stone"));
        Pack("fonts", ("fonts/list.txt", "round"));
        Bundles.LoadFileAssetBundle("images");
        Bundles.LoadFileAssetBundle("fonts");
        var (hill, leaf, stone) = (Picture("images/hill.png", bundle: true), SceneWorld.Assets.Sprite("leaf"), SceneWorld.Assets.Sprite("stone"));

        Bundles.Release(false);
        Assert.False(hill!.Destroyed);
        Bundles.Release(true);

        Assert.True(hill.Destroyed);
        Assert.True(stone!.Texture.Destroyed);
        Assert.Null(SceneWorld.Assets.Sprite("stone"));
        Assert.False(leaf!.Texture.Destroyed);
        Assert.Same(leaf, SceneWorld.Assets.Sprite("leaf"));
        Assert.Null(Picture("images/hill.png", bundle: true));
        Assert.Equal("round", Text("fonts/list.txt"));

        Bundles.LoadFileAssetBundle("images");
        Assert.False(Picture("images/hill.png", bundle: true)!.Destroyed);
    }

    [Fact]
    public void Block_sprites_are_there_by_name()
    {
        Assert.Null(ResourcesManager.Instance.GetBlockSprite("red"));
        OpenBuiltIn(("block_sprite_collect_0", "pictures red blue"));

        Assert.Equal("red", ResourcesManager.Instance.GetBlockSprite("red")?.Name);
        Assert.Null(ResourcesManager.Instance.GetBlockSprite("green"));
    }

    [Fact]
    public void Objects_are_made_below_a_parent_and_hidden_before_they_are_destroyed()
    {
        OpenBuiltIn(("ui/templates/door", "<group at=\"5 6\" scale=\"2\"/>"));
        var house = SceneWorld.AddRoot("house");
        house.LocalPosition = new(100, 0, 0);

        var door = SceneObjectFactory.CreateObject("ui/templates/door.prefab", false, house)!;
        Assert.Equal((house, new(100, 0, 0), 1), (door.Parent, door.Position, door.LocalScale.X));
        Assert.Null(SceneObjectFactory.CreateObject("ui/templates/window.prefab", false));

        SceneObjectFactory.DestroyObejct(door);
        Assert.Equal((false, false), (door.Active, door.Destroyed));
        for (int i = 0; i < 7; i++)
            SceneWorld.Frame(1 / 60.0);
        Assert.True(door.Destroyed);
    }
}
