/*
 * Drives trains along rails and checks their cells, sounds, score and the board's locks. OnRail
 * turns a drawn board into a level whose rail is an ordered list of cell numbers, counted row by
 * row. Hit then strikes a piece, starts gravity and waits until the board rests, while tests of
 * hits on the way do these steps themselves. Each hit is worth one cell if the engine can go on,
 * and pieces that reach the last cell of the rail leave the board. The last test lets whole boards
 * play themselves.
 */
using Brambello.Engine.Hosting;
using Brambello.Engine.Time;
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Trains;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Pieces.Trains;

/// <summary>Trains: E an engine, w its car, X an express engine, c its car, i an item that lays a rail, = a rail, T what lets trains pass.</summary>
public sealed class TrainTests : TurnTest
{
    public TrainTests()
    {
        AddTrain('E', 'w', BlockSubType.GeneralTrainHead, BlockSubType.GeneralTrainTail);
        AddTrain('X', 'c', BlockSubType.ExpressTrainHead, BlockSubType.ExpressTrainTail);
        Blocks.Add('i', TestBlocks.Obstacle(sub: BlockSubType.TrainRailItem));
        Blocks.Add('=', TestBlocks.Obstacle(sub: BlockSubType.TrainRail) with
        {
            layer = TileLayer.Lower,
            destructCheck = 0,
            nearExplodeMatch = BlockColor.None,
        });
        Blocks.Add('T', Fixed(BlockSubType.TrainTransfer));
        Blocks.Add('K', Fixed(BlockSubType.None));
        Blocks.Add('C', TestBlocks.Obstacle(steps: 9));

        // These covers lie on the upper layer and take no hits, so they stay in place for the
        // whole test. K and T differ in nothing but their subtype.
        static BlockData Fixed(BlockSubType sub) =>
            TestBlocks.Obstacle(sub: sub) with { layer = TileLayer.Upper, destructCheck = 0, nearExplodeMatch = BlockColor.None };
    }

    private void AddTrain(char engine, char car, BlockSubType head, BlockSubType tail)
    {
        // Engine and car refer to each other. The car is added first so that the engine can name
        // its index, and then again with the index of the engine.
        int pulled = Blocks.Add(car, TestBlocks.Obstacle(sub: tail));
        int family = Blocks.Add(engine, TestBlocks.Obstacle(sub: head) with { refID = pulled });
        Blocks.Add(car, Blocks.Rows.Find(row => row.index == pulled) with { baseID = family });
    }

    /// <summary>Puts the trains of the board on a rail through these cells.</summary>
    private Level OnRail(string rows, int cars, params int[] rail)
    {
        var level = Read(rows);
        // The order of the cells is the way the train drives. A cell number is x plus y times the
        // width, so 9 on a board five wide is 4,1.
        level.trainRailGroups[1] = [.. rail];
        foreach (int cell in rail)
        {
            // Cells that are empty or hold colour blocks are passed over; a train has to carry the
            // group of its rail to belong to it.
            if (level.GetTile(TileLayer.Center, cell) is not ObstacleTile train)
                continue;

            train.group = 1;
            // An engine needs its own kind of tile, because tailCount says how many cars the train
            // is to have, which can be more than are drawn.
            if (train.index == Blocks['E'] || train.index == Blocks['X'])
                level.Put(TileLayer.Center, train.x, train.y, new TrainHeadTile { index = train.index, group = 1, tailCount = cars });
        }

        return level;
    }

    /// <summary>Hits a piece so often, and lets the board settle.</summary>
    private void Hit(int x, int y, int times = 1)
    {
        // The hits land in the same moment, before gravity starts, so several of them add up to
        // one longer drive.
        for (int i = 0; i < times; i++)
            Board.ExplodeTile(false, Piece(x, y));
        Board.StartApplyGravityWaitAsync();
        Settle();
    }

    private int Sounds(int sound) => Services.Sounds.Count(played => played == sound);

