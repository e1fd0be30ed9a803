using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>Pieces that hide below others, and are collected when they are free.</summary>
public sealed class HiddenPieceTests : TurnTest
{
    [Fact]
    public void A_toy_is_collected_when_its_area_is_free()
    {
        Blocks.Ranges.Add(new() { index = 9, coordinate2 = [new(0, 0), new(1, 0), new(0, 1), new(1, 1), new(2, 0), new(0, -1)] });
        Blocks.Add('T', TestBlocks.Obstacle(sub: BlockSubType.PieceCollect) with
        {
            layer = TileLayer.Lowest,
            nearExplodeMatch = BlockColor.None,
            destructCheck = 0,
            explodeRange = 9,
            size = [2, 2],
        });
        Blocks.Add('j', TestBlocks.Cover(score: 20) with { layer = TileLayer.Lower });
        var level = Read("""
            B G # Y
            R R G R
            G Y R B
            """).Put(Blocks, TileLayer.Lowest, "T...\n....\n....").Put(Blocks, TileLayer.Lower, "..j.\njj.j\n....");
        level.tileLayers[TileLayer.Lower][2] = null;
        level.goals = [new CollectObstacleBlockGoal { collect = Blocks['T'], amount = 1 }];
        Begin(level);
        var toy = (PieceCollectBlock)Piece(0, 0, TileLayer.Lowest);
        Assert.Same(toy, Piece(1, 1, TileLayer.Lowest));
        Assert.Null(Piece(2, 0, TileLayer.Lowest));
        Assert.Equal((Board.GetTilePos(0, 0)!.Value + Board.GetTilePos(2, 1)!.Value) / 2, toy.Node.Position);
        Assert.False(toy.IsCollectCompleted());
        Assert.Equal([true, true, false], new[] { 0, 5, 6 }.Select(toy.IsCollectInRange));

        Move(2, 2, 2, 1);

        Shows("..#.\n....\n....", TileLayer.Lowest);
        Assert.Equal(40 + 3 * 20 + 100, Stage.CurrentScore.score);
    }

    private void AddHedgehog()
    {
        Blocks.Add('X', TestBlocks.Obstacle(steps: 3) with { layer = TileLayer.Upper, transitionAnimStep = [1, 2, 3] });
        Blocks.Add('H', TestBlocks.Obstacle(sub: BlockSubType.MoveCollect) with
        {
            refID = Blocks['X'],
            nearExplodeMatch = BlockColor.None,
            transitionStep = 2,
            transitionAnimStep = [2, 3],
            intervalTurn = 2,
        });
    }

    [Fact]
    public void A_hedgehog_is_free_when_an_explosion_breaks_its_shelter()
    {
        AddHedgehog();
        Play(Read("HRH").Put(Blocks, TileLayer.Upper, "X.X"));
        var hedgehog = (MoveCollectBlock)Piece(0, 0);
        var shelter = (ObstacleBlock)Piece(0, 0, TileLayer.Upper);

        Assert.False(hedgehog.ExplodeDamage(9, true));
        shelter.ExplodeDamage(2, false);
        Assert.Equal(2, hedgehog.CurrentTransStep); // as worn as its shelter, whose third look is its second
        Board.ExplodeTileNonRecursive(shelter, true, true);
        Piece(2, 0, TileLayer.Upper).Destroy(false, false);
        Assert.True(hedgehog.IsCollectCompleted());

        Board.StartApplyGravityWaitAsync();
        Settle();
        Assert.Null(Piece(0, 0));
        Assert.False(((MoveCollectBlock)Piece(2, 0)).IsCollectCompleted());
    }

    [Fact]
    public void A_hedgehog_goes_on_into_a_free_shelter_of_its_kind()
    {
        AddHedgehog();
        Blocks.Add('Z', TestBlocks.Obstacle() with { layer = TileLayer.Upper });
        Open(Read("H..R").Put(Blocks, TileLayer.Upper, "XXZX"));
        var hedgehog = (MoveCollectBlock)Piece(0, 0);

        Assert.False(hedgehog.MoveObstacleInside((ObstacleBlock)Piece(2, 0, TileLayer.Upper)));
        Assert.False(hedgehog.MoveObstacleInside((ObstacleBlock)Piece(3, 0, TileLayer.Upper)));
        Shows("H..R");
        Assert.True(hedgehog.MoveObstacleInside((ObstacleBlock)Piece(1, 0, TileLayer.Upper)));

        Shows(".H.R");
        Assert.Equal((1, 0, Board.GetTilePos(1, 0)!.Value), (hedgehog.mX, hedgehog.mY, hedgehog.Node.Position));
    }

    [Fact]
    public void It_goes_on_every_few_moves()
    {
        AddHedgehog();
        Open(Read("H.\nRG").Put(Blocks, TileLayer.Upper, "XX\n.."));
        var hedgehog = Piece(0, 0);

        var moves = new List<int>();
        for (int move = 1; move <= 40; move++)
        {
            int before = hedgehog.mX;
            Board.OnLevelWasRearranged(false);
            Board.OnLevelWasRearranged(true);
            if (hedgehog.mX != before)
                moves.Add(move);
        }

        Assert.NotEmpty(moves); // it may choose the shelter that it has
        Assert.All(moves, move => Assert.Equal(0, move % 2));
    }
}
