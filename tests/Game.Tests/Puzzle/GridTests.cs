using System.Numerics;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

public sealed class GridTests : BoardTest
{
    [Fact]
    public void ALevelFileBecomesAStandingBoard()
    {
        Blocks.Add('C', TestBlocks.Obstacle(steps: 3));
        Blocks.Add('I', TestBlocks.Cover());
        var level = Read("""
            R G # B h
            R G C2 B a
            """).Put(Blocks, TileLayer.Upper, """
            I....
            .....
            """).Wall(Blocks, TileLayer.Column, 0, 0);
        var board = Open(level);

        Shows("""
            RG#Bh
            RGCBa
            """);
        Assert.IsType<ColorBlock>(Piece(0, 0));
        Assert.IsType<SpecialBomb>(Piece(4, 0));
        Assert.IsType<RainbowBomb>(Piece(4, 1));
        Assert.Equal((2, 2), (Piece(2, 1).CurrentShield, Piece(2, 1).GetTransitionRemainStep()));
        Assert.False(Piece(0, 0).IsMoveable());
        Assert.True(Piece(0, 0).IsMatchable());
        Assert.True(board.IsWallTile(BlockAnchor.Right, 0, 0) && board.IsWallTile(BlockAnchor.Left, 1, 0));
        Assert.Equal(new Vector3(-220, 55, 0), Piece(0, 0).Node.Position);
        Assert.Equal(new Vector3(220, -55, 0), Piece(4, 1).Node.Position);
    }
}
