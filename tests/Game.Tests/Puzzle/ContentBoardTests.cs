using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Stage.Skills;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>Boards with the game's own tables and templates.</summary>
public sealed class ContentBoardTests : BoardTest
{
    public ContentBoardTests() => UseContent();

    /// <summary>Each row's template builds, has its class, and is as large as the row says.</summary>
    [Fact]
    public void Every_block_has_its_piece()
    {
        foreach (var block in Blocks.Rows)
        {
            var node = SceneWorld.Builder.Build(block.resource);
            Assert.True(node?.Get<Tile>() is not null, $"{block.index}: there is no piece {block.resource}.");
            Assert.Equal("Tile", node.Tag);
            Assert.True(block.icon == "" || SceneWorld.Assets.Sprite(block.icon) is not null, $"{block.index}: there is no picture {block.icon}.");
            if (block.type != BlockType.Partition && !block.IsMultipleSize())
                Assert.Equal(110.5f, node.GetBelow<SpriteRenderer>()!.WorldBounds.Size.X, 0.1f);
        }
    }

    [Fact]
    public void A_changing_block_never_begins_in_a_match()
    {
        for (int tries = 0; tries < 30; tries++)
        {
            var board = Open("R R N h");
            Assert.NotEqual(BlockColor.Red, ((ColorChangeBlock)board.GetCenterTile(2, 0)!).color);
            board.CloseLevel();
        }
    }