    [Fact]
    public void Each_hit_takes_the_train_a_cell_further()
    {
        // Cells 14 to 20 are the bottom row. The drag lines up reds at 0, 1 and 2 above it, and
        // two hits take the engine from 1 to 3, over the Y and the G.
        Begin(OnRail("""
            . . . . . . .
            R R G R B Y B
            w E Y G P Y P
            """, cars: 1, 14, 15, 16, 17, 18, 19, 20));

        Drag(2, 1, 3, 1); // Two of the three reds lie beside a car.
        Seconds(1);
        Assert.True(Board.CurrentlyTlieMoving);
        Assert.False(Board.CurrentlyHandleInput);
        Settle();

        Assert.Equal(2, Sounds(BoardSounds.TrainHit));
        Assert.Equal(2, Sounds(BoardSounds.TrainMoves));
        Shows("""
            . . . . . . .
            . . . G B Y B
            . . w E P Y P
            """);
        Assert.False(Board.CurrentlyTlieMoving);
        Assert.Equal(9, Stage.CurrentLimit);
    }

    /// <summary>C is an obstacle. K holds what lies below it, and T does so too, but lets trains pass.</summary>
    [Theory]
    [InlineData("w E R B . h", ". . . . . .", 1, ". w E B . h")]
    [InlineData("w E R9 B . h", ". . . . . .", 2, ". . w E . h")]
    [InlineData("w E R C . h", ". . . . . .", 3, ". w E C . h")]
    [InlineData("w E C B . h", ". . . . . .", 3, "w E C B . h")]
    [InlineData("w E R B . h", ". . . K . .", 3, ". w E B . h")]
    [InlineData("w E R B . h", ". . . T . .", 2, ". . w E . h")]
    public void An_engine_runs_over_what_gives_way(string board, string covers, int hits, string ends)
    {
        // The h lies off the rail. It is a special that can be tapped, which gives such a bare
        // board a move; one without a move would be reshuffled at the start.
        Begin(OnRail(board, 1, 0, 1, 2, 3, 4).Put(Blocks, TileLayer.Upper, covers));
        Tile[] before = [.. Board.CenterLayer!.OfType<Tile>()];

        // Spare hits don't break through: with three hits the engine still stops before C or K. R9
        // shows that a shield doesn't hold it up either.
        Hit(0, 0, hits);

        Shows(ends);
        Shows(covers, TileLayer.Upper);
        // A piece that was run over must count as destroyed; one that is neither destroyed nor on
        // the board would have been lost.
        Assert.All(before, tile => Assert.True(tile.IsDestroyed() || Board.CenterLayer!.Contains(tile)));
    }

    /// <summary>The rail leads around a corner; its first cell lies below a cover that keeps it free.</summary>
    [Fact]
    public void A_train_grows_and_arrives()
    {
        // The train is drawn with one car but is to have three. The cover K on cell 0 keeps blocks
        // from filling the place behind it.
        var level = OnRail("""
            . w E . .
            . . . . .
            h . . . .
            """, 3, 0, 1, 2, 3, 4, 9, 14).Put(TileLayer.Upper, 0, 0, new ObstacleTile { index = Blocks['K'] });
        level.goals[0] = new CollectObstacleBlockGoal { collect = Blocks['E'], amount = 1 };
        Begin(level);
        CountGoals();

        // Two moves bring one new car each, which completes the three. The next hit only moves the
        // train on.
        Hit(2, 0, 2);
        Shows("""
            . w w w E
            . . . . .
            h . . . .
            """);
        Hit(4, 0);
        Shows("""
            . . w w w
            . . . . E
            h . . . .
            """);
        // Pieces come in the order of their cells: 2,0 and 3,0 look right, while the car in the
        // corner at 4,0 already looks down like the engine at 4,1.
        Assert.Equal([BlockAnchor.Right, BlockAnchor.Right, BlockAnchor.Bottom, BlockAnchor.Bottom], Cars().Select(static car => car.TrainDir));

        // The engine drives onto the last cell and is gone, then the first car does the same. Of
        // four pieces two are left, and the foremost car now counts as the head.
        Hit(3, 0, 2);
        Assert.Equal(2, Cars().Count());
        // Score, sound and goal wait for the last car, so a train that is half gone has not
        // arrived.
        Assert.Equal((0, 0), (Stage.CurrentScore.score, Sounds(BoardSounds.TrainArrives)));
        Assert.False(Stage.IsGoalsComplete());
        Assert.Equal(Piece(4, 1), Cars().Single(static car => car.IsHeadTrain()));

        Hit(4, 1, 2);
        Assert.Empty(Cars());
        Assert.Equal((100, 1), (Stage.CurrentScore.score, Sounds(BoardSounds.TrainArrives)));
        Assert.True(Stage.IsGoalsComplete());

        IEnumerable<TrainBlock> Cars() => Board.CenterLayer!.OfType<TrainBlock>();
    }

