/*
 * Checks how a stage of several phases is built, scrolled and taken down, and what ground lies
 * under a board. Create writes one level per phase and has the scroller set the boards side by
 * side; StartPhase, NextPhase and ResetBoards then move the scroller's node to bring another board
 * into view. The tests step time with Seconds, and read X and the counter of callbacks to see when
 * a scroll has ended.
 */
using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>Stages of several phases, with the game's own boards.</summary>
public sealed class ScrollerTests : BoardTest
{
    /// <summary>
    /// Distance between neighbouring boards: phase n is in view when the scroller's X is -(n - 1) *
    /// 1090.
    /// </summary>
    private const float Phase = 1090;

    private PuzzleBoardScroller Scroller => Stage.CurrentScroller!;

    private int called;

    public ScrollerTests() => UseContent();

    /// <summary>Writes a level for each phase, all with the same goal, and lets the scroller build them.</summary>
    private bool Create(params int[] amounts)
    {
        // Level ids count from 1 and mapId lists the same numbers, so a level must be saved before
        // CreateBoards looks it up.
        for (int i = 0; i < amounts.Length; i++)
        {
            var level = Read("RRGRB\nGBYBG\nYGBRR");
            (level.id, level.goals) = (i + 1, [new CollectColorBlockGoal { collect = Blocks['R'], amount = amounts[i] }]);
            Save(level);
        }

        Stage.CurrentMap = new() { mapId = [.. Enumerable.Range(1, amounts.Length)] };
        return Scroller.CreateBoards(Stage);
    }

    private float X => Scroller.Node.LocalPosition.X;

    [Fact]
    public void A_stage_shows_its_phases_and_plays_them_in_turn()
    {
        Scroller.Node.LocalPosition = new(0, 50, 0);
        Assert.True(Create(6, 9, 2));
        Assert.Equal([0, Phase, 2 * Phase], Scroller.PuzzleBoards.Select(board => board.GetPosition().X));
        // The last phase is in view first; StartPhase scrolls back to phase 1 from there.
        Assert.Equal(new(-2 * Phase, 50, 0), Scroller.Node.LocalPosition);
        Assert.Equal(17, Assert.Single(Scroller.GetPhaseTotalGoalList()).totalCount);
        // Asked again, since the sum 6 + 9 + 2 = 17 must not grow with a second call.
        Assert.Equal(17, Assert.Single(Scroller.GetPhaseTotalGoalList()).totalCount);

        Scroller.StartPhase(() => called++);
        Seconds(3.3);
        Assert.Equal(0, called);
        Seconds(0.2);
        Assert.Equal((1, 0), (called, X));
        // A world position: the later phases must bring their corner piece to this very spot.
        var cell = Piece(0, 0).Node.Position;

        Scroller.NextPhase(() => called++);
        Assert.Equal((2, false), (Scroller.CurrentPhaseNum, Scroller.IsLastPhase()));
        Seconds(1.3);
        Assert.Equal((2, -Phase), (called, X));
        Assert.Equal(cell, Piece(0, 0).Node.Position);

        // Phase 3 is the last, so the call after this one changes nothing and its callback doesn't
        // run: the count stays at 2.
        Scroller.NextPhase(null);
        Assert.True(Scroller.IsLastPhase());
        Scroller.NextPhase(() => called++);
        Seconds(1.3);
        Assert.Equal((2, 3), (called, Scroller.CurrentPhaseNum));

        Scroller.ResetBoards();
        Assert.Equal((1, -2 * Phase), (Scroller.CurrentPhaseNum, X));
        Assert.Equal(cell, Scroller.GetPhaseBoard(3)!.GetCenterTile(0, 0)!.Node.Position);
        Scroller.NextPhase(null);
        Seconds(0.5);
        // The boards go in the middle of a scroll, which may not move the node any more: X must be
        // 0 half a second later.
        Scroller.RemoveAllBoards();
        Seconds(0.5);
        Assert.Equal((0, 0), (Scroller.GetPhaseTotalCount(), X));
    }

    [Fact]
    public void Pieces_of_a_later_phase_fall_into_their_cells()
    {
        Create(1, 1);
        Scroller.NextPhase(null);
        Seconds(2);
        Board.OnStartPhase(2);
        Drag(3, 0, 2, 0);
        Settle();

        Assert.True(Stage.CurrentScore.score > 0);
        // The layer holds 5 x 3 cells row by row, so index 7 is column 2, row 1. Cells left empty
        // are passed over.
        for (int i = 0; i < 15; i++)
            if (Board.CenterLayer![i] is { } tile)
                Assert.Equal(Board.GetTilePos(i % 5, i / 5), tile.Node.Position);
    }

    [Theory]
    [InlineData(1, 3.4)]
    [InlineData(2, 1.7)]
    [InlineData(3, 0)]
    public void An_interrupted_stage_goes_on_at_its_phase(int phase, double seconds)
    {
        // Scrolling back takes about 1.7 seconds a phase, so a start at phase 1 of 3 takes 3.4
        // seconds and one at phase 3 none.
        Create(1, 1, 1);
        var saved = new LevelCache();
        // The levels hold no h, so one in the corner marks the saved board; after the second build
        // it must turn up in this phase alone.
        Scroller.GetPhaseBoard(phase)!.CreateTileFromIndex(0, 0, Blocks['h'], 0, true, false);
        Scroller.GetPhaseBoard(phase)!.SaveLevelCache(saved);
        Scroller.RemoveAllBoards();

        Run.Set<PuzzleServices>(new Interrupted(new(phase, saved)));
        Create(1, 1, 1);
        Assert.Equal(phase, Scroller.CurrentPhaseNum);
        Assert.Equal([phase], Enumerable.Range(1, 3).Where(n => Scroller.GetPhaseBoard(n)!.GetCenterTile(0, 0)!.BlockID == Blocks['h']));
        Scroller.StartPhase(() => called++);
        if (seconds > 0)
        {
            Seconds(seconds - 0.1);
            Assert.Equal(0, called);
            Seconds(0.2);
        }

        Assert.Equal((1, (phase - 1) * -Phase), (called, X));
    }

