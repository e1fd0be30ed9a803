using Brambello.Engine.Drawing;
using Brambello.Game.Tests.Assets;

namespace Brambello.Game.Tests.Core;

public sealed class BlockSpriteTests : AssetTest
{
    [Fact]
    public void A_piece_takes_its_picture_by_name_or_file()
    {
        OpenBuiltIn(("block_sprite_collect_0", "pictures red blue"));
        var piece = SceneWorld.AddRoot("piece");
        var sprite = piece.AddChild("body").Add<SpriteRenderer>();
        piece.SetBlockSprite("blocks/red.png");
        Assert.Equal("red", sprite.SpriteName);
        piece.SetBlockSprite("unknown");
        Assert.Equal("red", sprite.SpriteName);
    }
}