    /// <summary>Two trains move at once; what hits one on the way takes it further without a stop.</summary>
    [Fact]
    public void The_board_waits_for_all_trains()
    {
        var level = OnRail("""
            E . . . . .
            . . . . . .
            E . . . . h
            """, 1, 0, 1, 2, 3, 4, 5);
        // OnRail knows one rail. The second gets its group and its engine by hand, before the
        // level begins.
        level.trainRailGroups[2] = [12, 13, 14, 15, 16, 17];
        level.Put(TileLayer.Center, 0, 2, new TrainHeadTile { index = Blocks['E'], group = 2 });
        Begin(level);

        Board.ExplodeTile(false, Piece(0, 0));
        Board.ExplodeTile(false, Piece(0, 2));
        Board.StartApplyGravityWaitAsync();
        Seconds(0.3);
        // After 0.3 seconds the engine already belongs to cell 1,2, though it is still on its way
        // there. Two more hits at this point lead on to 3,2 without a new start.
        Board.ExplodeTile(false, Piece(1, 2));
        Board.ExplodeTile(false, Piece(1, 2));
        Seconds(0.6);
        Shows("""
            . E . . . .
            . . . . . .
            . . E . . h
            """);
        // The upper train has finished its single cell by now, yet the board stays locked for the
        // lower one.
        Assert.True(Board.CurrentlyTlieMoving);

        Settle();
        Shows("""
            . E . . . .
            . . . . . .
            . . . E . h
            """);
        Assert.False(Board.CurrentlyTlieMoving);
    }

    /// <summary>One train has caught up with another on the same rail: each still goes by its own hits, and both arrive.</summary>
    [Fact]
    public void Trains_that_touch_stay_apart()
    {
        Begin(OnRail("w E w E . . h", 1, 0, 1, 2, 3, 4, 5));

        // The second train stands in the way, so this hit is lost: the first train doesn't catch
        // up on it when the way becomes free.
        Hit(0, 0);
        Shows("w E w E . . h");
        Hit(3, 0);
        Shows("w E . w E . h");
        Hit(0, 0);
        Shows(". w E w E . h");

        Hit(3, 0, 2);
        Shows(". w E . . . h");
        // The engine stands at 2 and the rail ends at 5. Three moves take the engine off, and the
        // fourth takes the car.
        Hit(1, 0, 4);
        Shows(". . . . . . h");
        Assert.Equal(2, Sounds(BoardSounds.TrainArrives));
    }

    /// <summary>A hit on the way, but the next cell is blocked.</summary>
    [Fact]
    public void A_stopped_train_lets_the_board_go()
    {
        Begin(OnRail("E . C . h", 1, 0, 1, 2, 3));
        Assert.True(((TrainBlock)Piece(0, 0)).IsMoveableNextRail());
        Board.ExplodeTile(false, Piece(0, 0));
        Board.StartApplyGravityWaitAsync();
        // The second hit has to come while the first move is still going on; the crate at 2 then
        // leaves it without effect, and the board must not stay locked.
        Seconds(0.3);
        Board.ExplodeTile(false, Piece(1, 0));

        Settle();
        Shows(". E C . h");
        Assert.False(((TrainBlock)Piece(1, 0)).IsMoveableNextRail());
    }

    /// <summary>A hit on any car helps, but only while the engine can go on.</summary>
    [Theory]
    [InlineData("w E R C . h", "0 1")]
    [InlineData("w E C R . h", "")]
    public void Any_car_of_a_train_that_can_go_on_is_a_target(string board, string cars)
    {
        Begin(OnRail(board, 1, 0, 1, 2, 3, 4));
        // Asking for six, as many as the board has cells, makes sure that no car is missing merely
        // because the list was cut short.
        var targets = new MissionBlockGuide().FoundTargetBlock(Board, 6);
        Assert.Equal(cars, string.Join(' ', targets.OfType<TrainBlock>().Select(static car => car.mX).Order()));
    }