    private sealed class Interrupted(ResumedStage stage) : PuzzleServices
    {
        public override ResumedStage? Resumed => stage;
    }

    [Fact]
    public void A_stage_with_a_missing_level_is_not_built()
    {
        // Leaves levels 1 and 2 saved, so that 77 is the only one missing below.
        Create(1, 1);
        Scroller.RemoveAllBoards();
        Stage.CurrentMap = new() { mapId = [1, 77, 2] };

        Assert.False(Scroller.CreateBoards(Stage));
        Assert.Empty(Scroller.PuzzleBoards);
        Assert.Contains(Logged, text => text.Contains("77"));
        SceneWorld.Frame(0);
        Assert.Null(Scroller.Node.GetBelow<PuzzleBoard>(hiddenToo: true));
    }

    [Fact]
    public void The_stages_scene_has_all_that_boards_need()
    {
        SceneWorld.Scenes.LoadNow("StageScene");
        Stage.CurrentScroller = SceneWorld.Find<PuzzleBoardScroller>();

        Assert.True(PuzzleCamera.SetActiveCamera(true));
        Assert.NotNull(Scroller.GetFxPools());
        Assert.True(Create(1));
    }

    [Fact]
    public void The_ground_has_the_shape_of_the_board()
    {
        var board = Open("""
            # R G B
            R G # Y
            G R R G
            """);
        var mesh = board.Node.GetBelow<MeshRenderer>()!;

        // A ring round 4 x 3 cells has 6 x 5 - 12 = 18; the corner that touches only the hole at
        // (0, 0) drops out, which leaves 17.
        const int shores = 17 + 2; // around the board, but for the corner beside a hole; and the holes
        Assert.Equal(10 + shores, mesh.Mesh!.Vertices.Length / 4);
        // One cell inwards from there is the lower left corner of the board, half a cell (55.25)
        // from the middle of (0, 2).
        var corner = Vector3.Transform(new(mesh.Mesh.Vertices[0] + Vector2.One, 0), mesh.Node.ToWorld); // begins one cell outside
        var cell = board.GetTilePos(0, 2)!.Value;
        Assert.Equal(cell.X - 55.25f, corner.X, 0.1f);
        Assert.Equal(cell.Y - 55.25f, corner.Y, 0.1f);
    }

    [Theory]
    [InlineData(true, true, 16)]
    [InlineData(true, false, 8)]
    [InlineData(false, false, 4)]
    public void The_shore_goes_beyond_the_level_where_it_is_told_to(bool borderH, bool borderV, int tiles)
    {
        var ground = SceneWorld.AddRoot("ground");
        var sheet = new Tileset(new("sheet", 300, 100, static _ => { }), across: 3, down: 1, margin: 10);
        // The 2 x 2 level grows by one cell at both ends of a bordered axis: 4 x 4 = 16, 4 x 2 =
        // 8, or 2 x 2 = 4 without borders.
        ground.Add<TileGridMesh>().Initialize(sheet, Open("RG\nGR").CurrentLevel!, borderH, borderV);
        var mesh = ground.Get<MeshRenderer>()!.Mesh!;
        Assert.Equal(tiles * 4, mesh.Vertices.Length);
        // The second tile of the sheet spans 100 to 200 across, and the margin moves its corner
        // inwards: 200 - 10 = 190 and 0 + 10 = 10.
        Assert.Equal(new Vector2(190, 10), Vector2.Round(sheet.Corner(new(Column: 1, Row: 0, Turn: 0), corner: 2) * new Vector2(300, 100)));
    }

    /// <summary>Rows from the top of the screen: "X" is the board. The cell in the middle shows this tile of the sheet, turned so often.</summary>
    [Theory]
    [InlineData("... ... ..X", 0, 1, 2)] // T is the row below on the screen
    [InlineData("X.. ... ...", 0, 1, 0)]
    [InlineData("... ..X ..X", 0, 2, 2)]
    [InlineData("XXX X.X XXX", 2, 0, 0)]
    [InlineData("X.X ... X.X", 3, 0, 0)]
    [InlineData("... X.. ...", 0, 2, 0)]
    [InlineData("... X.. ..X", 1, 2, 0)]
    [InlineData("... X.X ...", 2, 3, 1)]
    [InlineData("XXX X.. X..", 0, 3, 0)]
    [InlineData("..X X.. XX.", 1, 3, 1)]
    [InlineData("... X.X .X.", 3, 3, 3)]
    [InlineData("X.X ... ..X", 3, 1, 3)]
    public void An_empty_cell_shows_the_shore_beside_it(string around, int column, int row, int turn)
    {
        string[] rows = around.Split(' ');
        var sheet = new Texture("sheet", 512, 512, static _ => { });
        // dy counts upwards, so dy = 1 reads the first of the three rows, and dx = -1 the first
        // letter in a row.
        Assert.Equal(new GroundTile(column, row, turn), new SimpleTileset(sheet).GetEmpty((dx, dy) => rows[1 - dy][1 + dx] == 'X'));
    }
}