    [Fact]
    public void A_board_stands_in_its_cells()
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
        Assert.Equal($"block_chameleon_{changing.color}".ToLowerInvariant(),
            changing.Node.Find("block_chameleon_main")!.GetBelow<SpriteRenderer>()!.SpriteName);
        Assert.Single(changing.Node.GetAllBelow<SpriteRenderer>());
        Piece(0, 0).AddShield(2);
        Seconds(0.5);
        Assert.True(Piece(0, 0).ShieldText!.Node.Active);
        Assert.Equal(BlockColor.Red, Piece(0, 0).GetMatchBlockColor());
    }

    [Fact]
    public void A_train_passes_in_front_of_a_barrier()
    {
        const int engine = 1200, barrier = 2220;
        Open(Read("..").Put(TileLayer.Center, 0, 0, new TrainHeadTile { index = engine }).Put(TileLayer.Upper, 1, 0, new ObstacleTile { index = barrier }));
        Assert.True(Piece(0, 0).Sprite!.SortingOrder > Piece(1, 0, TileLayer.Upper).Sprite!.SortingOrder);
    }

    /// <summary>A pause may open under the finger: then the board doesn't see it go.</summary>
    [Fact]
    public void A_piece_is_let_go_however_the_finger_left()
    {
        Play("RGBR\nGBRG");
        var piece = Piece(1, 0);
        Press(1, 0);
        Frame();
        Seconds(0.3);
        Assert.Equal("Pressed", piece.Animator!.StateName);
        Release(1, 0);
        SceneWorld.Frame(0.1);

        Seconds(0.3);
        Assert.Equal("Idle", piece.Animator.StateName);
        Assert.Equal(10, Stage.CurrentLimit);
    }

    [Fact]
    public void Pieces_look_as_they_are()
    {
        const int crate = 1011, nest = 1040, egg = 1090, padlock = 2040;
        var level = Read("....RGR\nGRBBGRB");
        for (int x = 0; x < 3; x++)
            level.Put(TileLayer.Center, x, 0, new ObstacleTile { index = new[] { crate, nest, egg }[x] });
        Play(level.Put(TileLayer.Upper, 0, 1, new LockTransformTile { index = padlock, startStep = 2 }));
        Looks("block_crate_2", "block_nest", "block_egg_random", "block_lock_2");

        Assert.True(Piece(2, 0).IsMatchExplode(BlockColor.Green));
        for (int x = 0; x < 3; x++)
            Board.ExplodeTileNonRecursive(Piece(x, 0), true, true);
        Board.OnLevelWasRearranged(true);
        Looks("block_crate_3", "block_nest_2", "block_egg_green", "block_lock");

        ((GeneratorBlock)Piece(1, 0)).OnGenerate();
        ((GeneratorBlock)Piece(1, 0)).Terminate();
        Frame();
        Frame();
        Looks("block_crate_3", "block_nest_off", "block_egg_green", "block_lock");
        Resume();
        Looks("block_crate_3", "block_nest_off", "block_egg_green", "block_lock");

        void Looks(params string[] pictures) =>
            Assert.Equal(pictures, new[] { Piece(0, 0), Piece(1, 0), Piece(2, 0), Piece(0, 1, TileLayer.Upper) }.Select(tile => tile.Sprite!.SpriteName));
    }

    [Fact]
    public void An_egg_shows_that_its_colour_will_be_painted_over()
    {
        Play(Read(".RGR\nGBBG").Put(TileLayer.Center, 0, 0, new ObstacleTile { index = 1090, shield = 1 }));
        Assert.False(IsWet());

        Paint(BlockColor.Green);
        Assert.True(IsWet());
        Resume();
        Assert.True(IsWet());

        Paint(BlockColor.Red);
        Assert.False(IsWet());

        bool IsWet() => ((ManualColorTransformBlock)Piece(0, 0)).wetPaint!.Active;
    }

    /// <summary>Until then a hit without a colour does nothing to it: a blast would mark it, and an item be lost, for nothing.</summary>
    [Fact]
    public void Blasts_and_items_see_an_egg_only_once_its_colour_is_dry()
    {
        Play(Read(".hGR\nGBBG").Put(TileLayer.Center, 0, 0, new ObstacleTile { index = 1090, shield = 1 }));
        IsSeen(false);
        Paint(BlockColor.Green);
        IsSeen(false);
        Paint(BlockColor.Red);
        IsSeen(true);

        void IsSeen(bool expected) => Assert.Equal(
            (expected, expected), (Piece(1, 0).Explode(false).Contains(Piece(0, 0)), Board.GetTopLayerTileForBooster(0, 0) is not null));
    }

    /// <summary>Lets a match hit the egg in the first cell.</summary>
    private void Paint(BlockColor color)
    {
        Assert.True(Piece(0, 0).IsMatchExplode(color));
        Piece(0, 0).ExplodeDamage(1, isBooster: false);
    }

    /// <summary>A linked crate that waits for the other one, a nest that is switched off, and a train whose way is blocked.</summary>
    [Fact]
    public void A_hammer_refuses_what_no_hit_changes_any_more()
    {
        var level = Read("......\nRGBYRG")
            .Put(TileLayer.Center, 0, 0, new ObstacleTile { index = 1013, group = 1 })
            .Put(TileLayer.Center, 1, 0, new ObstacleTile { index = 1013, group = 1 })
            .Put(TileLayer.Center, 2, 0, new ObstacleTile { index = 1040 })
            .Put(TileLayer.Center, 3, 0, new TrainHeadTile { index = 1200, group = 2 });
        level.trainRailGroups[2] = [3, 4, 5];
        Open(level);
        Assert.Equal([0, 1, 2, 3], Accepted());

        Board.ExplodeTile(false, Piece(0, 0));
        ((GeneratorBlock)Piece(2, 0)).Terminate();
        Board.CreateTileFromIndex(4, 0, block: 1010, group: 0, usePool: false, playSpawn: false);
        Assert.Equal([1], Accepted());

        IEnumerable<int> Accepted()
        {
            var hammer = SkillInputBase.For(new() { action = SkillActionType.Destroy });
            return Enumerable.Range(0, 4).Where(x => hammer.AvailableInput(Piece(x, 0)));
        }
    }

    /// <summary>Pieces are used again at once: nothing may go on that was under way in their last use.</summary>
    [Fact]
    public void A_stage_that_begins_anew_in_a_move_stands_still()
    {
        Play("GRYBGB\nRGRYBY\nBYBGRG");
        foreach (var tile in Board.CenterLayer!)
            tile!.AddShield(1);
        Drag(1, 0, 1, 1);
        Assert.True(Board.LoadLevel(Board.CurrentLevel!.id));
        Seconds(0.5);

        Assert.All(Board.CenterLayer!, tile =>
        {
            Assert.Equal(Board.GetTilePos(tile!.mX, tile.mY), tile.Node.Position);
            Assert.False(tile.ShieldText!.Node.Active);
        });
        Piece(0, 0).AddShield(1);
        Seconds(0.5);
        Assert.Equal(1, Piece(0, 0).ShieldText!.Node.LocalScale.X);
    }

    /// <summary>It has flown to its target, is back, and can be set off again.</summary>
    [Fact]
    public void A_shield_saves_a_rocket()
    {
        Play("GRYB\nRGRY\nmYBG");
        var rocket = Piece(0, 2);
        rocket.AddShield(1);
        Tap(0, 2);
        Settle();
        Seconds(1);

        Assert.True(rocket.HasFlag(TileFlags.Visible) && rocket.Animator!.Enabled);
        Assert.False(rocket.HasFlag(TileFlags.ExplodePlayEffect));
        Assert.Equal(Board.GetTilePos(0, 2), rocket.Sprite!.Node.Position);
        Tap(0, 2);
        Settle();
        Assert.NotSame(rocket, Piece(0, 2));
    }

    [Fact]
    public void A_climber_hangs_on_its_rope()
    {
        var level = Read("RGB\nGBR\nBRG\nRRB");
        level.spawnerGroups[1] = [1];
        level.spawners.Add(new ClimbLevelSpawner { groupID = 1, blockID = 2110, isStarted = true });
        Play(level);
        Seconds(3);

        var rope = Board.Node.GetBelow<ClimbHookIcon>()!.mBodyRenderer!.WorldBounds;
        var cell = Piece(1, 3, TileLayer.Upper).Sprite!.WorldBounds;
        Assert.InRange(rope.Min.Y, cell.Min.Y - 10, cell.Center.Y);
        Assert.InRange(rope.Max.Y, Board.GetTilePos(1, 0)!.Value.Y + 55, float.MaxValue);
        Assert.InRange(rope.Center.X, cell.Min.X, cell.Max.X);
    }
}
