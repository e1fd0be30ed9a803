using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Pieces.Obstacles;

/// <summary>Pieces that put more of something on the board: those that spread, generators and bosses.</summary>
public sealed class AttackerTests : BoardTest
{
    /// <summary>The end of a move, as if the player had made one elsewhere.</summary>
    private void EndMove()
    {
        Stage.CurrentLimit--;
        Board.OnLevelWasRearranged(true);
        Settle();
    }

    private int Count(char letter, TileLayer layer = TileLayer.Center) => Picture(layer).Count(shown => shown == letter);

    private void AddSpreading(int interval) =>
        Blocks.Add('X', TestBlocks.Obstacle(sub: BlockSubType.Proliferation) with { intervalTurn = interval, proliferationCheck = 0 });

    private Level Spreading(string rows, int count)
    {
        var level = Read(rows);
        level.spawners.Add(new ProliferationLevelSpawner { blockID = Blocks['X'], proliferationCount = count });
        level.goals = [new DestroyAllProliferationGoal { collect = Blocks['X'] }];
        return level;
    }

    [Fact]
    public void Blocks_spread_unless_one_was_destroyed()
    {
        AddSpreading(interval: 2);
        Open(Spreading("XBGX\nGBYG\nBYGB\nYGBY", count: 2));

        var counts = new List<int>();
        for (int move = 1; move <= 7; move++)
        {
            if (move == 4)
                Board.ExplodeTileNonRecursive(Piece(0, 0), true, true);
            EndMove();
            counts.Add(Count('X'));
        }

        Assert.Equal([2, 4, 4, 3, 5, 5, 7], counts);
    }

    [Fact]
    public void They_spread_to_free_cells_first_and_to_allowed_ones_only()
    {
        AddSpreading(interval: 1);
        Blocks.Add('C', TestBlocks.Obstacle());
        Open(Spreading("""
            # C # # #
            B X . O #
            # G X . #
            # # # # #
            """, count: 3));
        EndMove();

        Assert.Equal((5, 1, 1), (Count('X'), Count('C'), Count('O')));
        Assert.All([(2, 1), (3, 2)], cell => Assert.Equal('X', Blocks.Letter(Piece(cell.Item1, cell.Item2).BlockID)));
    }

    /// <summary>Also with the last move, and after an interruption.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_goal_is_reached_with_the_last_one(bool resumed)
    {
        AddSpreading(interval: 1);
        Open(Spreading("XB\nBG", count: 1));
        if (resumed)
            Resume();
        Stage.CurrentScroller!.CurrentPhaseNum = 1;
        CountGoals();
        Board.OnStartPhase(1);
        Assert.False(Stage.IsGoalsComplete());
        Stage.CurrentLimit = 1;

        Board.ExplodeTileNonRecursive(Piece(0, 0), true, true);
        EndMove();

        Assert.True(Stage.IsGoalsComplete());
    }

    [Fact]
    public void A_generator_makes_what_it_fired_and_then_no_more()
    {
        Blocks.Add('X', TestBlocks.Obstacle());
        Blocks.Add('C', TestBlocks.Obstacle(steps: 3, sub: BlockSubType.Generator) with { cloneBlockID = Blocks['X'], cloneBlockCount = 2 });
        var level = Read("C1 R G B\nR G B R\nG B R G");
        level.spawners.Add(new GeneratorLevelSpawner { blockID = Blocks['C'], maxSpawnCount = 5 });
        Open(level);

        Hit(5);
        Assert.Equal(0, Count('X'));
        Resume();
        EndMove();
        Assert.Equal(4, Count('X'));
        Hit(2);
        EndMove();
        Assert.Equal(5, Count('X'));
        Assert.True(((GeneratorBlock)Piece(0, 0)).IsTerminated);
        Hit(9);
        EndMove();
        Assert.Equal(5, Count('X'));

        void Hit(int times)
        {
            for (int i = 0; i < times; i++)
                Board.ExplodeTileNonRecursive(Piece(0, 0), true, true);
        }
    }

    private void AddBoss<T>(BlockData clone, int count = 2) where T : BossBlock
    {
        Blocks.Add('X', clone);
        int boss = Blocks.Add('Z', TestBlocks.Obstacle(steps: 3) with
        {
            layer = TileLayer.Upper,
            size = [2, 2],
            intervalTurn = 3,
            cloneBlockID = Blocks['X'],
            cloneBlockCount = count,
            transitionAnimStep = [1, 2, 3],
        });
        Services.Classes[$"piece_{boss}"] = typeof(T);
    }