    /// <summary>Items lay the rails that the level leaves out, one rail after the other. Before the station the whole train drives in.</summary>
    [Fact]
    public void An_express_follows_its_rails()
    {
        var level = OnRail("""
            c X . . . .
            i i i i i .
            . . . . . h
            """, 1, 0, 1, 2, 3, 4, 5);
        level.trainRailGroups[2] = [12, 13];
        // Rails on cells 0 to 2 are there from the start; 3, 4 and 12 are dynamic and wait for an
        // item. The last cell of either rail has no rail piece.
        foreach (int cell in (int[])[0, 1, 2, 3, 4, 12])
            level.Put(TileLayer.Lower, cell % 6, cell / 6, new TrainRailTile { index = Blocks['='], group = cell / 12 + 1, isDynamic = cell > 2 });
        level.spawners.Add(new TrainRailLevelSpawner());
        Begin(level);

        Hit(1, 0);
        Shows("""
            . c X . . .
            i i i i i .
            . . . . . h
            """);
        // Cell 3 gets its rail and the waiting express drives on by itself, without a hit of its
        // own.
        Hit(0, 1);
        Assert.IsType<ExpressTrainBlock>(Piece(3, 0));
        Hit(1, 1);
        Shows("""
            . . . . . .
            . . i i i .
            . . . . . h
            """);
        Assert.Equal(1, Sounds(BoardSounds.TrainArrives));
        Hit(2, 1);
        Hit(3, 1);
        Shows("""
            = = = = = .
            . . . . . .
            = . . . . .
            """, TileLayer.Lower);
        // Four items are hit but just three rails were left to lay, so the last one adds none.
        Assert.Equal(3, Sounds(BoardSounds.RailLaid));
    }

    [Fact]
    public void A_saved_train_goes_on()
    {
        Begin(OnRail(". w E . . . h", 3, 0, 1, 2, 3, 4, 5).Put(TileLayer.Upper, 0, 0, new ObstacleTile { index = Blocks['K'] }));
        Hit(2, 0);
        Shows(". w w E . . h");
        // The train has two of its three cars here. The third still comes after the board is
        // restored, so the number of cars must be saved too.
        Resume();
        Hit(1, 0);
        Shows(". w w w E . h");
    }

    /// <summary>The level begins anew while a train moves: nothing is left locked.</summary>
    [Fact]
    public void A_train_that_is_taken_away_lets_the_board_go()
    {
        Begin(OnRail("w E . . . h", 1, 0, 1, 2, 3, 4));
        Board.ExplodeTile(false, Piece(1, 0));
        Board.StartApplyGravityWaitAsync();
        Seconds(0.3);
        Assert.True(Board.CurrentlyTlieMoving);

        // Loading replaces the board in the middle of a move, so the lock that the old train held
        // has to go with it.
        Board.LoadLevel(Board.CurrentLevel!.id);
        Board.OnStartGame();
        Settle();
        Shows("w E . . . h");
    }

    /// <summary>Trains among falling blocks, round a corner and into their stations, on boards that play by themselves.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Every_train_gets_home(int seed)
    {
        // The seed is set before the level is built, so that each case plays the same way on every
        // run.
        Run.Set<RandomSource>(new(seed));
        Stage.CurrentLimit = 100;
        // The rail goes right through cells 7 to 13, down through 20, 27 and 34, and then left
        // from 40 to 35.
        var level = OnRail("""
            r r r r r r r
            . r w E r r r
            r r r r r r r
            r r r r r r r
            r r r r r r r
            . r r r r r r
            r r r r r r r
            """, 4, [.. Enumerable.Range(7, 7), 20, 27, 34, .. Enumerable.Range(35, 6).Reverse()]).Refill();
        // T keeps the first and last cell of the rail free of falling blocks but lets the train
        // through.
        foreach (int y in (int[])[1, 5])
            level.Put(TileLayer.Upper, 0, y, new ObstacleTile { index = Blocks['T'] });
        var board = Play(level);
        var hopping = new Hopping(SceneWorld);
        while (Stage.CurrentLimit > 0 && Sounds(BoardSounds.TrainArrives) == 0)
        {
            // A board that hangs fails after 60 seconds of scene time, with its picture, instead
            // of looping for ever.
            double end = SceneWorld.Clock.Now + 60;
            do
            {
                hopping.Play();
                if (SceneWorld.Clock.Now > end)
                    Assert.Fail($"The board does not settle:\n{Picture()}");
            }
            while (!board.CurrentlyHandleInput || board.IsLevelRegening);
            // A board without a move is reshuffled; otherwise it makes a move of its own. Both
            // wait at the top of the loop until input is possible again.
            if (board.IsNeedRegenLevel())
                board.OnStartRegenLevel(board.OnEndRegenLevel, false, 0);
            else
                board.SimulatorInput();
        }

        Assert.Equal(1, Sounds(BoardSounds.TrainArrives));
        Assert.DoesNotContain(board.CenterLayer!, static tile => tile is TrainBlock);
    }
}
