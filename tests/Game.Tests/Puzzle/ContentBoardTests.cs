using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>Boards with the game's own tables and templates.</summary>
public sealed class ContentBoardTests : BoardTest
{
    public ContentBoardTests() => UseContent();

    /// <summary>Each row's template builds, has its class, and is as large as the row says.</summary>
    [Fact]
    public void EveryBlockHasItsPiece()
    {
        foreach (var block in Blocks.Rows)
        {
            var node = World.Builder.Build(block.resource);
            Assert.True(node?.Get<Tile>() is not null, $"{block.index}: there is no piece {block.resource}.");
            Assert.Equal("Tile", node.Tag);
            Assert.True(block.icon == "" || World.Assets.Sprite(block.icon) is not null, $"{block.index}: there is no picture {block.icon}.");
            if (!block.IsMultipleSize()) Assert.Equal(110.5f, node.GetBelow<SpriteRenderer>()!.WorldBounds.Size.X, 0.1f);
        }
    }

    [Fact]
    public void ABoardStandsInItsCells()
    {
        var board = Open("""
            R G B Y
            h v t a
            m N . #
            """);

        Shows("""
            RGBY
            hvta
            mN.#
            """);
        Assert.Equal(110.5f, board.GetTileSize(), 0.1f);
        Assert.Equal(40, Piece(0, 0).Sprite!.SortingOrder - Piece(0, 0).SortingOrders[0]);
        var changing = (ColorChangeBlock)Piece(1, 2);
        Assert.Equal($"block_chameleon_{changing.color}".ToLowerInvariant(), changing.Node.Find("block_chameleon_main")!.GetBelow<SpriteRenderer>()!.SpriteName);
        Assert.Single(changing.Node.GetAllBelow<SpriteRenderer>());
        Piece(0, 0).AddShield(2);
        Seconds(0.5);
        Assert.True(Piece(0, 0).ShieldText!.Node.Active);
        Assert.Equal(BlockColor.Red, Piece(0, 0).GetMatchBlockColor());
    }
}