    /// <summary>A boss with a shield stands over the middle.</summary>
    private Level Field(int shield = 0) => Read("""
        RGBYRG
        GBYRGB
        BYRGBY
        YRGBYR
        RGBYRG
        GBRRGR
        """).Put(TileLayer.Upper, 2, 2, new ObstacleTile { index = Blocks['Z'], shield = shield });

    [Fact]
    public void A_boss_attacks_the_nearest_blocks_unless_it_was_hit()
    {
        AddBoss<CenterBossBlock>(TestBlocks.Obstacle());
        Open(Field(shield: 5));
        var boss = (BossBlock)Piece(3, 3, TileLayer.Upper);
        Assert.False(Piece(3, 3).HasFlag(TileFlags.Visible));

        for (int move = 1; move <= 3; move++)
        {
            Assert.Equal(0, Count('X'));
            EndMove();
            Board.OnLevelWasRearranged(true); // settles once more in the same move
        }

        Shows("""
            R G B Y R G
            G B X R G B
            B X R G B Y
            Y R G B Y R
            R G B Y R G
            G B R R G R
            """);
        var phases = new List<int>();
        for (int move = 4; move <= 9; move++)
        {
            if (move == 4)
                Hit();
            Assert.Equal(2, Count('X'));
            EndMove();
        }

        Assert.Equal(4, Count('X'));

        for (int i = 0; i < 4; i++)
            Hit();
        Assert.Equal([1, 2, 2, 3, 3], phases);
        Board.ExplodeTileNonRecursive(boss, true, true);
        Assert.Equal(0, Count('Z', TileLayer.Upper));
        Assert.True(Piece(3, 3).HasFlag(TileFlags.Visible));

        void Hit()
        {
            Board.ExplodeTileNonRecursive(Piece(2, 3, TileLayer.Upper), true, true);
            phases.Add(boss.CurrentTransStep);
        }
    }

    [Fact]
    public void A_boss_of_the_ground_looks_for_hidden_things()
    {
        AddBoss<LowerBossBlock>(TestBlocks.Cover() with { layer = TileLayer.Lower });
        Blocks.Add('T', TestBlocks.Obstacle() with { layer = TileLayer.Lowest });
        Open(Field().Put(Blocks, TileLayer.Lowest, "......\n......\n..T...\n......\n......\n.....T"));
        for (int move = 1; move <= 3; move++)
            EndMove();

        Assert.NotNull(Piece(5, 5, TileLayer.Lower));
        Assert.Equal(2, Count('X', TileLayer.Lower));
        Assert.Null(Piece(2, 2, TileLayer.Lower));
    }

    [Fact]
    public void A_boss_of_the_top_takes_what_can_be_destroyed()
    {
        AddBoss<UpperBossBlock>(TestBlocks.Cover() with { matchCheck = 0 }, count: 1);
        Blocks.Add('C', TestBlocks.Obstacle() with { destructCheck = 0 });
        var level = Field().Put(TileLayer.Center, 2, 1, new ObstacleTile { index = Blocks['C'] });
        Open(level.Put(TileLayer.Center, 1, 2, new ObstacleTile { index = Blocks['C'] }));
        for (int move = 1; move <= 3; move++)
            EndMove();

        Assert.Equal(1, Count('X', TileLayer.Upper));
        Assert.Null(Piece(2, 1, TileLayer.Upper));
        Assert.Null(Piece(1, 2, TileLayer.Upper));
        Assert.Equal(2, Piece(0, 0).Distance(2, 2) - 2);
    }

    [Fact]
    public void A_boss_attacks_a_large_piece_once()
    {
        AddBoss<UpperBossBlock>(TestBlocks.Cover(), count: 99);
        Blocks.Add('V', TestBlocks.Obstacle(sub: BlockSubType.VendingMachine) with { size = [2, 2] });
        var level = Field();
        foreach (int cell in new[] { 1, 6, 7 })
            level.tileLayers[TileLayer.Center][cell] = null;
        Open(level.Put(TileLayer.Center, 0, 0, new ObstacleTile { index = Blocks['V'] }));
        var destroyed = new List<Tile>();
        Board.GetEvent<DestroyTileEvent>()!.Add(destroyed.Add);
        for (int move = 1; move <= 3; move++)
            EndMove();

        Assert.Equal(29, Count('X', TileLayer.Upper));
        Assert.Empty(destroyed);
    }
}
