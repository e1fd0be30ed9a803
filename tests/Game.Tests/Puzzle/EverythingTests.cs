using Brambello.Engine.Hosting;
using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>A board with every kind of obstacle at once plays by itself.</summary>
public sealed class EverythingTests : BoardTest
{
    private const int Moves = 60;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Every_move_settles_and_leaves_each_piece_in_its_cell(int seed)
    {
        Run.Set<RandomSource>(new(seed));
        Stage.CurrentLimit = Moves;
        var board = Play(Everything());
        var hopping = new Hopping(SceneWorld);
        var gone = new HashSet<BlockSubType>();
        board.GetEvent<DestroyTileEvent>()!.Add(tile => gone.Add(tile.GetBlockSubType()));

        while (Stage.CurrentLimit > 0)
        {
            Assert.True(SceneWorld.Clock.RealNow < 900, $"{Stage.CurrentLimit} moves left:\n{Picture()}\n\n{Picture(TileLayer.Upper)}");
            if (board.CurrentlyHandleInput)
            {
                Check(board);
                board.SimulatorInput();
            }

            hopping.Play();
            if (Stage.Count("StartRegenLevel") > 0)
                board.OnStartRegenLevel(board.OnEndRegenLevel, false, 0);
            Stage.Calls.Clear();
        }

        Assert.True(gone.Count > 15, $"Only {string.Join(' ', gone)} ever went.");
        Assert.DoesNotContain(Log.Entries, static entry => entry.ToString().Contains("Exception"));
    }

    private Level Everything()
    {
        Blocks.Add('X', TestBlocks.Obstacle());
        Blocks.Add('C', TestBlocks.Obstacle(steps: 3));
        Blocks.Add('K', TestBlocks.Cover(steps: 2));
        Blocks.Add('j', TestBlocks.Cover(steps: 2) with { layer = TileLayer.Lower, proliferationCheck = 1 });
        Blocks.Add('N', TestBlocks.Colour(BlockColor.None) with { sub = BlockSubType.ColorChange });
        Blocks.Add('L', TestBlocks.Cover(steps: 2) with
        {
            sub = BlockSubType.LockTransform,
            overlapExplodeMatch = BlockColor.None,
            transitionAnimStep = [1, 2],
        });
        Blocks.Add('W', TestBlocks.Obstacle(steps: 2, sub: BlockSubType.Wrapped) with { cloneBlockID = Blocks['h'], cloneBlockCount = 2 });
        Blocks.Add('S', TestBlocks.Obstacle(steps: 4, sub: BlockSubType.RecoveryStep) with { intervalTurn = 2 });
        Blocks.Add('Q', TestBlocks.Obstacle(sub: BlockSubType.Proliferation) with { intervalTurn = 3 });
        Blocks.Add('F', TestBlocks.Obstacle(steps: 3, sub: BlockSubType.Generator) with { cloneBlockID = Blocks['X'], cloneBlockCount = 2 });
        Blocks.Add('V', TestBlocks.Obstacle(sub: BlockSubType.VendingMachine) with { size = [2, 2] });
        Blocks.Add('E', TestBlocks.Obstacle(steps: 2, sub: BlockSubType.ManualColorTransform));
        int boss = Blocks.Add('Z', TestBlocks.Obstacle(steps: 3) with
        {
            layer = TileLayer.Upper,
            size = [2, 2],
            intervalTurn = 3,
            cloneBlockID = Blocks['X'],
            cloneBlockCount = 2,
        });
        Services.Classes[$"piece_{boss}"] = typeof(CenterBossBlock);

        var climber = TestBlocks.Cover() with { moveCheck = 1 };
        Blocks.Add('i', climber with { sub = BlockSubType.ClimbTail });
        Blocks.Add('H', climber with { sub = BlockSubType.ClimbHead, intervalTurn = 2, refID = Blocks['i'] });
        Blocks.Add('D', TestBlocks.Special(BlockSubType.SmallBomb, rule: 0, range: 3) with { genExplodeCheck = 1 });
        Blocks.Add('U', TestBlocks.Obstacle(sub: BlockSubType.Bucket) with
        {
            destructCheck = 0,
            nearExplodeMatch = BlockColor.None,
            size = [2, 2],
            cloneBlockID = Blocks['D'],
        });
        int car = Blocks.Add('w', TestBlocks.Obstacle(sub: BlockSubType.GeneralTrainTail));
        int engine = Blocks.Add('e', TestBlocks.Obstacle(sub: BlockSubType.GeneralTrainHead) with { refID = car });

        var level = Read("""
            r r r r r r r r r
            r r r N r r r r r
            r C r r r r r W r
            r r r V4 . r r r r
            r r r .  . r r E r
            S r r r r r r r r
            r r F r r r r r r
            r r r r r r . . Q
            r r r r W r . . r
            """).Put(Blocks, TileLayer.Upper, """
            . . . . . . . . .
            . . . . . . . . .
            . . . . . L . . .
            . . . . . . . . .
            . K . . . . . . .
            . K . . . . . . .
            . . . . . Z9 . . .
            L . . . . .  . . .
            . . . . . . . . .
            """).Put(Blocks, TileLayer.Lower, """
            . . . . . . . . .
            . . . . . . . . .
            . . . . . . . . .
            j j j . . . . . .
            j j j . . . . . .
            . . . . . . . . .
            . . . . . . . . .
            . . . . . . . . j
            . . . . . . . j j
            """).Wall(Blocks, TileLayer.Column, 2, 2).Refill();
        level.trainRailGroups[1] = [.. Enumerable.Range(48, 6)];
        level.Put(TileLayer.Center, 3, 5, new ObstacleTile { index = car, group = 1 })
            .Put(TileLayer.Center, 4, 5, new TrainHeadTile { index = engine, group = 1 });
        level.Put(TileLayer.Center, 6, 7, new BucketTile { index = Blocks['U'], collectBlock = Blocks['R'], collectCount = 30 });
        level.spawnerGroups[2] = [0, 1, 2, 8];
        level.spawners.Add(new ClimbLevelSpawner
        {
            groupID = 2,
            blockID = Blocks['H'],
            spawnTileCount = 2,
            activityLimitCount = 2,
            spawnTurnCount = 3,
            isStarted = true,
        });
        level.spawners.Add(new ProliferationLevelSpawner { blockID = Blocks['Q'], proliferationCount = 1 });
        level.spawners.Add(new GeneratorLevelSpawner { blockID = Blocks['F'], maxSpawnCount = 9 });
        return level;
    }

    /// <summary>Every entry holds a living piece, which knows its own cell and stands there.</summary>
    private static void Check(PuzzleBoard board)
    {
        foreach (var layer in PuzzleTileGrid.BlockLayerTypes)
            for (int y = 0; y < board.CurrentLevel!.height; y++)
                for (int x = 0; x < board.CurrentLevel.width; x++)
                {
                    if (board.GetTile(layer, x, y) is not { } tile)
                        continue;

                    Assert.True(tile.IsAvailable(), $"{layer} {x} {y} holds a piece that is gone.");
                    Assert.Same(tile, board.GetTile(layer, tile.mX, tile.mY));
                    if (tile is LargeBlock)
                        continue;

                    Assert.Equal((x, y), (tile.mX, tile.mY));
                    if (tile is ClimbHeadBlock)
                        continue; // nobody waits for it
                    Assert.Equal(board.GetTilePos(x, y)!.Value.X, tile.Node.Position.X, 0.01f);
                    Assert.Equal(board.GetTilePos(x, y)!.Value.Y, tile.Node.Position.Y, 0.01f);
                }
    }
}
